/*
 * Shows the phonetic spelling of a word between slashes and, where the entry has both accents, a
 * switch between them. The choice comes from a shared hook, and a tap hands the new accent back to
 * it instead of keeping it here. `pickPhonetic` then chooses the text to show for that accent.
 */
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { usePhoneticAccent } from "@/features/words/phoneticAccent";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, typography } from "@/theme/tokens";
import { hitSlopForSize } from "@/theme/touch";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import type { ReadingVocabEntry } from "./api";
import { pickPhonetic } from "./vocabulary";

/**
 * The order here is the order of the buttons.
 */
const ACCENTS = [
  { accent: "us", label: "美" },
  { accent: "uk", label: "英" },
] as const;

/**
 * Used for the height of a button and for its touch area, so the two stay in step. The area grows
 * only up and down: the buttons touch each other, and growing sideways would make them overlap.
 */
const PART_HEIGHT = 26;

/** How a word of an episode sounds, in the accent that the learner chose for the whole app. */
export function PhoneticDisplay({ entry }: { entry: ReadingVocabEntry }) {
  const styles = useThemedStyles(createStyles);
  const { accent: chosen, setAccent } = usePhoneticAccent();
  const ipa = pickPhonetic(entry, chosen);
  // Nothing to show means no row at all. The return stands after the hooks, since React needs the
  // same ones on each render.
  if (!ipa) return null;
  return (
    <View style={styles.row}>
      <Text color="textSecondary">{`/${ipa}/`}</Text>
      {entry.phonetics?.us && entry.phonetics.uk ? (
        <View style={styles.toggle}>
          {ACCENTS.map(({ accent, label }) => (
            <AnalyticsPressable
              key={accent}
              accessibilityRole="button"
              accessibilityState={{ selected: accent === chosen }}
              hitSlop={{ ...hitSlopForSize(PART_HEIGHT), left: 0, right: 0 }}
              onPress={() => setAccent(accent)}
              style={dimsWhenPressed([styles.part, accent === chosen && styles.chosen])}
            >
              <ControlText style={[styles.label, accent === chosen && styles.chosenLabel]}>
                {label}
              </ControlText>
            </AnalyticsPressable>
          ))}
        </View>
      ) : null}
    </View>
  );
}

/**
 * `chosen` and `chosenLabel` come second in their style lists and so win over `part` and `label`.
 * The row wraps, which lets the switch drop below a long spelling.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    row: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: 10 },
    toggle: { flexDirection: "row", borderRadius: radius.full, backgroundColor: colors.controlFill },
    part: {
      minWidth: 34,
      minHeight: PART_HEIGHT,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: radius.full,
    },
    chosen: { backgroundColor: colors.accent },
    label: { fontSize: typography.fontSize.xs, color: colors.textSecondary },
    chosenLabel: { fontWeight: typography.fontWeight.bold, color: colors.onAccent },
  });
