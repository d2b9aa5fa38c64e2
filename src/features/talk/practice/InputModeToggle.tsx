/*
 * Shows one round button that asks the caller to switch between voice and text input. It holds no
 * mode itself: icon and spoken label both follow from the mode prop.
 */
import Keyboard from "lucide-react-native/icons/keyboard";
import Mic from "lucide-react-native/icons/mic";
import { useTheme } from "@/theme/ThemeProvider";
import { IconTouchTarget } from "@/ui/controls/IconTouchTarget";
import type { VoiceInputMode } from "./useVoiceInputMode";

interface InputModeToggleProps {
  mode: VoiceInputMode;
  onSwitch: () => void;
  disabled: boolean;
  switchToVoiceLabel: string;
  switchToTextLabel: string;
  /**
   * Edge of the touch target. From 52 up the icon is 22, below that 20, so the default 44 gets 20.
   */
  size?: number;
}

/** Between talking and typing. */
export function InputModeToggle({
  mode,
  onSwitch,
  disabled,
  switchToVoiceLabel,
  switchToTextLabel,
  size = 44,
}: InputModeToggleProps) {
  const { colors } = useTheme();
  // Both icon and label name the mode a press leads to, not the current one: in voice mode that is
  // the keyboard.
  const Icon = mode === "voice" ? Keyboard : Mic;
  return (
    <IconTouchTarget
      size={size}
      accessibilityLabel={mode === "voice" ? switchToTextLabel : switchToVoiceLabel}
      accessibilityState={{ disabled }}
      disabled={disabled}
      onPress={onSwitch}
      style={{ backgroundColor: colors.controlFill, opacity: disabled ? 0.45 : 1 }}
    >
      <Icon size={size >= 52 ? 22 : 20} color={disabled ? colors.textTertiary : colors.textPrimary} />
    </IconTouchTarget>
  );
}
