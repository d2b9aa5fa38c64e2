import { type ReactNode, useEffect, useState } from "react";
import { Animated, ScrollView, StyleSheet, View } from "react-native";
import { elevation } from "@/platform/elevation";
import { useWindowSize } from "@/platform/windowSize";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { OrvoBehindCard, OrvoFins, orvoHeight } from "@/ui/drawings/OrvoHolding";
import { HeroFade } from "@/ui/HeroFade";
import { easeOut, timing, useAnimatedValue } from "@/ui/motion";
import { Moving } from "@/ui/moving/Moving";

interface CardStackProps {
  /** The front stands in the middle, held by the mascot; the back takes all the room. */
  isFront: boolean;
  /** cards that follow, as far as they can be seen */
  following: number;
  large: boolean;
  children: ReactNode;
}

const SETTLE_MS = 160;
const EDGE_STEP = 8;
/** What the header, the progress and the buttons need. */
const AROUND_CARD = 290;

/** A card on top of the next ones. Whatever is too long for the screen scrolls within it. */
export function CardStack({ isFront, following, large, children }: CardStackProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { hasMore, ...scroll } = useMoreBelow();
  const { height } = useWindowSize();
  // On a phone that is turned the card has less room: it scrolls, and nobody holds it.
  const room = Math.max(0, height - AROUND_CARD);
  const minHeight = Math.min(large ? 320 : 284, room);
  const isHeld = isFront && room > 150;
  const orvo = large ? 176 : 156;
  const corner = { borderRadius: large ? 32 : 24 };
  return (
    <View style={[styles.stack, isFront && styles.centred]}>
      {isHeld ? (
        <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.orvo}>
          <Rising from={orvoHeight(orvo)}>
            <OrvoBehindCard width={orvo} />
          </Rising>
        </View>
      ) : null}
      <Moving duration={SETTLE_MS} style={[styles.place, isFront && { minHeight }]}>
        {isFront
          ? [2, 1]
              .filter((step) => step <= following)
              .map((step) => (
                <View
                  key={step}
                  style={[
                    styles.edge,
                    corner,
                    {
                      bottom: -step * EDGE_STEP,
                      left: step * 12,
                      right: step * 12,
                      opacity: 1 - step * 0.25,
                    },
                  ]}
                />
              ))
          : null}
        <View style={[styles.card, corner]}>
          <ScrollView
            {...scroll}
            showsVerticalScrollIndicator={false}
            style={styles.scroll}
            contentContainerStyle={[
              styles.content,
              large && styles.largeContent,
              isFront && styles.frontContent,
            ]}
          >
            {children}
          </ScrollView>
          {hasMore ? <HeroFade from={`${colors.surface}00`} to={colors.surface} height={44} /> : null}
        </View>
        {isHeld ? (
          <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.fins}>
            <OrvoFins width={orvo} />
          </View>
        ) : null}
      </Moving>
    </View>
  );
}

/** He comes up with each new card. */
function Rising({ from, children }: { from: number; children: ReactNode }) {
  const offset = useAnimatedValue(from);
  useEffect(() => {
    const rise = timing(offset, { toValue: 0, duration: 260, easing: easeOut });
    rise.start();
    return () => rise.stop();
  }, [offset]);
  return <Animated.View style={{ transform: [{ translateY: offset }] }}>{children}</Animated.View>;
}

/** Whether something lies below what a scroll view shows. */
function useMoreBelow() {
  const [room, setRoom] = useState(0);
  const [height, setHeight] = useState(0);
  const [offset, setOffset] = useState(0);
  return {
    hasMore: room > 0 && height - room - offset > 8,
    scrollEventThrottle: 32,
    onLayout: (event: { nativeEvent: { layout: { height: number } } }) =>
      setRoom(event.nativeEvent.layout.height),
    onContentSizeChange: (_: number, contentHeight: number) => setHeight(contentHeight),
    onScroll: (event: { nativeEvent: { contentOffset: { y: number } } }) =>
      setOffset(event.nativeEvent.contentOffset.y),
  };
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    stack: { flex: 1, paddingBottom: 4 },
    centred: { justifyContent: "center", paddingBottom: 2 * EDGE_STEP },
    // The first to give way: with little room only the top of his head shows.
    orvo: { flexShrink: 1000, minHeight: 0, alignItems: "center", overflow: "hidden" },
    place: { flexShrink: 1 },
    fins: { position: "absolute", top: 0, left: 0, right: 0, alignItems: "center", pointerEvents: "none" },
    edge: {
      position: "absolute",
      height: 60,
      backgroundColor: colors.surface,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: colors.border,
    },
    card: {
      flexShrink: 1,
      flexGrow: 1,
      overflow: "hidden",
      backgroundColor: colors.surface,
      ...elevation(2),
    },
    scroll: { flexGrow: 1, flexShrink: 1 },
    content: { paddingVertical: 22, paddingHorizontal: 20 },
    largeContent: { paddingVertical: 30, paddingHorizontal: 36 },
    frontContent: { flexGrow: 1, paddingTop: 40 },
  });
