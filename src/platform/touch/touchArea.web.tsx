import { type PressableProps, View, type ViewStyle } from "react-native";

/** Browsers know no `hitSlop`: a clear view that reaches beyond the control takes the finger for it. */
export function withTouchArea(
  children: PressableProps["children"],
  hitSlop: PressableProps["hitSlop"],
): PressableProps["children"] {
  if (!hitSlop) return children;
  const area = <View style={areaAround(hitSlop)} />;
  if (typeof children !== "function") {
    return (
      <>
        {area}
        {children}
      </>
    );
  }
  return (state) => (
    <>
      {area}
      {children(state)}
    </>
  );
}

function areaAround(hitSlop: NonNullable<PressableProps["hitSlop"]>): ViewStyle {
  const all = typeof hitSlop === "number" ? hitSlop : 0;
  const { top = all, bottom = all, left = all, right = all } = typeof hitSlop === "number" ? {} : hitSlop;
  return { position: "absolute", top: -top, bottom: -bottom, left: -left, right: -right };
}
