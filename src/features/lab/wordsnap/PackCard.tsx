/*
 * Draws one word pack as a pressable card: a coloured band with tilted preview pictures, then the
 * title, the subtitle and a row of facts. Everything comes in through props and nothing is kept in
 * state. The card's place in the list picks the band colour, while previewOf turns the raw preview
 * entries into props for Picture. Fact draws an icon with its text, and the last score joins the
 * facts when the pack has progress.
 */
import ArrowRight from "lucide-react-native/icons/arrow-right";
import Clock from "lucide-react-native/icons/clock";
import Layers from "lucide-react-native/icons/layers";
import Trophy from "lucide-react-native/icons/trophy";
import type { ComponentType } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import type { WordSnapPackCard } from "./packs";
import { Picture, Snapshot } from "./Snapshot";

const BANDS = ["accentSubtle", "warningSubtle", "infoSubtle", "pinkSubtle", "purpleSubtle"] as const;
/** How the photographs lie on the band. */
const TURNS = [-7, 4, -3, 6, -5];
/**
 * Paired by place with TURNS, so both lists need the same length. TURNS also limits the band to
 * five pictures, and its values serve as React keys, so they have to differ from one another.
 */
const SHIFTS = [3, -2, 2, -3, 3];

/** The entries come as the server sent them, whatever they are. */
function previewOf(entry: unknown) {
  // Null and undefined become empty text, so that startsWith has a string to work on.
  const emoji = String(entry ?? "");
  // An address lands in both fields; Picture prefers imageUrl, so the text is not drawn then.
  return { imageUrl: emoji.startsWith("http") ? emoji : undefined, emoji };
}

interface PackCardProps {
  pack: WordSnapPackCard;
  /** its place in the list, from 0 */
  index: number;
  isWide: boolean;
  /** Cards stand beside each other: their lines are at the same heights. */
  isAligned: boolean;
  onPress: () => void;
}

/**
 * With isAligned the subtitle keeps a height of at least 40, so a short one does not pull the
 * facts up beside a neighbour with two lines.
 */
export function PackCard({ pack, index, isWide, isAligned, onPress }: PackCardProps) {
  const { t } = useMobileCoreI18n();
  const { colors, isDark } = useTheme();
  const { title, subtitle, itemCount, estimatedSeconds = 0, preview, progress } = pack;
  const words = t("wordsnap_pack_words", { count: itemCount });
  // Rounds up to whole minutes, with one as the least: 90 seconds give 2, and 0 gives 1. NaN
  // passes through Math.max but is falsy, so the last fallback makes it 1 too.
  const minutes = Math.max(1, Math.ceil(estimatedSeconds / 60)) || 1;
  // The colours repeat after five cards: index 7 gives 7 % 5 = 2, infoSubtle. On dark, B3 is
  // appended as an alpha byte of about 70 percent, which needs the theme colour to be a six-digit
  // hex string.
  const band = colors[BANDS[index % BANDS.length] ?? "accentSubtle"];
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={`${title}, ${words}`}
      onPress={onPress}
      style={dimsWhenPressed([styles.card, { backgroundColor: colors.surface }], 0.72)}
    >
      <View
        style={[styles.band, { height: isWide ? 124 : 84, backgroundColor: isDark ? `${band}B3` : band }]}
      >
        {TURNS.slice(0, preview.length).map((turn, place) => (
          <Snapshot key={turn} size={48} padding={4} radius={13} turn={turn} style={{ top: SHIFTS[place] }}>
            <Picture {...previewOf(preview[place])} imageSize={40} emojiSize={31} />
          </Snapshot>
        ))}
      </View>
      <View style={styles.words}>
        <Text weight="bold" numberOfLines={1} style={{ fontSize: 17 }}>
          {title}
        </Text>
        <Text
          size="sm"
          color="textSecondary"
          numberOfLines={2}
          lineFactor={1.4}
          style={isAligned && { minHeight: 40 }}
        >
          {subtitle || t("wordsnap_library_desc")}
        </Text>
        <View style={styles.footer}>
          <View style={styles.facts}>
            <Fact icon={Layers} text={words} />
            <Fact icon={Clock} text={t("wordsnap_pack_duration", { minutes })} />
            {progress ? (
              <Fact
                icon={Trophy}
                color="accentDark"
                text={t("wordsnap_last_score", { correct: progress.lastCorrect, total: progress.lastTotal })}
              />
            ) : null}
          </View>
          <ArrowRight size={18} color={colors.textPrimary} />
        </View>
      </View>
    </AnalyticsPressable>
  );
}

interface FactProps {
  icon: ComponentType<{ size: number; color: string }>;
  text: string;
  /**
   * A name from the theme and not a colour value: Text takes the name, and the icon gets the value
   * looked up by it.
   */
  color?: keyof ThemeColors;
}

/**
 * A colour other than the default also makes the text semibold, which sets the last score apart.
 */
function Fact({ icon: Icon, text, color = "textSecondary" }: FactProps) {
  const { colors } = useTheme();
  return (
    <View style={styles.fact}>
      <Icon size={14} color={colors[color]} />
      <Text size="xs" color={color} weight={color === "textSecondary" ? "regular" : "semibold"}>
        {text}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { flex: 1, borderRadius: 20, borderCurve: "continuous", overflow: "hidden" },
  band: { flexDirection: "row", alignItems: "center", justifyContent: "center", gap: 10 },
  words: { padding: spacing.md, gap: 2 },
  footer: { flexDirection: "row", alignItems: "center", gap: 12, marginTop: spacing.sm },
  // In long languages the last fact takes a line of its own.
  facts: { flex: 1, flexDirection: "row", flexWrap: "wrap", columnGap: 12, rowGap: 4 },
  fact: { flexDirection: "row", alignItems: "center", gap: 5 },
});
