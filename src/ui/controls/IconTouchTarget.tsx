import { type PressableStateCallbackType, StyleSheet } from "react-native";
import { AnalyticsPressable, type AnalyticsPressableProps } from "@/analytics/AnalyticsPressable";
import { ICON_BUTTON_SIZE, MIN_TOUCH_SIZE } from "@/theme/touch";

interface IconTouchTargetProps extends AnalyticsPressableProps {
  size?: number;
}

/** A round touch area about an icon, never smaller than a finger needs. */
export function IconTouchTarget({ size = ICON_BUTTON_SIZE, style, ...pressable }: IconTouchTargetProps) {
  const side = Math.max(size, MIN_TOUCH_SIZE);
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      {...pressable}
      style={(state: PressableStateCallbackType) => [
        styles.target,
        { width: side, height: side, borderRadius: side / 2 },
        typeof style === "function" ? style(state) : style,
        state.pressed && styles.pressed,
      ]}
    />
  );
}

const styles = StyleSheet.create({
  target: { alignItems: "center", justifyContent: "center" },
  pressed: { opacity: 0.7 },
});
