import Check from "lucide-react-native/icons/check";
import Info from "lucide-react-native/icons/info";
import TriangleAlert from "lucide-react-native/icons/triangle-alert";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, shadows, spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { DialogCard, DialogText } from "./DialogCard";

interface ConfirmDialogProps {
  visible: boolean;
  /** Also follows each confirmation; harmless when the dialog is hidden already. */
  onClose: () => void;
  onConfirm: () => void;
  /** In place of `onClose` for the cancel button. */
  onCancel?: () => void;
  title: string;
  message: string;
  confirmText?: string;
  cancelText?: string;
  variant?: "danger" | "warning" | "info";
  hideIcon?: boolean;
  confirmColor?: string;
  checkboxLabel?: string;
  checkboxChecked?: boolean;
  onToggleCheckbox?: () => void;
  /** A quiet button below the other two. */
  extraAction?: { text: string; onPress: () => void };
}

const looks = {
  danger: { icon: TriangleAlert, badge: "dangerSubtle", ink: "danger", confirm: "danger" },
  warning: { icon: TriangleAlert, badge: "warningSubtle", ink: "warning", confirm: "info" },
  info: { icon: Info, badge: "infoSubtle", ink: "info", confirm: "info" },
} as const;

/** Asks before one action. */
export function ConfirmDialog({
  visible,
  onClose,
  onConfirm,
  onCancel,
  title,
  message,
  confirmText = "Confirm",
  cancelText = "Cancel",
  variant = "warning",
  hideIcon = false,
  confirmColor,
  checkboxLabel,
  checkboxChecked = false,
  onToggleCheckbox,
  extraAction,
}: ConfirmDialogProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const look = looks[variant];
  const Icon = look.icon;
  const andClose = (action: () => void) => () => {
    action();
    onClose();
  };

  return (
    <DialogCard
      visible={visible}
      title={title}
      message={message}
      onClose={onClose}
      closesOutside
      style={styles.card}
    >
      <DialogText style={styles.texts} contentContainerStyle={styles.centred}>
        {hideIcon ? null : (
          <View style={[styles.badge, { backgroundColor: colors[look.badge] }]}>
            <Icon size={28} color={colors[look.ink]} />
          </View>
        )}
        <Text size="lg" weight="bold" align="center" accessibilityRole="header" style={styles.title}>
          {title}
        </Text>
        <Text style={styles.message}>{message}</Text>
      </DialogText>

      {checkboxLabel ? (
        <AnalyticsPressable
          accessibilityRole="checkbox"
          accessibilityState={{ checked: checkboxChecked }}
          onPress={onToggleCheckbox}
          hitSlop={12}
          style={dimsWhenPressed(styles.checkbox)}
        >
          <View style={[styles.box, checkboxChecked && styles.ticked]}>
            {checkboxChecked ? <Check size={12} strokeWidth={3} color="#FFFFFF" /> : null}
          </View>
          <ControlText style={styles.checkboxLabel}>{checkboxLabel}</ControlText>
        </AnalyticsPressable>
      ) : null}

      <View style={styles.buttons}>
        <AnalyticsPressable
          accessibilityRole="button"
          onPress={onCancel ?? onClose}
          style={dimsWhenPressed([styles.button, styles.cancel], 0.75)}
        >
          <ControlText style={[styles.buttonText, styles.cancelText]}>{cancelText}</ControlText>
        </AnalyticsPressable>
        <AnalyticsPressable
          accessibilityRole="button"
          onPress={andClose(onConfirm)}
          style={dimsWhenPressed(
            [styles.button, shadows.sm, { backgroundColor: confirmColor ?? colors[look.confirm] }],
            0.8,
          )}
        >
          <ControlText style={[styles.buttonText, styles.confirmText]}>{confirmText}</ControlText>
        </AnalyticsPressable>
      </View>

      {extraAction ? (
        <AnalyticsPressable
          accessibilityRole="button"
          onPress={andClose(extraAction.onPress)}
          style={dimsWhenPressed(styles.extra)}
        >
          <ControlText style={styles.extraText}>{extraAction.text}</ControlText>
        </AnalyticsPressable>
      ) : null}
    </DialogCard>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      alignItems: "center",
      paddingHorizontal: spacing.lg,
      paddingTop: spacing.xl,
      paddingBottom: spacing.md,
    },
    texts: { marginBottom: spacing.lg },
    centred: { alignItems: "center" },
    badge: {
      width: 56,
      height: 56,
      marginBottom: spacing.md,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 28,
    },
    title: { marginBottom: spacing.sm },
    message: {
      fontSize: typography.fontSize.sm,
      lineHeight: 20,
      color: colors.textSecondary,
      textAlign: "center",
    },
    checkbox: { flexDirection: "row", alignItems: "center", gap: spacing.xs, marginBottom: spacing.md },
    box: {
      width: 18,
      height: 18,
      alignItems: "center",
      justifyContent: "center",
      borderWidth: 1.5,
      borderRadius: 5,
      borderColor: colors.border,
      backgroundColor: colors.surface,
    },
    ticked: { borderColor: colors.accent, backgroundColor: colors.accent },
    checkboxLabel: {
      flexShrink: 1,
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.medium,
      color: colors.textSecondary,
    },
    buttons: { flexDirection: "row", alignSelf: "stretch", gap: spacing.sm },
    button: {
      flex: 1,
      alignItems: "center",
      justifyContent: "center",
      paddingVertical: 13,
      borderRadius: radius.md,
    },
    buttonText: { fontSize: typography.fontSize.sm, textAlign: "center" },
    cancel: { borderWidth: 1, borderColor: colors.border },
    cancelText: { color: colors.textSecondary, fontWeight: typography.fontWeight.semibold },
    confirmText: { color: "#FFFFFF", fontWeight: typography.fontWeight.bold },
    extra: { marginTop: spacing.sm, paddingVertical: 8 },
    extraText: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.medium,
      color: colors.textTertiary,
    },
  });
