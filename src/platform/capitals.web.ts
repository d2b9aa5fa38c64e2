import type { TextStyle } from "react-native";

export const IN_CAPITALS: TextStyle = { textTransform: "uppercase" };
