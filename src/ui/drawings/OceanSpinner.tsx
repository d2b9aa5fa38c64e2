import { View } from "react-native";
import Svg, { Circle, Path } from "react-native-svg";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { Loop } from "@/ui/moving/Loop";
import type { LoopMotion } from "@/ui/moving/loopMotion";
import { ORVO_FILL_D } from "./OrvoIcon";

interface OceanSpinnerProps {
  size?: number;
  color?: string;
  /** Milliseconds a turn. */
  duration?: number;
}

const turn: LoopMotion = {
  rotate: [
    [0, 0],
    [1, 360],
  ],
};

/** The mascot swimming round a ring, for views that are loading whole. */
export function OceanSpinner({ size = 60, color = "#00B86C", duration = 1500 }: OceanSpinnerProps) {
  const { t } = useMobileCoreI18n();
  return (
    <View
      accessible
      accessibilityRole="progressbar"
      accessibilityLabel={t("core_loading")}
      style={{ width: size, height: size }}
    >
      <Loop duration={duration} motion={turn}>
        <Svg width={size} height={size} viewBox="0 0 100 100">
          <Circle cx={50} cy={50} r={36} fill="none" stroke={color} strokeOpacity={0.16} strokeWidth={6} />
          <Circle cx={26.9} cy={22.4} r={1.8} fill={color} fillOpacity={0.3} />
          <Circle cx={37.7} cy={16.2} r={2.4} fill={color} fillOpacity={0.55} />
          <Path d={ORVO_FILL_D} fill={color} transform="translate(36 0) scale(0.28)" />
        </Svg>
      </Loop>
    </View>
  );
}
