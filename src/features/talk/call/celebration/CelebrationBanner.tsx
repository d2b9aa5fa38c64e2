import { useEffect } from "react";
import { Animated, Easing, StyleSheet, View } from "react-native";
import { LiveView } from "@/platform/liveRegion";
import { Text } from "@/ui/controls/Text";
import { timing, useAnimatedValue } from "@/ui/motion";
import { useLatest } from "@/ui/useLatest";

export interface CelebrationBannerSpec {
  /** rises with each banner */
  id: number;
  gold: boolean;
  icon: string;
  title: string;
  sub: string;
  durationMs: number;
}

interface CelebrationBannerProps {
  spec: CelebrationBannerSpec;
  top: number;
  reduceMotion: boolean;
  /** Not called for a banner that another one has replaced. */
  onDone: () => void;
}

/** Good news at the top of a call: it slides in, stays for a moment, and is gone. */
export function CelebrationBanner({ spec, top, reduceMotion, onDone }: CelebrationBannerProps) {
  const { id, gold, icon, title, sub, durationMs } = spec;
  const progress = useAnimatedValue(0);
  const latest = useLatest(onDone);
  useEffect(() => {
    progress.setValue(0);
    const run = timing(progress, { toValue: 1, duration: durationMs, easing: Easing.linear });
    run.start(({ finished }) => {
      if (finished) latest.current();
    });
    return () => run.stop();
  }, [id, durationMs, progress, latest]);

  const edge = reduceMotion ? 0.05 : 0.12;
  const follow = (hidden: number, shown: number) =>
    progress.interpolate({
      inputRange: [0, edge, 0.88, 1],
      outputRange: [hidden, shown, shown, hidden],
    });
  const ink = { color: gold ? "#3B2A06" : "#FFFFFF" };
  return (
    <Animated.View
      style={[
        styles.banner,
        { top, backgroundColor: gold ? "#F2C46A" : "#00B86C", opacity: follow(0, 1) },
        !reduceMotion && { transform: [{ translateY: follow(-90, 0) }] },
      ]}
    >
      <View style={[styles.icon, { backgroundColor: `rgba(255,255,255,${gold ? 0.35 : 0.24})` }]}>
        <Text style={styles.emoji}>{icon}</Text>
      </View>
      <LiveView style={styles.texts}>
        <Text numberOfLines={1} style={[styles.title, ink]}>
          {title}
        </Text>
        {sub ? (
          <Text numberOfLines={1} style={[styles.sub, ink]}>
            {sub}
          </Text>
        ) : null}
      </LiveView>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  banner: {
    position: "absolute",
    left: 12,
    right: 12,
    zIndex: 3000,
    flexDirection: "row",
    alignItems: "center",
    gap: 11,
    paddingHorizontal: 13,
    paddingVertical: 11,
    borderRadius: 16,
    boxShadow: "0 8px 16px rgba(0,0,0,0.3)",
    pointerEvents: "none",
  },
  icon: { width: 34, height: 34, borderRadius: 17, alignItems: "center", justifyContent: "center" },
  emoji: { fontSize: 17 },
  texts: { flex: 1 },
  title: { fontSize: 14, fontWeight: "700" },
  sub: { marginTop: 1, fontSize: 11.5, opacity: 0.92 },
});
