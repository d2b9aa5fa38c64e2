/*
 * Offers to call off the deletion of an account and shows the date it is set for. The caller
 * controls `visible` and supplies the request as `onRestore`. Keeping the account waits for that
 * promise and calls `onClose` only if it resolves; after a failure the dialog stays as it was. The
 * `busy` flag ties the parts together: while the request runs it blocks a second press, both
 * buttons and the other ways of closing.
 */
import Clock from "lucide-react-native/icons/clock";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { formatMoment } from "@/i18n/dates";
import { createMobileCoreTranslator } from "@/i18n/translator";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { DialogCard, DialogText } from "@/ui/sheets/DialogCard";

interface RestoreAccountDialogProps {
  visible: boolean;
  /** an ISO date and time */
  scheduledDeletionAt: string;
  /**
   * Sets the language of the texts only; the date does not follow it.
   */
  locale: string;
  /**
   * Has to reject when the request fails: a promise that resolves is taken as success and closes
   * the dialog.
   */
  onRestore: () => Promise<void>;
  onClose: () => void;
}

/** Offers to keep an account that is on its way to deletion. */
export function RestoreAccountDialog({
  visible,
  scheduledDeletionAt,
  locale,
  onRestore,
  onClose,
}: RestoreAccountDialogProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const t = createMobileCoreTranslator(locale);
  const [busy, setBusy] = useState(false);
  // As the device writes dates, whatever the language of the interface.
  const date = formatMoment(scheduledDeletionAt, undefined, {});

  // Runs the request once per press and catches its error here, so a refusal does not surface as
  // an unhandled rejection.
  async function handleKeep() {
    if (busy) return;
    setBusy(true);
    try {
      await onRestore();
      // Stands after the `await` and inside the `try`, so a refused request skips it.
      onClose();
    } catch {
      // The dialog stays open for another try.
    }
    // Reached after success as well as failure. The caller may hide the dialog through `visible`
    // and keep it mounted, and a flag left on would then lock the buttons the next time it shows.
    setBusy(false);
  }

  // Given to `DialogCard`, whose ways of closing, such as a press outside, are not disabled by
  // `busy`. The cancel button is, so it can call `onClose` directly.
  const closeUnlessBusy = () => {
    if (!busy) onClose();
  };

  // The body text is left out when `formatMoment` gives nothing for the date, so no sentence
  // appears with a hole in it. The keep button carries its own accessibility label because a
  // spinner replaces its text while busy, and it would otherwise lose its name.
  return (
    <DialogCard
      visible={visible}
      title={t("core_account_restore_title")}
      onClose={closeUnlessBusy}
      closesOutside
      style={styles.card}
    >
      <DialogText contentContainerStyle={styles.texts}>
        <View style={styles.badge}>
          <Clock size={28} color={colors.warning} />
        </View>
        <Text size="lg" weight="bold" align="center" accessibilityRole="header">
          {t("core_account_restore_title")}
        </Text>
        {date ? (
          <Text size="sm" color="textSecondary" align="center" lineFactor={1.5}>
            {t("core_account_restore_body", { date })}
          </Text>
        ) : null}
      </DialogText>
      <View style={styles.buttons}>
        {/* First, though on the right: a keyboard, and its return key, begin here. */}
        <AnalyticsPressable
          accessibilityRole="button"
          accessibilityLabel={t("core_account_restore_confirm")}
          disabled={busy}
          onPress={handleKeep}
          style={dimsWhenPressed([styles.half, styles.button, styles.keep], 0.8)}
        >
          {busy ? (
            <Spinner size="small" color="onAccent" />
          ) : (
            <ControlText style={[styles.buttonText, styles.keepText]}>
              {t("core_account_restore_confirm")}
            </ControlText>
          )}
        </AnalyticsPressable>
        <AppButton
          variant="ghost"
          title={t("core_account_restore_cancel")}
          disabled={busy}
          onPress={onClose}
          style={styles.half}
          containerStyle={styles.button}
          textStyle={styles.buttonText}
        />
      </View>
    </DialogCard>
  );
}

/**
 * `row-reverse` puts the first button on the right while it stays first in the tree, which the
 * order of focus follows. `half` gives the two buttons equal widths, and `button` and `buttonText`
 * are shared so that they match in height and type. The badge is a circle: 56 wide with a radius
 * of 28.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: { padding: 20, paddingTop: spacing.xl },
    texts: { alignItems: "center", gap: spacing.sm },
    badge: {
      width: 56,
      height: 56,
      marginBottom: spacing.sm,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 28,
      backgroundColor: colors.warningSubtle,
    },
    buttons: { flexDirection: "row-reverse", alignSelf: "stretch", gap: spacing.sm, marginTop: spacing.lg },
    half: { flex: 1 },
    button: { minHeight: 48, paddingHorizontal: spacing.sm, borderRadius: radius.md },
    buttonText: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.semibold,
      textAlign: "center",
    },
    keep: { alignItems: "center", justifyContent: "center", backgroundColor: colors.accent },
    keepText: { color: colors.onAccent },
  });
