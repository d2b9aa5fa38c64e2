import type { TextStyle } from "react-native";

/**
 * Of a field that shows capitals. Its text is left alone while somebody types: a keyboard that puts words together, as
 * Chinese ones do, would write changed letters twice. Those of phones have capitals of their own.
 */
export const IN_CAPITALS: TextStyle = {};
