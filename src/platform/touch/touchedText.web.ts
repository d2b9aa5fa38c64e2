import type { GestureResponderEvent } from "react-native";
import type { TouchedText } from "@/platform/types";

export type { TouchedText };

export function touchedText({ currentTarget }: GestureResponderEvent): TouchedText {
  const word = currentTarget as unknown as HTMLElement;
  const sentence = word.parentElement ?? word;
  return { word: word.getBoundingClientRect(), sentence: sentence.getBoundingClientRect() };
}
