/** Browsers tell gestures without a root, and the first load goes without the library. */
export { View as GestureRoot } from "react-native";
