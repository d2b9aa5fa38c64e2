/*
 * Keeps the measured places of the cards, the sections and the viewport in refs, so scrolling and
 * layout cause no render. A wanted key is remembered until its card and the viewport have been
 * measured; choosing it and later layouts of its card or section each schedule an attempt for the
 * next frame. The attempt then scrolls only if the card is not in full view.
 */
import { useEffect, useRef } from "react";
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent, ScrollView } from "react-native";
import { selectedCardScrollOffset } from "./tutorCards";

type Section = "house" | "custom";

/** Scrolls a list of two sections so that the card that was chosen is in full view. */
export function useCardReveal() {
  const list = useRef<ScrollView>(null);
  // Here top is relative to the section, not to the list.
  const cards = useRef(new Map<string, { top: number; height: number; section: Section }>());
  const sectionTops = useRef({ house: 0, custom: 0 });
  const viewportHeight = useRef(0);
  const scrollY = useRef(0);
  const wanted = useRef<string | null>(null);
  const frame = useRef(0);
  useEffect(() => () => cancelAnimationFrame(frame.current), []);

  function revealSelectedCard(key: string) {
    // One attempt is pending at most, so several layouts in a row lead to a single scroll with the
    // latest numbers.
    cancelAnimationFrame(frame.current);
    frame.current = requestAnimationFrame(() => {
      const card = cards.current.get(key);
      // Otherwise it waits for its place to be known.
      if (wanted.current !== key || !card || viewportHeight.current <= 0) return;
      // Settled even if no scroll turns out to be needed, so later layouts do not pull the list
      // back from where the learner moved it.
      wanted.current = null;
      // A card at 80 in a section that starts at 600 lies at 680 in the list.
      const top = card.top + sectionTops.current[card.section];
      const y = selectedCardScrollOffset({
        top,
        height: card.height,
        viewportHeight: viewportHeight.current,
        scrollY: scrollY.current,
      });
      if (y !== null) list.current?.scrollTo({ y, animated: true });
    });
  }

  return {
    /** The card that becomes the chosen one. */
    want(key: string) {
      wanted.current = key;
      revealSelectedCard(key);
    },
    listProps: {
      ref: list,
      scrollEventThrottle: 16,
      onScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
        scrollY.current = nativeEvent.contentOffset.y;
      },
      onLayout({ nativeEvent }: LayoutChangeEvent) {
        viewportHeight.current = nativeEvent.layout.height;
      },
    },
    onCardLayout:
      (key: string, section: Section) =>
      ({ nativeEvent }: LayoutChangeEvent) => {
        const { y: top, height } = nativeEvent.layout;
        cards.current.set(key, { top, height, section });
        if (wanted.current === key) revealSelectedCard(key);
      },
    onSectionLayout:
      (section: Section) =>
      ({ nativeEvent }: LayoutChangeEvent) => {
        sectionTops.current[section] = nativeEvent.layout.y;
        const key = wanted.current;
        if (key && cards.current.get(key)?.section === section) revealSelectedCard(key);
      },
  };
}
