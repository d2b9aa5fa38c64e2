/*
 * Draws a round mark in the colour it is given.
 */
import { View } from "react-native";

export const LexiconDot = ({ color }: { color: string }) => (
  <View style={{ width: 10, height: 10, borderRadius: 5, backgroundColor: color }} />
);
