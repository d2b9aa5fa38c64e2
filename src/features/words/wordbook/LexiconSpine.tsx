import { View } from "react-native";

/** The colour of a lexicon, as its back on a shelf. */
export const LexiconSpine = ({ color, height }: { color: string; height: number }) => (
  <View style={{ width: 4, height, borderRadius: 2, backgroundColor: color }} />
);
