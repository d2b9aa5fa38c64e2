import { useEffect, useEffectEvent, useRef, useState } from "react";
import { Animated, Easing, type StyleProp, StyleSheet, type TextStyle } from "react-native";
import { useWindowSize } from "@/platform/windowSize";
import { Text } from "@/ui/controls/Text";
import { timing, useAnimatedValue } from "@/ui/motion";

const STRIKE_MS = 450;
/** where a line of text is struck, from its top */
const HEIGHT = 0.55;

interface StrikeThroughTextProps {
  children: string;
  /** with the height of its lines */
  style: StyleProp<TextStyle>;
  /** Without it, the style alone says how a mastered point looks. */
  enabled: boolean;
  done: boolean;
  /** 0 strikes nothing. */
  strikeToken: number;
  delayMs?: number;
  color: string;
}

interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** A text that is struck through line by line. Its parent has to be the view that the lines may be drawn in. */
export function StrikeThroughText({
  children,
  style,
  enabled,
  done,
  strikeToken,
  delayMs = 0,
  color,
}: StrikeThroughTextProps) {
  const [box, setBox] = useState<Box>();
  const { fontScale } = useWindowSize();
  const { progress, isStriking } = useStrike(enabled, strikeToken, delayMs);
  if (!enabled) return <Text style={style}>{children}</Text>;

  const ownHeight = StyleSheet.flatten(style)?.lineHeight;
  const lineHeight = ownHeight ? ownHeight * fontScale : (box?.height ?? 1);
  const count = box && box.width > 0 && (done || isStriking) ? Math.round(box.height / lineHeight) : 0;
  const lines = Array.from({ length: count }, (_, index) => index);
  return (
    <>
      <Text
        style={[style, styles.plain]}
        onLayout={({ nativeEvent: { layout } }) =>
          setBox((known) => (known && isSameBox(known, layout) ? known : layout))
        }
      >
        {children}
      </Text>
      {box &&
        lines.map((index) => (
          <Animated.View
            key={index}
            style={[
              styles.line,
              {
                left: box.x,
                width: box.width,
                top: Math.round(box.y + (index + HEIGHT) * lineHeight),
                backgroundColor: color,
              },
              isStriking && {
                transform: [
                  {
                    scaleX: progress.interpolate({
                      inputRange: [index / count, (index + 1) / count],
                      outputRange: [0, 1],
                      extrapolate: "clamp",
                    }),
                  },
                ],
              },
            ]}
          />
        ))}
    </>
  );
}

const isSameBox = (one: Box, other: Box) =>
  one.x === other.x && one.y === other.y && one.width === other.width && one.height === other.height;

function useStrike(enabled: boolean, token: number, delayMs: number) {
  const progress = useAnimatedValue(1);
  const [isStriking, setIsStriking] = useState(false);
  const last = useRef(0);
  const begin = useEffectEvent(() => {
    if (last.current === token) return undefined;
    last.current = token;
    if (!enabled || token === 0) return undefined;
    progress.setValue(0);
    setIsStriking(true);
    const strike = timing(progress, { toValue: 1, duration: STRIKE_MS, easing: Easing.out(Easing.quad) });
    return Animated.sequence([Animated.delay(delayMs), strike]);
  });
  useEffect(() => {
    const motion = begin();
    motion?.start(() => setIsStriking(false));
    return () => motion?.stop();
  }, [token, delayMs]);
  return { progress, isStriking };
}

const styles = StyleSheet.create({
  plain: { textDecorationLine: "none" },
  line: { position: "absolute", height: 1, transformOrigin: "left", pointerEvents: "none" },
});
