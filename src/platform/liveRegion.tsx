import { useEffect, useRef } from "react";
import { Platform, Text, type TextProps, View, type ViewProps } from "react-native";
import { announce } from "./announce";

/** iOS knows no live regions: whoever needs one has to speak. Browsers pass over what a region appears with. */
const HAS_TO_SPEAK = Platform.OS === "ios" || Platform.OS === "web";
const HEARS_CHANGES = Platform.OS === "web";

const TEXT = 3;

/** Each text of its own ends with a pause. What unit tests draw has no nodes. */
function textOf(node: Node): string {
  const parts = Array.from(node.childNodes ?? []);
  if (parts.some(({ nodeType }) => nodeType === TEXT)) return node.textContent ?? "";
  return parts.map(textOf).filter(Boolean).join(". ");
}

function useSpeech({ accessibilityLiveRegion, accessibilityLabel }: ViewProps) {
  const region = useRef<View & Text>(null);
  const said = useRef<string>(undefined);
  // Whatever it was drawn for may have changed its text.
  useEffect(() => {
    if (!HAS_TO_SPEAK || !region.current) return;
    if (HEARS_CHANGES && said.current !== undefined) return;
    const text = accessibilityLabel ?? textOf(region.current as unknown as Node);
    if (text && text !== said.current) announce(text, accessibilityLiveRegion === "assertive");
    said.current = text;
  });
  return region;
}

/** Screen readers say what appears or changes in it. */
export function LiveView(view: ViewProps) {
  return <View accessibilityLiveRegion="polite" {...view} ref={useSpeech(view)} />;
}

/** A text that does the same. */
export function LiveText(text: TextProps) {
  return <Text accessibilityLiveRegion="polite" {...text} ref={useSpeech(text)} />;
}
