import { useLayoutEffect, useRef } from "react";
import { View, type ViewProps } from "react-native";

interface MovingProps extends ViewProps {
  /** Milliseconds; 0 lets it jump. */
  duration: number;
}

/** Glides to another place or size when the layout changes. */
export function Moving({ duration, ...view }: MovingProps) {
  const ref = useRef<View>(null);
  const before = useRef<Place>(null);

  useLayoutEffect(() => {
    const element = ref.current as unknown as HTMLElement;
    const [from, to] = [before.current, placeOf(element)];
    // Another screen lies in front, and this one has no layout meanwhile.
    if (to.width === 0) return;
    before.current = to;
    if (!from || !duration || (from.x === to.x && from.y === to.y && from.width === to.width)) return;
    const shift = `translate(${from.x - to.x}px, ${from.y - to.y}px) scale(${from.width / to.width})`;
    element.animate([{ transformOrigin: "top", transform: shift }, { transformOrigin: "top" }], {
      duration,
      easing: "ease-in-out",
    });
  });

  return <View ref={ref} {...view} />;
}

interface Place {
  /** of the middle of the upper edge, in the page as it was laid out, however it is scrolled */
  x: number;
  y: number;
  width: number;
}

function placeOf(element: HTMLElement): Place {
  const place = { x: element.offsetWidth / 2, y: 0, width: element.offsetWidth };
  for (let at: Element | null = element; at instanceof HTMLElement; at = at.offsetParent) {
    place.x += at.offsetLeft;
    place.y += at.offsetTop;
  }
  return place;
}
