/*
 * Shows a refresh icon that cannot be pressed while busy, when it also dims to 0.4 and tells
 * assistive technology that it is disabled and busy. It keeps no state: the caller says when work
 * is under way.
 */
import RefreshCw from "lucide-react-native/icons/refresh-cw";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { IconTouchTarget } from "@/ui/controls/IconTouchTarget";

interface RefreshButtonProps {
  isBusy: boolean;
  onPress: () => void;
}

export function RefreshButton({ isBusy, onPress }: RefreshButtonProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  return (
    <IconTouchTarget
      accessibilityLabel={t("core_refresh")}
      accessibilityState={{ disabled: isBusy, busy: isBusy }}
      disabled={isBusy}
      onPress={onPress}
      // The icon ends where the cards do.
      style={{ marginRight: -12, opacity: isBusy ? 0.4 : 1 }}
    >
      <RefreshCw size={20} color={colors.gray500} />
    </IconTouchTarget>
  );
}
