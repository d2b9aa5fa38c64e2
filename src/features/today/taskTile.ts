import type { ViewStyle } from "react-native";

/** What lies in the list of today's plan, each on a tile of its own. */
export const TASK_TILE = {
  flexDirection: "row",
  alignItems: "center",
  gap: 12,
  marginTop: 10,
  paddingHorizontal: 16,
  borderRadius: 18,
} satisfies ViewStyle;
