/*
 * Asks for a confirmation before a text is finished, with a checkbox for not being reminded again.
 * The sheet passes both answers on to Question, which holds the tick and hands it over with either
 * button. Nothing is stored or closed here; the caller does both in its callbacks.
 */
import Check from "lucide-react-native/icons/check";
import CircleCheck from "lucide-react-native/icons/circle-check";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { LAYOUT_MAX_WIDTHS } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { BottomSheet } from "@/ui/sheets/BottomSheet";

interface CompleteReadingSheetProps {
  /**
   * The caller owns this; no button in here changes it.
   */
  visible: boolean;
  /**
   * Closing without an answer: the state of the tick is not passed on.
   */
  onClose: () => void;
  /** Whether this was the last time to ask. */
  onCancel: (isLastTime: boolean) => void;
  /**
   * Gets the tick as onCancel does, so the wish not to be asked again counts with either answer.
   */
  onConfirm: (isLastTime: boolean) => void;
}

/** Says what finishing a text does, before it is done. */
export function CompleteReadingSheet({ visible, onClose, ...answers }: CompleteReadingSheetProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  return (
    <BottomSheet
      visible={visible}
      label={t("home_complete_reading")}
      onClose={onClose}
      backgroundColor={colors.surface}
      maxWidth={LAYOUT_MAX_WIDTHS.sheetConfirm}
      animateClose={false}
    >
      <Question {...answers} />
    </BottomSheet>
  );
}

/**
 * A component of its own, so that the tick belongs to the content of the sheet and not to the
 * sheet, which is rendered while closed too.
 */
function Question({ onCancel, onConfirm }: Pick<CompleteReadingSheetProps, "onCancel" | "onConfirm">) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // Each new mount begins without a tick. The value leaves this component only through the two
  // buttons; ticking alone tells the caller nothing.
  const [isLastTime, setIsLastTime] = useState(false);
  return (
    <View style={styles.content}>
      <View style={styles.title}>
        <CircleCheck size={24} color={colors.accent} />
        <Text size="lg" weight="bold" accessibilityRole="header">
          {t("home_complete_reading")}
        </Text>
      </View>
      <Text color="textSecondary" lineFactor={1.5}>
        {t("reading_complete_sheet_body")}
      </Text>
      <AnalyticsPressable
        accessibilityRole="checkbox"
        accessibilityState={{ checked: isLastTime }}
        hitSlop={8}
        onPress={() => setIsLastTime(!isLastTime)}
        style={dimsWhenPressed(styles.choice)}
      >
        <View style={[styles.box, isLastTime && styles.ticked]}>
          {isLastTime ? <Check size={14} strokeWidth={3} color={colors.onAccent} /> : null}
        </View>
        <Text size="sm" color="textSecondary">
          {t("reading_complete_dont_remind")}
        </Text>
      </AnalyticsPressable>
      <View style={styles.buttons}>
        <AppButton
          title={t("core_cancel")}
          variant="muted"
          onPress={() => onCancel(isLastTime)}
          style={styles.button}
          containerStyle={styles.cancel}
          textStyle={styles.cancelText}
        />
        <AppButton title={t("core_ok")} onPress={() => onConfirm(isLastTime)} style={styles.button} />
      </View>
    </View>
  );
}

/**
 * The colours depend on the theme, so the styles are made from it. In the box, ticked comes after
 * box in the style list, and its border colour therefore replaces the gray one. Both buttons get
 * the same flex of 1, which makes neither of them weigh more in the row.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    content: { gap: spacing.md, paddingHorizontal: spacing.lg, paddingTop: spacing.md },
    title: { flexDirection: "row", alignItems: "center", gap: spacing.sm },
    choice: { alignSelf: "flex-start", flexDirection: "row", alignItems: "center", gap: spacing.sm },
    box: {
      width: 20,
      height: 20,
      alignItems: "center",
      justifyContent: "center",
      borderWidth: 1.5,
      borderRadius: 6,
      borderColor: colors.gray300,
    },
    ticked: { borderColor: colors.accent, backgroundColor: colors.accent },
    buttons: { flexDirection: "row", gap: 12, marginTop: spacing.xs },
    button: { flex: 1 },
    cancel: { backgroundColor: colors.controlFill },
    cancelText: { color: colors.textPrimary },
  });
