import { useEffect, useRef, useState } from "react";
import { Animated, Easing, type ScrollView, StyleSheet, View } from "react-native";
import { useImmersiveIsDark, useVoiceImmersiveColors } from "@/features/talk/call/immersivePalette";
import { splitTone } from "@/features/talk/call/tones/splitImmersivePalette";
import { fadedTop } from "@/platform/fadedTop";
import { Text } from "@/ui/controls/Text";
import { followScroll, layoutTiming, useAnimatedValue } from "@/ui/motion";
import type { RealtimeVoiceVisualState } from "@/voice/session/visualState";
import { ConnectingDots } from "./ConnectingDots";
import { anchorSpace, isSamePlace, type Place } from "./captionPlaces";
import { LyricLineBox } from "./LyricLineBox";
import { buildLines, type LyricTurn } from "./lyricLines";
import { centred, type LyricLook, lyricSpacing } from "./lyricStyles";
import { TeacherScrim } from "./TeacherScrim";

/** Longer, it would dim a row that is whole. */
const CUT_FADE = 12;

interface ImmersiveLyricsProps {
  turns: readonly LyricTurn[];
  sessionState: RealtimeVoiceVisualState;
  thinkingLabel?: string;
  listeningLabel?: string;
  /** the text of every notice */
  cooldownTipLabel?: string;
  getAudioPlayedMs?: () => number;
  getAudioCeilChars?: () => number;
  isLiveAiImmediate?: boolean;
  /** What follows are shares of the height, from the top: where the newest line rests, … */
  anchor?: number | null;
  /** … over how much lines fade out, … */
  fadeTop?: number;
  /** … and how much of it the tutor stands behind. */
  teacherOverlap?: number | null;
  overTeacher?: boolean;
  textAlign?: "center" | "left";
  textScale?: number;
  compact?: boolean;
}

/** What is said in a call, the newest at the bottom. */
export function ImmersiveLyrics({
  turns,
  sessionState,
  thinkingLabel = "thinking...",
  listeningLabel = "listening...",
  cooldownTipLabel = "",
  getAudioPlayedMs,
  getAudioCeilChars,
  isLiveAiImmediate = false,
  anchor,
  fadeTop = 0.11,
  teacherOverlap,
  overTeacher = false,
  textAlign = "center",
  textScale = 1.25,
  compact = true,
}: ImmersiveLyricsProps) {
  const palette = useVoiceImmersiveColors();
  const isDark = useImmersiveIsDark();
  const tone = palette.split ?? splitTone(null, isDark);
  const look: LyricLook = { tone, isDark, textScale, textAlign, overTeacher };
  const space = lyricSpacing(compact);
  const lines = buildLines(turns);
  const newestLine = lines.at(-1);

  const scroll = useRef<ScrollView>(null);
  const scrolled = useAnimatedValue(0);
  const lastOffset = useRef(0);
  const { area, block, places, measureArea, measureBlock, measureLine } = usePlaces(lines);
  const newest = newestLine && places[newestLine.key];
  const newestTop = block.top + (newest?.top ?? 0);
  const spacer = useAnchorSpacer(
    anchorSpace({
      anchor,
      areaHeight: area.height,
      blockHeight: block.height,
      newest,
      paddingBottom: space.bottom,
    }),
  );

  const toEnd = () => scroll.current?.scrollToEnd({ animated: true });
  // Who looks back is left in peace by all else that changes in a call, such as its countdown.
  const said = lines.map(({ text }) => text).join("\n");
  // The board takes room from long captions without changing them.
  useEffect(toEnd, [said, area.height]);

  /** A line is gone once its middle has reached the top; the newest stays, also where there is hardly room for it. */
  function fadeOf({ key }: { key: string }) {
    const place = places[key];
    if (!place || area.height <= 0 || key === newestLine?.key) return undefined;
    const middle = block.top + place.top + place.height / 2;
    const reach = Math.max(1, fadeTop * area.height);
    return scrolled.interpolate({
      inputRange: [middle - reach, middle],
      outputRange: [1, 0],
      extrapolate: "clamp",
    });
  }

  const status =
    sessionState === "thinking"
      ? thinkingLabel
      : sessionState === "waiting" || sessionState === "hearing"
        ? listeningLabel
        : "";
  const statusText = <Text style={{ color: tone.hint, fontSize: 14 * textScale, textAlign }}>{status}</Text>;
  return (
    <View style={styles.area} onLayout={({ nativeEvent: { layout } }) => measureArea(layout)}>
      {teacherOverlap != null && newest && area.height > 0 && (
        <TeacherScrim
          overlap={teacherOverlap}
          areaHeight={area.height}
          newest={{ top: newestTop, height: newest.height }}
          width={area.width}
          scrolled={scrolled}
          lastOffset={lastOffset}
        />
      )}
      <Animated.ScrollView
        ref={scroll}
        {...fadedTop(CUT_FADE)}
        showsVerticalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={followScroll(scrolled, ({ nativeEvent }) => {
          lastOffset.current = nativeEvent.contentOffset.y;
        })}
        onContentSizeChange={toEnd}
        contentContainerStyle={[
          styles.content,
          { paddingTop: space.top, paddingBottom: space.bottom, paddingHorizontal: space.sides },
        ]}
      >
        <View
          style={{ gap: space.between }}
          onLayout={({ nativeEvent: { layout } }) => measureBlock({ top: layout.y, height: layout.height })}
        >
          {lines.map((line, index) => (
            <LyricLineBox
              key={line.key}
              line={line}
              depth={lines.length - 1 - index}
              look={look}
              voice={{ getAudioPlayedMs, getAudioCeilChars, isLiveAiImmediate }}
              tip={cooldownTipLabel}
              fade={fadeOf(line)}
              onPlace={measureLine}
            />
          ))}
          {status && (newestLine || sessionState === "thinking") ? (
            <View style={newestLine && styles.closer}>{statusText}</View>
          ) : null}
        </View>
        <Animated.View style={{ height: spacer }} />
      </Animated.ScrollView>
      {!newestLine && sessionState !== "thinking" && (
        <View style={[centred.layer, { paddingHorizontal: space.sides }]}>
          {sessionState === "connecting" ? <ConnectingDots /> : status ? statusText : null}
        </View>
      )}
    </View>
  );
}

/** Where everything lies, as far as it has been laid out. */
function usePlaces(lines: { key: string }[]) {
  const [area, setArea] = useState({ width: 0, height: 0 });
  const [block, setBlock] = useState<Place>({ top: 0, height: 0 });
  const [places, setPlaces] = useState<Record<string, Place>>({});
  const keys = useRef<Set<string>>(new Set());
  useEffect(() => {
    keys.current = new Set(lines.map(({ key }) => key));
  });
  return {
    area,
    block,
    places,
    measureArea(layout: { width: number; height: number }) {
      const [width, height] = [Math.round(layout.width), Math.round(layout.height)];
      setArea((known) => (known.width === width && known.height === height ? known : { width, height }));
    },
    measureBlock: (place: Place) => setBlock((known) => (isSamePlace(known, place) ? known : place)),
    measureLine: (key: string, place: Place) =>
      setPlaces((known) => {
        if (isSamePlace(known[key], place)) return known;
        const standing = Object.entries(known).filter(([name]) => keys.current.has(name));
        return { ...Object.fromEntries(standing), [key]: place };
      }),
  };
}

const GLIDE = Easing.bezier(0.22, 0.8, 0.24, 1);

/** The room under the lines, on its way to what it should be. */
function useAnchorSpacer(target: number) {
  const height = useAnimatedValue(0);
  const known = useRef(0);
  useEffect(() => {
    if (Math.abs(target - known.current) < 1) return;
    known.current = target;
    layoutTiming(height, { toValue: target, duration: 450, easing: GLIDE }).start();
  }, [height, target]);
  return height;
}

const styles = StyleSheet.create({
  area: { flex: 1 },
  content: { flexGrow: 1, justifyContent: "flex-end" },
  closer: { marginTop: -12 },
});
