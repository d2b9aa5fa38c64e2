import { StyleSheet } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useVoiceImmersiveColors } from "@/features/talk/call/immersivePalette";
import { splitHexA } from "@/features/tutors/splitColors";
import { haptic } from "@/theme/haptics";
import { heldButton } from "@/ui/controls/heldButton";
import { PttLevelBars } from "./PttLevelBars";

const GREEN = "#00b86c";

interface TalkButtonProps {
  size: number;
  label: string;
  /** The call takes the learner's speech, which a finger alone does not mean. */
  isPressed: boolean;
  onPressStart: () => void;
  onPressEnd: () => void;
}

/** Held while the learner speaks. */
export function TalkButton({ size, label, isPressed, onPressStart, onPressEnd }: TalkButtonProps) {
  const { glowScale } = useVoiceImmersiveColors();
  const [blur, strength] = isPressed ? [18, 0.7] : [10, 0.35];
  return (
    <AnalyticsPressable
      {...heldButton}
      accessibilityRole="button"
      accessibilityLabel={label}
      hitSlop={8}
      onPressIn={() => {
        haptic("control");
        onPressStart();
      }}
      onPressOut={onPressEnd}
      style={[
        styles.button,
        { width: size, height: size, borderRadius: size / 2 },
        { boxShadow: `0 4px ${blur}px ${splitHexA(GREEN, strength * glowScale)}` },
        isPressed && styles.pressed,
      ]}
    >
      <PttLevelBars active={isPressed} />
    </AnalyticsPressable>
  );
}

const styles = StyleSheet.create({
  button: { alignItems: "center", justifyContent: "center", backgroundColor: GREEN },
  pressed: { transform: [{ scale: 1.05 }] },
});
