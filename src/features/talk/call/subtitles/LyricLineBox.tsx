import { type ReactNode, useEffect } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { useImmersiveStyles, type VoiceImmersiveColors } from "@/features/talk/call/immersivePalette";
import { StreamingTextInner } from "@/features/talk/chatText/StreamingTextInner";
import { inLearningLanguage } from "@/features/words/learningLanguage";
import { radius } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { easeOut, timing, useAnimatedValue } from "@/ui/motion";
import { getImmersiveAiTextRenderMode } from "./aiTextRenderMode";
import type { Place } from "./captionPlaces";
import { computeVisuals, type LyricLine } from "./lyricLines";
import { type LyricLook, lyricText } from "./lyricStyles";

export interface TutorVoice {
  getAudioPlayedMs?: () => number;
  getAudioCeilChars?: () => number;
  isLiveAiImmediate: boolean;
}

interface LyricLineBoxProps {
  line: LyricLine;
  /** how many newer ones there are */
  depth: number;
  look: LyricLook;
  voice: TutorVoice;
  tip: string;
  /** Goes as the line leaves at the top. */
  fade: Animated.AnimatedInterpolation<number> | undefined;
  onPlace: (key: string, place: Place) => void;
}

export function LyricLineBox({ line, depth, look, voice, tip, fade, onPlace }: LyricLineBoxProps) {
  const target = computeVisuals(depth).opacity;
  const opacity = useAnimatedValue(target);
  useEffect(() => {
    const motion = timing(opacity, { toValue: target, duration: 220, easing: easeOut });
    motion.start();
    return () => motion.stop();
  }, [opacity, target]);

  return (
    <Animated.View
      onLayout={({ nativeEvent: { layout } }) => onPlace(line.key, { top: layout.y, height: layout.height })}
      style={{
        alignSelf: look.textAlign === "left" ? "stretch" : "center",
        opacity: fade ? Animated.multiply(opacity, fade) : opacity,
      }}
    >
      {lineContent(line, depth, look, voice, tip)}
    </Animated.View>
  );
}

function lineContent(line: LyricLine, depth: number, look: LyricLook, voice: TutorVoice, tip: string) {
  const { role, text, isLive } = line;
  if (role === "system") return <SystemTip>{tip || text}</SystemTip>;
  const style = lyricText(role, depth, look);
  if (role === "ai") {
    const { immediate } = getImmersiveAiTextRenderMode({ isLiveTurn: isLive, isPrevious: depth > 0 });
    const isWhole = immediate || (isLive && voice.isLiveAiImmediate);
    const { getAudioPlayedMs, getAudioCeilChars } = voice;
    const readers = isWhole ? {} : { getAudioPlayedMs, getAudioCeilChars };
    return <StreamingTextInner text={text} style={style} immediate={isWhole} {...readers} />;
  }
  const words = (
    <Text {...inLearningLanguage(text)} style={style}>
      {text}
    </Text>
  );
  return isLive && depth === 0 ? <LiveUserLine>{words}</LiveUserLine> : words;
}

/** Rises into its place; after that its text just grows. */
function LiveUserLine({ children }: { children: ReactNode }) {
  const shown = useAnimatedValue(0);
  useEffect(() => {
    const motion = timing(shown, { toValue: 1, duration: 320, easing: easeOut });
    motion.start();
    return () => motion.stop();
  }, [shown]);
  const translateY = shown.interpolate({ inputRange: [0, 1], outputRange: [8, 0] });
  return <Animated.View style={{ opacity: shown, transform: [{ translateY }] }}>{children}</Animated.View>;
}

function SystemTip({ children }: { children: string }) {
  const sheet = useImmersiveStyles(createStyles);
  return (
    <View style={sheet.chip}>
      <Text style={sheet.text}>{children}</Text>
    </View>
  );
}

const createStyles = (palette: VoiceImmersiveColors) =>
  StyleSheet.create({
    chip: {
      alignSelf: "center",
      paddingHorizontal: 16,
      paddingVertical: 8,
      borderRadius: radius.full,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: palette.chipBorder,
      backgroundColor: palette.chipBg,
    },
    text: { fontSize: 12, fontWeight: "600", textAlign: "center", color: palette.textSecondary },
  });
