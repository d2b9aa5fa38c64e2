import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { IconTouchTarget } from "@/ui/controls/IconTouchTarget";
import { AudioStateIcon } from "./AudioStateIcon";
import type { AudioState } from "./cardAudio";

interface SpeakButtonProps {
  state: AudioState;
  size: number;
  iconSize: number;
  onPress: () => void;
}

/** Reads something of the card aloud. */
export function SpeakButton({ state, size, iconSize, onPress }: SpeakButtonProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  return (
    <IconTouchTarget
      size={size}
      hitSlop={8}
      accessibilityLabel={t("review_speak")}
      accessibilityState={{ disabled: state === "loading", busy: state !== "idle" }}
      disabled={state === "loading"}
      onPress={onPress}
      style={{ backgroundColor: state === "idle" ? colors.accentSubtle : colors.accentLight }}
    >
      <AudioStateIcon state={state} size={iconSize} color={colors.accentDark} />
    </IconTouchTarget>
  );
}
