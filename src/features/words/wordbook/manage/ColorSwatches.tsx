/*
 * Draws the wordbook colours as a row of round radio buttons and reports the one pressed. It keeps
 * no choice itself: the mark moves only when the parent passes a new value.
 */
import Check from "lucide-react-native/icons/check";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import {
  nameOfColor,
  normalizeWordbookColor,
  WORD_BOOK_COLOR_OPTIONS,
} from "@/features/words/wordbook/wordbookColors";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";

interface ColorSwatchesProps {
  value: string;
  onPick: (color: string) => void;
}

export function ColorSwatches({ value, onPick }: ColorSwatchesProps) {
  const styles = useThemedStyles(createStyles);
  const { t } = useMobileCoreI18n();
  // The value is normalized before the strict comparison below, since the options are compared as
  // plain strings. Only an exact match gets the ring and the check.
  const chosen = normalizeWordbookColor(value);
  return (
    <View accessibilityRole="radiogroup" style={styles.box}>
      {WORD_BOOK_COLOR_OPTIONS.map((color) => {
        const isChosen = color === chosen;
        return (
          <AnalyticsPressable
            key={color}
            accessibilityRole="radio"
            accessibilityLabel={t(nameOfColor(color))}
            accessibilityState={{ checked: isChosen }}
            hitSlop={{ top: 7, bottom: 7, left: 2, right: 2 }}
            onPress={() => onPick(color)}
            style={dimsWhenPressed([styles.ring, isChosen && { borderColor: color }])}
          >
            <View style={[styles.swatch, { backgroundColor: color }]}>
              {isChosen ? <Check size={16} color="#FFFFFF" strokeWidth={3} /> : null}
            </View>
          </AnalyticsPressable>
        );
      })}
    </View>
  );
}

/**
 * At full size a ring is 38 wide; 2 of border and 2 of padding on each side leave 30 for the
 * swatch. The border is always there, transparent when not chosen, so choosing a colour does not
 * shift the layout. The touch area reaches 2 further at the sides and 7 above and below, making it
 * 42 by 52 while neighbours overlap little.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    box: {
      flexDirection: "row",
      justifyContent: "space-between",
      padding: 6,
      borderRadius: radius.lg,
      backgroundColor: colors.surfaceSunken,
    },
    // They shrink where a row of them would not fit.
    ring: {
      flexShrink: 1,
      width: 38,
      aspectRatio: 1,
      padding: 2,
      borderWidth: 2,
      borderColor: "transparent",
      borderRadius: 19,
    },
    swatch: { flex: 1, alignItems: "center", justifyContent: "center", borderRadius: 17 },
  });
