import { useEffect, useRef } from "react";
import { Animated } from "react-native";
import { easeIn, easeInOut, easeOut, timing, useAnimatedValue } from "@/ui/motion";

interface DrawerMotion {
  visible: boolean;
  /** A drawer that is part of its screen does not move on phones. */
  moves: boolean;
  /** How far the drawer stands below its highest place, while it is hidden and while it is shown. */
  hiddenAt: number;
  shownAt: number;
  backdropOpacity: number;
}

/** The values a drawer moves by: `slide` on phones, `card` (0 to 1) on tablets, `dim` for the backdrop. */
export function useDrawerMotion({ visible, moves, hiddenAt, shownAt, backdropOpacity }: DrawerMotion) {
  const slide = useAnimatedValue(hiddenAt);
  const card = useAnimatedValue(0);
  const dim = useAnimatedValue(0);
  const isOpen = useRef(false);

  useEffect(() => {
    if (!moves || (!visible && !isOpen.current)) return;
    isOpen.current = visible;
    const motion = Animated.parallel(
      visible
        ? [
            timing(slide, { toValue: shownAt, duration: 320, easing: easeOut }),
            timing(card, { toValue: 1, duration: 260, easing: easeOut }),
            timing(dim, { toValue: backdropOpacity, duration: 240, easing: easeOut }),
          ]
        : [
            timing(slide, { toValue: hiddenAt, duration: 320, easing: easeInOut }),
            timing(card, { toValue: 0, duration: 200, easing: easeIn }),
            timing(dim, { toValue: 0, duration: 280, easing: easeInOut }),
          ],
    );
    motion.start();
    return () => motion.stop();
  }, [visible, moves, hiddenAt, shownAt, backdropOpacity, slide, card, dim]);

  return { slide, card, dim };
}
