import { type RefObject, useEffect, useEffectEvent, useId, useState } from "react";
import { Animated, StyleSheet, View } from "react-native";
import Svg, { LinearGradient, Rect, Stop } from "react-native-svg";
import { useVoiceImmersiveColors } from "@/features/talk/call/immersivePalette";
import { timing, useAnimatedValue } from "@/ui/motion";
import { splitCaptionScrim } from "./captionMetrics";
import { isOverTeacher, type Place, scrimShift } from "./captionPlaces";

interface TeacherScrimProps {
  /** the share of the captions' height that the tutor stands behind */
  overlap: number;
  areaHeight: number;
  /** of the newest line, while nothing is scrolled */
  newest: Place;
  width: number;
  scrolled: Animated.Value;
  /** how far that was at last */
  lastOffset: RefObject<number>;
}

/** Keeps the newest line readable over the tutor's clothes. */
export function TeacherScrim({
  overlap,
  areaHeight,
  newest,
  width,
  scrolled,
  lastOffset,
}: TeacherScrimProps) {
  const [isOn, setIsOn] = useState(false);
  const look = useEffectEvent((offset: number) =>
    setIsOn(isOverTeacher(newest.top, offset, overlap, areaHeight)),
  );
  useEffect(() => look(lastOffset.current), [newest.top, overlap, areaHeight, lastOffset]);
  useEffect(() => {
    const id = scrolled.addListener(({ value }) => look(value));
    return () => scrolled.removeListener(id);
  }, [scrolled]);

  const opacity = useAnimatedValue(0);
  useEffect(() => {
    const motion = timing(opacity, { toValue: isOn ? 1 : 0, duration: 300 });
    motion.start();
    return () => motion.stop();
  }, [isOn, opacity]);

  const scrim = splitCaptionScrim(newest.height);
  if (width <= 0) return null;
  const translateY = scrolled.interpolate(scrimShift(newest.top));
  return (
    <Animated.View style={[styles.band, { height: scrim.height, opacity, transform: [{ translateY }] }]}>
      <CaptionScrimImage scrim={scrim} />
    </Animated.View>
  );
}

function CaptionScrimImage({ scrim: { height, stops } }: { scrim: ReturnType<typeof splitCaptionScrim> }) {
  const { background } = useVoiceImmersiveColors();
  const id = useId();
  return (
    <View aria-hidden style={StyleSheet.absoluteFill}>
      <Svg width="100%" height={height}>
        <LinearGradient id={id} x1="0" y1="0" x2="0" y2="1">
          {stops.map(({ offset, alpha }) => (
            <Stop key={offset} offset={offset} stopColor={background} stopOpacity={alpha} />
          ))}
        </LinearGradient>
        <Rect width="100%" height={height} fill={`url(#${id})`} />
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({
  band: { position: "absolute", top: 0, left: 0, right: 0, pointerEvents: "none" },
});
