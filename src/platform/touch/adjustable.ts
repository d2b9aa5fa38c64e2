import type { ViewProps } from "react-native";
import type { Adjusted } from "@/platform/types";

/** Lets a view be adjusted step by step by those who do not drag it: spread over it. */
export const adjustableProps = ({ label, valueText, step }: Adjusted): ViewProps => ({
  accessible: true,
  accessibilityRole: "adjustable",
  accessibilityLabel: label,
  accessibilityValue: valueText === undefined ? undefined : { text: valueText },
  accessibilityActions: [{ name: "increment" }, { name: "decrement" }],
  onAccessibilityAction: ({ nativeEvent }) => step(nativeEvent.actionName === "increment" ? 1 : -1),
});
