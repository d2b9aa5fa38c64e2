/*
 * Shows two buttons side by side, one to create a tutor and one to switch to the chosen card. Each
 * works out from the props whether it can be pressed, and its label gives the reason when the
 * cause is a limit, a tutor still to come or the one already in use. A running switch blocks both,
 * so that no second choice can cut in.
 */
import Lock from "lucide-react-native/icons/lock";
import Plus from "lucide-react-native/icons/plus";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { PRIMARY_BAR, PRIMARY_BAR_TEXT, spacing } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Spinner } from "@/ui/controls/Spinner";
import type { TutorCard } from "./tutorCards";

interface SwitchFooterProps {
  /**
   * Undefined while no card is chosen; the confirm button is then disabled.
   */
  chosen: TutorCard | undefined;
  /**
   * Whether the chosen card is the tutor already in use, for whom there is nothing to confirm.
   */
  isCurrent: boolean;
  /** The learner has made as many tutors as possible. */
  isFull: boolean;
  /**
   * A switch is under way. It blocks both buttons and puts a spinner in the second.
   */
  switching: boolean;
  onCreate: () => void;
  onConfirm: () => void;
}

/** The way to a new tutor, and to the one that is chosen. */
export function SwitchFooter({
  chosen,
  isCurrent,
  isFull,
  switching,
  onCreate,
  onConfirm,
}: SwitchFooterProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const canCreate = !isFull && !switching;
  // All four must hold. A card marked `soon` can be chosen and looked at, but not confirmed.
  const canConfirm = chosen !== undefined && !isCurrent && !chosen.soon && !switching;
  // The lock stands for the limit alone: during a switch the button goes faint but keeps its plus.
  const CreateIcon = isFull ? Lock : Plus;
  const createColor = isFull ? colors.textSecondary : colors.textPrimary;

  const createLabel = t(isFull ? "voice_coach_limit_reached_short" : "voice_coach_create");
  // The order matters: `soon` is asked first and wins over the tutor in use. With no card chosen
  // the last case applies, with no name in it.
  const confirmLabel = chosen?.soon
    ? t("landing_tutor_demo_soon")
    : isCurrent
      ? t("voice_coach_current")
      : t("tutor_switch_use", { name: chosen?.name ?? "" });
  // The confirm label goes to the screen reader even while the spinner stands in for the text, and
  // `busy` tells the rest.
  return (
    <View style={styles.footer}>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={createLabel}
        accessibilityState={{ disabled: !canCreate }}
        disabled={!canCreate}
        onPress={onCreate}
        style={dimsWhenPressed([styles.create, !canCreate && styles.faint], 0.85)}
      >
        <CreateIcon size={18} color={createColor} />
        <ControlText style={[styles.createText, { color: createColor }]}>{createLabel}</ControlText>
      </AnalyticsPressable>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={confirmLabel}
        accessibilityState={{ disabled: !canConfirm, busy: switching }}
        disabled={!canConfirm}
        onPress={onConfirm}
        style={dimsWhenPressed([styles.confirm, !canConfirm && styles.pale], 0.85)}
      >
        {switching ? (
          <Spinner color="onAccent" />
        ) : (
          <ControlText numberOfLines={2} style={styles.confirmText}>
            {confirmLabel}
          </ControlText>
        )}
      </AnalyticsPressable>
    </View>
  );
}

/**
 * Create takes the width of its content up to 56 % of the footer, and confirm fills what is left.
 */
const createStyles = (colors: ThemeColors) => {
  // Shadow and elevation are taken out, so both buttons lie flat in the footer; the rest of the
  // shared bar is spread first, so that the keys after it win.
  const { shadowColor, shadowOpacity, shadowRadius, shadowOffset, elevation, ...bar } = PRIMARY_BAR;
  return StyleSheet.create({
    footer: {
      flexDirection: "row",
      gap: 10,
      paddingTop: 12,
      paddingHorizontal: 16,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: colors.border,
      backgroundColor: colors.surface,
    },
    create: {
      ...bar,
      flexDirection: "row",
      gap: 8,
      maxWidth: "56%",
      paddingHorizontal: 20,
      borderWidth: 1,
      borderColor: colors.border,
      backgroundColor: colors.surface,
    },
    createText: { flexShrink: 1, fontSize: 15, fontWeight: "600" },
    confirm: { ...bar, flex: 1, paddingHorizontal: spacing.md, backgroundColor: colors.accent },
    confirmText: { ...PRIMARY_BAR_TEXT, textAlign: "center", color: colors.onAccent },
    faint: { opacity: 0.55 },
    pale: { opacity: 0.45 },
  });
};
