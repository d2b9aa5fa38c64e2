/*
 * Asks for consent to the legal documents in a small card, with one button to agree and a cross to
 * cancel. It keeps no state: mounting it opens it, and both answers go straight to the caller. The
 * hint comes from `ConsentText`, so the documents can be opened from inside the sentence.
 */
import { StyleSheet } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { PRIMARY_BAR, PRIMARY_BAR_TEXT, spacing, typography } from "@/theme/tokens";
import { CloseButton } from "@/ui/controls/CloseButton";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { DialogCard, DialogText } from "@/ui/sheets/DialogCard";
import { ConsentText } from "./ConsentText";

interface ConsentDialogProps {
  /**
   * Agreeing does not call `onClose` as well, so the owner has to take the dialog away in this
   * callback too.
   */
  onAgree: () => void;
  /**
   * Reached from the cross and from whatever ways of closing `DialogCard` itself offers.
   */
  onClose: () => void;
}

/** Taken away at once, without `visible`: a dialog that fades out still holds the focus that a form asks for. */
export function ConsentDialog({ onAgree, onClose }: ConsentDialogProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  return (
    <DialogCard statusBarTranslucent title={t("auth_consent_title")} onClose={onClose} style={styles.card}>
      <DialogText contentContainerStyle={styles.texts}>
        <Text size="lg" weight="bold" align="center" accessibilityRole="header">
          {t("auth_consent_title")}
        </Text>
        <Text size="sm" color="textSecondary" align="center" lineFactor={1.5}>
          <ConsentText message="auth_consent_hint" linkStyle={styles.link} />
        </Text>
      </DialogText>
      <AnalyticsPressable
        accessibilityRole="button"
        onPress={onAgree}
        style={dimsWhenPressed(styles.agree, 0.8)}
      >
        <ControlText style={styles.agreeText}>{t("auth_consent_agree")}</ControlText>
      </AnalyticsPressable>
      <CloseButton label={t("core_cancel")} onPress={onClose} style={styles.close} />
    </DialogCard>
  );
}

/**
 * In `agree`, the spread of `PRIMARY_BAR` must come first, since later keys win: the colour,
 * height and margins here replace the shared ones, and `shadowOpacity` and `elevation` at 0
 * flatten the button on iOS and Android. `close` is positioned absolutely, so the cross sits in
 * the corner without taking a row or a gap in the card. The link sets its own font size, the same
 * small step as the sentence around it.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: { maxWidth: 300, gap: 12, padding: 20, paddingTop: spacing.xl },
    texts: { gap: 12 },
    close: { position: "absolute", top: 4, right: 4 },
    link: { fontSize: typography.fontSize.sm, color: colors.accent },
    agree: {
      ...PRIMARY_BAR,
      alignSelf: "stretch",
      minHeight: 52,
      marginTop: spacing.sm,
      paddingVertical: 12,
      backgroundColor: colors.accent,
      shadowOpacity: 0,
      elevation: 0,
    },
    agreeText: { ...PRIMARY_BAR_TEXT, color: colors.onAccent },
  });
