/*
 * Measures a text at the largest size and makes it smaller step by step, each layout leading to
 * the next size, until it takes one line or the smallest size is reached.
 */
import { useState } from "react";
import type { StyleProp, TextStyle } from "react-native";
import { View } from "react-native";
import { nextSubtitleFontSize, SUBTITLE_SIZE } from "@/features/tutors/audition/auditionRules";
import { Text } from "@/ui/controls/Text";

const LINE_HEIGHT = 1.35;

/** Becomes smaller until it finds room on one line. */
export function AutoFitSubtitle({ text, style }: { text: string; style: StyleProp<TextStyle> }) {
  const [width, setWidth] = useState(0);
  const [fit, setFit] = useState({ text, width: 0, size: SUBTITLE_SIZE });
  // Another text or width makes the stored size void, and the search begins again at 12.
  const isCurrent = fit.text === text && fit.width === width;
  const size = isCurrent ? fit.size : SUBTITLE_SIZE;
  return (
    <View style={{ width: "100%" }} onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
      <Text
        // Laid out anew for each size: only then its height is told again.
        key={`${text}${size}`}
        onLayout={({ nativeEvent }) => {
          // At size 12 a line is 16.2 high; a height of 32.4 means two lines, and 11.5 is tried
          // next.
          const lines = Math.round(nativeEvent.layout.height / (size * LINE_HEIGHT));
          const next = nextSubtitleFontSize(size, lines);
          if (!isCurrent || next !== size) setFit({ text, width, size: next });
        }}
        style={[style, { fontSize: size, lineHeight: size * LINE_HEIGHT }]}
      >
        {text}
      </Text>
    </View>
  );
}
