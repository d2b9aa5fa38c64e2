/*
 * Draws the button at the foot of both celebration cards and passes a press straight to the
 * caller. Its background and text colours are set here and not taken from the theme, so they stay
 * the same in light and dark.
 */
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { PRIMARY_BAR, PRIMARY_BAR_TEXT, spacing } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { PressableScale } from "@/ui/controls/PressableScale";

export function ContinueButton({ onPress }: { onPress: () => void }) {
  const { t } = useMobileCoreI18n();
  return (
    <PressableScale
      accessibilityRole="button"
      onPress={onPress}
      style={{ marginTop: 28, marginHorizontal: spacing.lg, marginBottom: spacing.lg }}
      containerStyle={[PRIMARY_BAR, { backgroundColor: "#243a5e" }]}
    >
      <ControlText style={[PRIMARY_BAR_TEXT, { color: "#f5c97a" }]}>{t("user_levelup_continue")}</ControlText>
    </PressableScale>
  );
}
