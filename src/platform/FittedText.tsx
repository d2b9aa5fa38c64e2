/** With `adjustsFontSizeToFit` phones shrink a text that would be cut. */
export { Text as FittedText } from "react-native";
