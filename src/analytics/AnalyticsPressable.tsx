import { type Ref, useEffect, useImperativeHandle, useRef } from "react";
import {
  type AccessibilityRole,
  type AccessibilityState,
  type GestureResponderEvent,
  Pressable,
  type PressableProps,
  TouchableOpacity,
  type TouchableOpacityProps,
  type View,
} from "react-native";
import { announceAsDisabled } from "@/platform/announceAsDisabled";
import { withTouchArea } from "@/platform/touch/touchArea";
import type { UiClickTarget } from "./events";
import { touchLabel } from "./touchLabel";
import { useExposure } from "./useExposure";

type Tracked = {
  /** What the control is called in product analytics; without it the control is not tracked. */
  analyticsTarget?: UiClickTarget;
  /** False while the control is mounted but not on show, as in a collapsed menu. */
  analyticsVisible?: boolean;
  ref?: Ref<View>;
};

export type AnalyticsPressableProps = PressableProps & Tracked;
type AnalyticsTouchableOpacityProps = TouchableOpacityProps & Tracked;

export function AnalyticsPressable(props: AnalyticsPressableProps) {
  const { analyticsTarget, analyticsVisible, ref, onPressIn, children, ...rest } = props;
  const tracked = useTrackedControl(props);
  return (
    <Pressable {...rest} {...tracked}>
      {withTouchArea(children, rest.hitSlop)}
    </Pressable>
  );
}

export function AnalyticsTouchableOpacity(props: AnalyticsTouchableOpacityProps) {
  const { analyticsTarget, analyticsVisible, ref, onPressIn, ...rest } = props;
  const tracked = useTrackedControl(props);
  return <TouchableOpacity {...rest} {...tracked} />;
}

type ControlProps = Tracked & {
  accessibilityRole?: AccessibilityRole;
  accessibilityState?: AccessibilityState;
  disabled?: boolean | null;
  onPressIn?: ((event: GestureResponderEvent) => void) | null;
};

function useTrackedControl({ analyticsTarget, analyticsVisible = true, ...control }: ControlProps) {
  const { ref, disabled, onPressIn } = control;
  const view = useRef<View>(null);
  useImperativeHandle(ref, () => view.current as View, []);
  const reportPressed = useExposure(view, analyticsTarget, analyticsVisible && !disabled);

  // Browsers' controls that only look disabled still take a press, which the usual property would prevent.
  const looksDisabled = !disabled && control.accessibilityState?.disabled === true;
  useEffect(() => (looksDisabled ? announceAsDisabled(view.current) : undefined), [looksDisabled]);

  return {
    ...ariaState(control),
    ...touchLabel(analyticsTarget),
    ref: view,
    onPressIn: (event: GestureResponderEvent) => {
      reportPressed();
      onPressIn?.(event);
    },
  };
}

/** Browsers are told the state of a control by these names only; phones know both. */
function ariaState({ accessibilityRole, accessibilityState = {} }: ControlProps) {
  const { busy, checked, expanded, selected } = accessibilityState;
  return {
    "aria-busy": busy,
    "aria-checked": checked,
    "aria-expanded": expanded,
    // A tab is selected, a button stays pressed, a radio is checked and no more.
    ...(accessibilityRole !== "radio" && {
      [accessibilityRole === "tab" ? "aria-selected" : "aria-pressed"]: selected,
    }),
  };
}
