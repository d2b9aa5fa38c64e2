import { useState } from "react";
import type { GestureResponderEvent } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { type TouchedText, touchedText } from "@/platform/touch/touchedText";
import { liftAbove } from "./cardRoom";

const TOP_BAR = 56;
const NOWHERE = { title: -1, text: -1 };

/** Keeps the word that was touched and its sentence in sight while the card of the word is open. */
export function useCardRoom(isOpen: boolean) {
  const { top } = useSafeAreaInsets();
  const [touched, setTouched] = useState<{ text: TouchedText; token: typeof NOWHERE } | null>(null);
  const [cardTop, setCardTop] = useState(Number.POSITIVE_INFINITY);
  const open = isOpen ? touched : null;
  return {
    /** the token whose card is open, in the title or in the text */
    openToken: open?.token ?? NOWHERE,
    lift: open ? liftAbove(cardTop, open.text, top + TOP_BAR) : 0,
    touch: (token: Partial<typeof NOWHERE>, event: GestureResponderEvent) =>
      setTouched({ text: touchedText(event), token: { ...NOWHERE, ...token } }),
    placeCard: setCardTop,
  };
}
