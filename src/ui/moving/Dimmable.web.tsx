import { useImperativeHandle, useRef } from "react";
import { View, type ViewStyle } from "react-native";
import type { DimmableProps } from "./dimming";

/** Shines as strongly as it is told, many times a second. Nothing is laid out or painted for it. */
export function Dimmable({ ref, style, children }: DimmableProps) {
  const view = useRef<View>(null);
  useImperativeHandle(
    ref,
    () => ({
      shine(strength) {
        if (view.current) (view.current as unknown as HTMLElement).style.opacity = strength.toFixed(3);
      },
    }),
    [],
  );
  return (
    <View ref={view} style={[style, LAYER_OF_ITS_OWN]}>
      {children}
    </View>
  );
}

const LAYER_OF_ITS_OWN = { opacity: 0, willChange: "opacity" } as ViewStyle;
