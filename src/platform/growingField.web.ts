/*
 * Makes a field of several lines as tall as its text, by a style where the browser supports it and
 * otherwise by measuring after each render.
 */
import { type Ref, useImperativeHandle, useLayoutEffect, useRef } from "react";
import type { TextInput, TextStyle } from "react-native";

const STYLE = { fieldSizing: "content" } as TextStyle;

export function useGrowingField(ref: Ref<TextInput> | undefined, isGrowing: boolean | undefined) {
  const field = useRef<TextInput>(null);
  useImperativeHandle(ref, () => field.current as TextInput);
  useLayoutEffect(() => {
    if (!isGrowing || CSS.supports("field-sizing", "content")) return;
    grow(field.current as unknown as HTMLTextAreaElement);
  });
  return { ref: field, style: isGrowing && STYLE };
}

/** Not every browser knows that style. */
function grow(area: HTMLTextAreaElement) {
  const box = area.parentElement as HTMLElement;
  const { minHeight } = box.style;
  // What is scrolled stays where it is while the field is measured.
  box.style.minHeight = `${box.offsetHeight}px`;
  // `scrollHeight` is never less than the visible height, so without this the field could not
  // shrink.
  area.style.height = "0";
  // Adds the borders, which `scrollHeight` leaves out: 60 + 18 - 16 = 62.
  area.style.height = `${area.scrollHeight + area.offsetHeight - area.clientHeight}px`;
  box.style.minHeight = minHeight;
}
