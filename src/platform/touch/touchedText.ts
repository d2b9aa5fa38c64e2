import type { GestureResponderEvent } from "react-native";
import type { TouchedText } from "@/platform/types";

export type { TouchedText };

const LINE = 34;

/** Phones cannot measure a piece of a text: the lines about the finger stand for its sentence. */
export function touchedText({ nativeEvent: { pageY } }: GestureResponderEvent): TouchedText {
  const word = { top: pageY - LINE / 2, bottom: pageY + LINE / 2 };
  return { word, sentence: { top: word.top - 2 * LINE, bottom: word.bottom + 3 * LINE } };
}
