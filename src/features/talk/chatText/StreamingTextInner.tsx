import { useEffect, useMemo, useState } from "react";
import type { StyleProp, TextStyle } from "react-native";
import { Text } from "@/ui/controls/Text";
import { useLatest } from "@/ui/useLatest";
import { BilingualText } from "./BilingualText";
import { getAssistantParagraphRanges } from "./replyParagraphs";
import { createTextReveal, isVisibleChange, type RevealInputs, wholeText } from "./textReveal";

interface StreamingTextInnerProps extends RevealInputs {
  style?: StyleProp<TextStyle>;
  /** Shows all of it at once. */
  immediate?: boolean;
  numberOfLines?: number;
}

const FAINTEST = 0.15;

/** A tutor's reply as it comes, in short paragraphs, no faster than its voice. */
export function StreamingTextInner({
  style,
  immediate = false,
  numberOfLines,
  ...inputs
}: StreamingTextInnerProps) {
  const { text } = inputs;
  const [reveal] = useState(createTextReveal);
  const [revealed, setRevealed] = useState(() => wholeText(immediate ? text : ""));
  const latest = useLatest(inputs);
  const paragraphs = useMemo(() => getAssistantParagraphRanges(text), [text]);

  // A reply may grow while it is shown whole. What was read does not go again when it waits for its voice after that.
  useEffect(() => {
    if (!immediate) return;
    reveal.finish(latest.current);
    setRevealed(wholeText(text));
  }, [immediate, text, reveal, latest]);

  useEffect(() => {
    if (immediate) return;
    let frame = requestAnimationFrame(function draw() {
      frame = requestAnimationFrame(draw);
      try {
        const next = reveal.step(latest.current, performance.now());
        setRevealed((shown) => (isVisibleChange(shown, next) ? next : shown));
      } catch {
        // The voice could not say where it is; the next frame asks again.
      }
    });
    return () => cancelAnimationFrame(frame);
  }, [immediate, reveal, latest]);

  const { solidLen, leadingChar, leadingOpacity } = immediate ? wholeText(text) : revealed;
  const laidOut = paragraphs.map(({ start, end }) => text.slice(start, end)).join("\n\n");
  const begun = paragraphs.filter(({ start }) => start < solidLen + leadingChar.length).length;
  /** Where the empty lines before it count, too. */
  const solidEnd = solidLen + 2 * (begun - 1);
  return (
    <BilingualText
      text={laidOut}
      style={style}
      numberOfLines={numberOfLines}
      draw={(paragraph, start) => {
        const solid = solidEnd - start;
        if (start > 0 && solid < 0) return null;
        return [
          paragraph.slice(0, Math.max(0, solid)),
          leadingChar && solid < paragraph.length ? (
            <Text key="next" style={[style, { opacity: FAINTEST + (1 - FAINTEST) * leadingOpacity }]}>
              {leadingChar}
            </Text>
          ) : null,
        ];
      }}
    />
  );
}
