import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { AlertButton } from "@/platform/alerts";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { Text } from "@/ui/controls/Text";
import { DialogCard, DialogText } from "./DialogCard";

interface AlertDialogProps {
  title: string;
  message?: string;
  buttons: AlertButton[];
  cancelable?: boolean;
  /** Without a button when the dialog was left by Escape or the back key. */
  onAnswer: (button?: AlertButton) => void;
}

/** Two short answers stand side by side, all others below each other. */
const fitInRow = (buttons: AlertButton[]) =>
  buttons.length === 2 && buttons.every(({ text }) => text.length <= 14);

export function AlertDialog({ title, message, buttons, cancelable, onAnswer }: AlertDialogProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <DialogCard
      animationType="none"
      title={title}
      message={message}
      onClose={() => onAnswer()}
      closesOutside={cancelable}
      style={styles.card}
    >
      <DialogText>
        <Text weight="semibold" align="center" lineFactor={1.4} accessibilityRole="header">
          {title}
        </Text>
        {message ? (
          <Text size="sm" color="textSecondary" align="center" lineFactor={1.45} style={styles.message}>
            {message}
          </Text>
        ) : null}
      </DialogText>
      <View style={[styles.buttons, fitInRow(buttons) && styles.row]}>
        {buttons.map((button) => (
          <AnalyticsPressable
            key={button.text}
            accessibilityRole="button"
            onPress={() => onAnswer(button)}
            style={({ pressed }) => [
              styles.button,
              fitInRow(buttons) && styles.half,
              pressed && styles.pressed,
            ]}
          >
            <ControlText style={[styles.label, styles[button.style ?? "default"]]}>{button.text}</ControlText>
          </AnalyticsPressable>
        ))}
      </View>
    </DialogCard>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: { maxWidth: 320, padding: spacing.md, paddingTop: spacing.lg },
    message: { marginTop: spacing.xs },
    buttons: { marginTop: spacing.lg, gap: spacing.sm },
    row: { flexDirection: "row" },
    button: {
      minHeight: 44,
      alignItems: "center",
      justifyContent: "center",
      paddingVertical: spacing.sm,
      paddingHorizontal: spacing.sm,
      borderRadius: radius.md,
      backgroundColor: colors.controlFill,
    },
    half: { flex: 1 },
    pressed: { backgroundColor: colors.controlFillPressed },
    label: {
      fontSize: typography.fontSize.md,
      fontWeight: typography.fontWeight.semibold,
      textAlign: "center",
    },
    default: { color: colors.accentDark },
    cancel: { color: colors.textPrimary, fontWeight: typography.fontWeight.medium },
    destructive: { color: colors.danger },
  });
