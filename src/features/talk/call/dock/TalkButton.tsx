/*
 * Reports when the learner starts and stops pressing, and shows whether the call is taking speech.
 * The two are separate: the finger sends the events, while the look and the level bars follow
 * `isPressed` from the parent.
 */
import { StyleSheet } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useVoiceImmersiveColors } from "@/features/talk/call/immersivePalette";
import { splitHexA } from "@/features/tutors/splitColors";
import { heldProps } from "@/platform/touch/held";
import { haptic } from "@/theme/haptics";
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
  // Shared by touch and activation, so both give the same haptic before the parent hears of it. An
  // activation has no release, so it ends the speech if `isPressed` is already set.
  function begin() {
    haptic("control");
    onPressStart();
  }
  // The glow grows wider and stronger when pressed, and `glowScale` then fits its strength to the
  // palette.
  const [blur, strength] = isPressed ? [18, 0.7] : [10, 0.35];
  return (
    <AnalyticsPressable
      {...heldProps({
        onPressIn: begin,
        onPressOut: onPressEnd,
        onActivate: isPressed ? onPressEnd : begin,
      })}
      accessibilityRole="button"
      accessibilityLabel={label}
      hitSlop={8}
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
