import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { hitSlopForSize } from "@/theme/touch";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { pickIpa, usePhoneticAccent } from "./phoneticAccent";
import type { Phonetics } from "./types";

interface PhoneticDisplayProps {
  phonetics?: Phonetics | null;
  /** Lets the learner choose between the two accents, where there are two. */
  showToggle?: boolean;
  large?: boolean;
}

const ACCENTS = [
  { accent: "us", label: "US" },
  { accent: "uk", label: "UK" },
] as const;

/** How a word sounds, in the accent that the learner chose. */
export function PhoneticDisplay({ phonetics, showToggle = false, large = false }: PhoneticDisplayProps) {
  const styles = useThemedStyles(createStyles);
  const { accent: chosen, setAccent } = usePhoneticAccent();
  const ipa = pickIpa(phonetics, chosen);
  if (!ipa) return null;
  const hasBoth = Boolean(phonetics?.us && phonetics.uk);

  return (
    <View style={styles.row}>
      <Text color="accent" style={[styles.ipa, large && styles.large]}>{`/${ipa}/`}</Text>
      {showToggle && hasBoth ? (
        <View style={styles.toggle}>
          {ACCENTS.map(({ accent, label }) => (
            <AnalyticsPressable
              key={accent}
              accessibilityRole="button"
              accessibilityLabel={`${label} accent`}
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

const PART_HEIGHT = 26;

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    row: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: spacing.sm },
    ipa: { flexShrink: 1, fontSize: 16 },
    large: { fontSize: 20 },
    toggle: {
      flexDirection: "row",
      padding: 2,
      borderRadius: radius.full,
      backgroundColor: colors.controlFill,
    },
    part: {
      minWidth: 40,
      minHeight: PART_HEIGHT,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: radius.full,
    },
    chosen: { backgroundColor: colors.accentSubtle },
    label: {
      fontSize: typography.fontSize.xs,
      fontWeight: typography.fontWeight.semibold,
      color: colors.textSecondary,
    },
    chosenLabel: { color: colors.accentDark },
  });
