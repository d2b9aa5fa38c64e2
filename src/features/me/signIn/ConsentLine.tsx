/*
 * Shows the consent sentence with a round tick box in front of it. The owner holds the answer: a
 * press on the box or on the sentence reports the opposite of `agreed`, and the tick changes when
 * the new value comes back as a prop. The links inside the sentence come from `ConsentText`.
 */
import Check from "lucide-react-native/icons/check";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { hitSlopForSize } from "@/theme/touch";
import { Text } from "@/ui/controls/Text";
import { ConsentText } from "./ConsentText";

/**
 * Used for the box and for its touch area, so the two stay in step; half of it, 8, as the corner
 * radius makes the box a circle.
 */
const BOX_SIZE = 16;

interface ConsentLineProps {
  agreed: boolean;
  onChange: (agreed: boolean) => void;
}

export function ConsentLine({ agreed, onChange }: ConsentLineProps) {
  const { colors } = useTheme();
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const toggle = () => onChange(!agreed);
  // The spoken label of the box, with the document names filled in. `ConsentText` draws the same
  // message but needs the placeholders left in place, so the sentence is built separately here.
  const sentence = t("auth_consent_line", {
    terms: t("auth_consent_terms"),
    privacy: t("auth_consent_privacy"),
  });

  // The sentence toggles as a whole, but a link inside it has its own `onPress`. The innermost
  // text takes the press, so opening a document does not change the answer.
  return (
    <View style={styles.line}>
      <AnalyticsPressable
        accessibilityRole="checkbox"
        accessibilityLabel={sentence}
        accessibilityState={{ checked: agreed }}
        onPress={toggle}
        hitSlop={hitSlopForSize(BOX_SIZE)}
        style={[styles.box, agreed && styles.ticked]}
      >
        {agreed ? <Check size={11} strokeWidth={3.5} color={colors.accentDark} /> : null}
      </AnalyticsPressable>
      <Text size="xxs" color="textTertiary" lineFactor={1.5} onPress={toggle} style={styles.text}>
        <ConsentText message="auth_consent_line" linkStyle={styles.link} />
      </Text>
    </View>
  );
}

/**
 * `flexShrink` lets a long sentence wrap beside the box; without it the text could run past the
 * edge of the row.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    line: { flexDirection: "row", justifyContent: "center", gap: 6, paddingVertical: spacing.sm },
    box: {
      width: BOX_SIZE,
      height: BOX_SIZE,
      alignItems: "center",
      justifyContent: "center",
      borderWidth: 1,
      borderRadius: BOX_SIZE / 2,
      borderColor: colors.textTertiary,
    },
    ticked: { borderColor: colors.accentLight, backgroundColor: colors.accentLight },
    text: { flexShrink: 1 },
    link: { fontSize: 11, color: colors.textSecondary, textDecorationLine: "underline" },
  });
