import { type Ref, useEffect, useImperativeHandle, useLayoutEffect, useRef } from "react";
import { Text, type TextProps } from "react-native";

const STEP = 0.05;
const SMALLEST = 0.6;

/** Letters may reach a little above and below their lines; a line that is left out is more than that. */
const isCut = ({ scrollWidth, clientWidth, scrollHeight, clientHeight }: HTMLElement) =>
  scrollWidth > clientWidth || scrollHeight > 1.3 * clientHeight;

/** Draws a text as large as it fits its box. The zoom takes along what stands in it in sizes of its own. */
export function fitToBox(element: HTMLElement, smallest = SMALLEST) {
  if (element.style.zoom) element.style.zoom = "";
  for (let scale = 1 - STEP; isCut(element) && scale > smallest - STEP / 2; scale -= STEP) {
    element.style.zoom = scale.toFixed(2);
  }
}

/** Browsers know nothing of `adjustsFontSizeToFit`. */
export function FittedText({
  adjustsFontSizeToFit: _,
  minimumFontScale,
  ref,
  ...props
}: TextProps & { ref?: Ref<Text> }) {
  const text = useRef<Text>(null);
  useImperativeHandle(ref, () => text.current as Text);
  const fit = () => fitToBox(text.current as unknown as HTMLElement, minimumFontScale);

  // Whatever is drawn anew may have another length.
  useLayoutEffect(fit);

  useEffect(() => {
    const element = text.current as unknown as HTMLElement;
    const observer = new ResizeObserver(() => fitToBox(element, minimumFontScale));
    if (element.parentElement) observer.observe(element.parentElement);
    return () => observer.disconnect();
  }, [minimumFontScale]);

  return <Text ref={text} {...props} />;
}
