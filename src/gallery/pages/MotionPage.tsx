/*
 * Plays the small movements of the interface on demand: cards that fade in one after another, hint
 * bubbles that come and go, and the greeting that stays when the hero is gone. The cards and hints
 * each have a piece of state that a button changes. The greeting takes its text from a hook and
 * its progress from a fixed animated value.
 */
import { useState } from "react";
import { Animated, View } from "react-native";
import { TodayStickyGreeting } from "@/features/today/home/TodayStickyGreeting";
import { useGreeting } from "@/features/today/home/useGreeting";
import { ExamplePage, Examples } from "@/gallery/Examples";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { HintBubble } from "@/ui/controls/HintBubble";
import { PressableScale } from "@/ui/controls/PressableScale";
import { Text } from "@/ui/controls/Text";
import { FadeInView } from "@/ui/moving/FadeInView";

/**
 * Created outside the component so that each render passes the same instance. Nothing here
 * animates it, so the greeting stays at progress 1.
 */
const shown = new Animated.Value(1);

export function MotionPage() {
  const { colors } = useTheme();
  // Used as the key of the group of cards. A new number makes React unmount the old group and
  // mount a fresh one, which starts the fades again; without the key, the button would only
  // re-render cards already shown. The cards start 0, 60 and 120 ms after mounting.
  const [round, setRound] = useState(0);
  const { greeting } = useGreeting();
  // One flag drives both bubbles. They are placed absolutely, so showing or hiding them doesn't
  // move the button between them.
  const [hasHint, setHasHint] = useState(true);
  const card = { padding: spacing.md, borderRadius: radius.lg, backgroundColor: colors.accentSubtle };
  return (
    <ExamplePage>
      <Examples title="Cards that fade in and give way">
        <View key={round} style={{ gap: spacing.sm }}>
          {["Talk with a tutor", "Read today's story", "Review 12 words"].map((title, index) => (
            <FadeInView key={title} delay={index * 60}>
              <PressableScale accessibilityRole="button" containerStyle={card}>
                <Text weight="semibold" color="accentDark">
                  {title}
                </Text>
              </PressableScale>
            </FadeInView>
          ))}
        </View>
        <AppButton title="Once more" variant="secondary" onPress={() => setRound(round + 1)} />
      </Examples>
      <Examples title="Hints">
        <View style={{ minHeight: 140, justifyContent: "center" }}>
          <HintBubble
            text="Finish all tasks for a perfect day"
            visible={hasHint}
            tailPlacement="bottom"
            containerStyle={{ position: "absolute", top: 0, right: 0 }}
            tailStyle={{ marginRight: 40 }}
          />
          <AppButton title="Show or hide the hint" variant="secondary" onPress={() => setHasHint(!hasHint)} />
          <HintBubble
            text="三颗星就是完美的一天"
            visible={hasHint}
            tailPlacement="top"
            containerStyle={{ position: "absolute", bottom: 0, right: 0 }}
            tailStyle={{ marginRight: 40 }}
          />
        </View>
      </Examples>
      <Examples title="What stays of the hero">
        <View style={{ height: 100 }}>
          <TodayStickyGreeting greeting={greeting} userName="Mei" progress={shown} interactive />
        </View>
      </Examples>
    </ExamplePage>
  );
}
