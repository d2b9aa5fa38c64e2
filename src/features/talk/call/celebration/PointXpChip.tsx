import { Animated, Easing, type StyleProp, StyleSheet, type TextStyle } from "react-native";
import { radius } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { NauticalMileIcon } from "@/ui/drawings/NauticalMileIcon";
import { timing, useAnimatedValue } from "@/ui/motion";
import { usePlayOnce } from "./usePlayOnce";

interface PointXpChipProps {
  xp: number;
  token: number;
  color: string;
  textStyle: StyleProp<TextStyle>;
}

/** What a point has earned rises beside it and is gone. */
export function PointXpChip({ xp, token, color, textStyle }: PointXpChipProps) {
  const progress = useAnimatedValue(0);
  usePlayOnce(
    token,
    () => {
      progress.setValue(0);
      return timing(progress, { toValue: 1, duration: 1300, easing: Easing.out(Easing.quad) });
    },
    null,
  );
  const follow = (inputRange: number[], outputRange: number[]) =>
    progress.interpolate({ inputRange, outputRange });
  return (
    <Animated.View
      style={[
        styles.chip,
        {
          borderColor: color,
          opacity: follow([0, 0.15, 0.75, 1], [0, 1, 1, 0]),
          transform: [
            { translateY: follow([0, 0.2, 1], [6, -2, -16]) },
            { scale: follow([0, 0.18, 1], [0.7, 1.06, 1]) },
          ],
        },
      ]}
    >
      <NauticalMileIcon size={11} color={color} />
      <Text style={[textStyle, { color }]}>{`+${xp}`}</Text>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  chip: {
    position: "absolute",
    top: -2,
    right: 0,
    flexDirection: "row",
    alignItems: "center",
    gap: 3,
    paddingHorizontal: 7,
    paddingVertical: 1,
    borderRadius: radius.full,
    borderWidth: StyleSheet.hairlineWidth,
    backgroundColor: "rgba(15,23,42,0.85)",
    pointerEvents: "none",
  },
});
