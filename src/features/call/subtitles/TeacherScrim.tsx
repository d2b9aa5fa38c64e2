/*
 * Draws a tinted band behind the newest caption line and fades it in while that line is over the
 * tutor. Offsets reach `look` in two ways, from the scroll listener and from `lastOffset` after a
 * change of layout. `look` sets only a boolean, so a fade starts when the answer changes, while
 * the band's place follows `scrolled` without a render.
 */
import { type RefObject, useEffect, useEffectEvent, useState } from "react";
import { Animated, Image, StyleSheet, View } from "react-native";
import { useVoiceImmersiveColors } from "@/features/call/immersivePalette";
import { timing, useAnimatedValue } from "@/ui/motion";
import { SPLIT_CAPTION_SCRIM, splitCaptionScrim } from "./captionMetrics";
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
  // An effect event sees the latest props, so the listener below need not be removed and added
  // again whenever the newest line moves.
  const look = useEffectEvent((offset: number) =>
    setIsOn(isOverTeacher(newest.top, offset, overlap, areaHeight)),
  );
  // A new line or height can change the answer without any scrolling, and then the listener stays
  // silent.
  useEffect(() => look(lastOffset.current), [newest.top, overlap, areaHeight, lastOffset]);
  useEffect(() => {
    const id = scrolled.addListener(({ value }) => look(value));
    return () => scrolled.removeListener(id);
  }, [scrolled]);

  const opacity = useAnimatedValue(0);
  useEffect(() => {
    const motion = timing(opacity, { toValue: isOn ? 1 : 0, duration: 300 });
    motion.start();
    // Stops a fade that is under way when the answer flips, so two never drive the same opacity.
    return () => motion.stop();
  }, [isOn, opacity]);

  const { height } = splitCaptionScrim(newest.height);
  // Nothing is drawn without a width. This return has to stay below the hooks, which must run on
  // every render.
  if (width <= 0) return null;
  const translateY = scrolled.interpolate(scrimShift(newest.top));
  return (
    <Animated.View style={[styles.band, { height, opacity, transform: [{ translateY }] }]}>
      <CaptionScrimImage />
    </Animated.View>
  );
}

function CaptionScrimImage() {
  const { background: tintColor } = useVoiceImmersiveColors();
  const strip = { tintColor, resizeMode: "stretch" } as const;
  return (
    <View aria-hidden style={StyleSheet.absoluteFill}>
      <Image {...strip} source={require("@/assets/voice/caption-scrim-top.png")} style={styles.top} />
      <Image {...strip} source={require("@/assets/voice/caption-scrim-middle.png")} style={styles.middle} />
      <Image {...strip} source={require("@/assets/voice/caption-scrim-bottom.png")} style={styles.bottom} />
    </View>
  );
}

const styles = StyleSheet.create({
  band: { position: "absolute", top: 0, left: 0, right: 0, pointerEvents: "none" },
  top: { width: "100%", height: SPLIT_CAPTION_SCRIM.ramp },
  middle: { width: "100%", flex: 1 },
  bottom: { width: "100%", height: SPLIT_CAPTION_SCRIM.edge },
});
