import type { ReactNode } from "react";
import { View, type ViewStyle } from "react-native";
import { useReduceMotion } from "@/theme/reduceMotion";

interface LiftedProps {
  /** How much higher it stands than its layout says. */
  by: number;
  children: ReactNode;
}

const RISE = "transform 0.35s cubic-bezier(0.33, 1, 0.68, 1)";
const SINK = "transform 0.36s cubic-bezier(0.65, 0, 0.35, 1)";

/** Makes room for a sheet: rises with it, and sinks back as it leaves. The browser moves it, however long it is. */
export function Lifted({ by, children }: LiftedProps) {
  const reduceMotion = useReduceMotion();
  const isUp = by > 0;
  const transition = reduceMotion ? "none" : isUp ? RISE : SINK;
  const place = isUp && { transform: [{ translateY: -by }] };
  return <View style={[{ transition } as ViewStyle, place]}>{children}</View>;
}
