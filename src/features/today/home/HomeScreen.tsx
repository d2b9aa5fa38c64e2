/*
 * Builds the Home page and decides when its parts appear. The hero card is drawn in the first
 * render, while the duo row, the plan and the streak week start as still placeholders and are
 * swapped for real cards in a deferred render. The chosen persona key and the joined tutor list
 * are worked out once here and handed down, so the cards agree on the tutor. Scroll events feed
 * both the refresh logic and the sticky bar, whose progress drives the greeting laid over the
 * page. Two hooks at the end report to the celebration store whether Home is uncovered and forward
 * links for the curated articles.
 */
import { type RouteProp, useFocusEffect, useNavigation, useRoute } from "@react-navigation/native";
import type { NativeStackNavigationProp } from "@react-navigation/native-stack";
import { useCallback, useDeferredValue, useEffect, useState } from "react";
import { View } from "react-native";
import { useCelebrationStore } from "@/features/progress/celebrations/celebrationStore";
import { refreshProgress } from "@/features/progress/refreshProgress";
import { CheckinCalendarModal } from "@/features/today/streak/CheckinCalendarModal";
import { StreakChip } from "@/features/today/streak/StreakChip";
import { StreakWeekCard } from "@/features/today/streak/StreakWeekCard";
import { useCurrentToday } from "@/features/today/streak/useCurrentToday";
import { useStreakDays } from "@/features/today/streak/useStreakDays";
import { StreakWeekSkeleton, TodayTaskCardSkeleton } from "@/features/today/TodayPlaceholders";
import { TodayPlan } from "@/features/today/TodayPlan";
import { useCustomPersonas, useSelectedPersonaKey, useVoicePersonas } from "@/features/tutors/queries";
import { PullToRefresh } from "@/platform/touch/PullToRefresh";
import type { HomeTabRoutes } from "@/routes";
import { useTheme } from "@/theme/ThemeProvider";
import { FadeInView } from "@/ui/moving/FadeInView";
import { PageContainer } from "@/ui/PageContainer";
import { Screen } from "@/ui/Screen";
import { useRefetchOnFocus } from "@/ui/useRefetchOnFocus";
import { useStickyBar } from "@/ui/useStickyBar";
import { TodayDuoRow } from "./DuoCard";
import { DuoCardSkeleton } from "./DuoCardSkeleton";
import { HomeVoiceCard } from "./HomeVoiceCard";
import { RecentActivityCard } from "./RecentActivityCard";
import { TodayStickyGreeting } from "./TodayStickyGreeting";
import { useDailyPick } from "./useDailyPick";
import { useGreeting } from "./useGreeting";
import { useHomeRefresh } from "./useHomeRefresh";

/** The learner's day: the tutor, something to talk about and to read, the plan, the streak. */
export function HomeScreen() {
  const navigation = useNavigation();
  const { colors } = useTheme();
  const { greeting, name } = useGreeting();
  const [isCalendarOpen, setIsCalendarOpen] = useState(false);
  const stickyBar = useStickyBar();
  const refresh = useHomeRefresh();

  const current = useCurrentToday();
  const streakDays = useStreakDays();
  const { personaKey } = useSelectedPersonaKey();
  const custom = useCustomPersonas();
  const house = useVoicePersonas();
  // Custom personas stand before the house ones, so find picks the custom one if a key occurs in
  // both lists. A list without data counts as empty, which leaves personaName as an empty string
  // until the matching persona is there.
  const tutors = [...(custom.data ?? []), ...(house.data ?? [])];
  const personaName = tutors.find(({ key }) => key === personaKey)?.displayName ?? "";
  const dailyPick = useDailyPick(personaName);
  // Either half is enough for the row. With no persona key and no daily pick the row is left out,
  // and the plan below takes a top margin of 12 instead of 24, since it then follows the hero
  // directly.
  const hasDuoRow = personaKey !== "" || dailyPick !== null;
  // The tutor fills the top and comes first. What lies below holds up no tap: its place is there, its cards come next.
  const isBelowWanted = useDeferredValue(true, false);

  useRefetchOnFocus(current.query.refetch);
  // An open calendar counts as covering Home, although the route itself keeps its focus.
  useHomeFocus(!isCalendarOpen);
  useWayToCurated();

  const openCalendar = () => setIsCalendarOpen(true);
  // One element is handed to both the sticky greeting and the hero card. React mounts it
  // separately in each place, and both chips open the same calendar.
  const streakChip = <StreakChip variant="hero" onPress={openCalendar} />;

  return (
    <Screen
      bleed={["top", "bottom"]}
      scroll={{
        ref: refresh.scrollView,
        // The scroll view takes a single onScroll, so each event is passed to both listeners here.
        // Dropping either call would leave the refresh logic or the sticky bar without scroll
        // positions.
        onScroll: (event) => {
          refresh.handleScroll(event);
          stickyBar.handleScroll(event);
        },
        scrollEventThrottle: 16,
        showsVerticalScrollIndicator: false,
        keyboardDismissMode: "on-drag",
        refreshControl: (
          <PullToRefresh
            refreshing={refresh.isRefreshing}
            onRefresh={refresh.start}
            color={colors.homeHeroText}
          />
        ),
      }}
      overlay={
        <>
          <TodayStickyGreeting
            greeting={greeting}
            userName={name}
            streakChip={streakChip}
            progress={stickyBar.progress}
            interactive={stickyBar.isShown}
            onLayout={stickyBar.handleBarLayout}
          />
          <CheckinCalendarModal
            visible={isCalendarOpen}
            onClose={() => setIsCalendarOpen(false)}
            onCheckinSuccess={refreshProgress}
          />
        </>
      }
    >
      {/* Whoever pulls the page down sees more of the hero, not the page's own colour. */}
      <View style={{ ...ABOVE, backgroundColor: colors.homeHeroBg }} />
      <FadeInView>
        <HomeVoiceCard
          navigation={navigation}
          streakChip={streakChip}
          onHeroHeightChange={stickyBar.handleHeroHeight}
        />
      </FadeInView>
      {hasDuoRow ? (
        <Section delay={110} marginTop={12}>
          {isBelowWanted ? (
            <TodayDuoRow
              left={
                <RecentActivityCard
                  compact
                  personaKey={personaKey}
                  personaName={personaName}
                  navigation={navigation}
                />
              }
              right={dailyPick}
            />
          ) : (
            <TodayDuoRow
              left={<DuoCardSkeleton color="cardRecentBg" isStill />}
              right={dailyPick && <DuoCardSkeleton color="cardRecommendBg" isStill />}
            />
          )}
        </Section>
      ) : null}
      <Section delay={60} marginTop={hasDuoRow ? 24 : 12}>
        {isBelowWanted ? (
          <TodayPlan current={current} personaKey={personaKey} tutors={tutors} navigation={navigation} />
        ) : (
          <TodayTaskCardSkeleton isStill />
        )}
      </Section>
      <Section delay={150} marginTop={24}>
        {isBelowWanted ? (
          <StreakWeekCard
            streakDays={streakDays}
            checkedToday={current.today?.checkedToday ?? false}
            onPress={openCalendar}
          />
        ) : (
          <StreakWeekSkeleton />
        )}
      </Section>
      <View style={{ height: 100 }} />
    </Screen>
  );
}

/**
 * The block reaches from -600 to 0, so it ends exactly where the content begins and comes into
 * sight when the page is pulled down. Change top and height together, or a gap or an overlap
 * appears at the hero's upper edge. It takes no touches.
 */
const ABOVE = {
  position: "absolute",
  top: -600,
  right: 0,
  left: 0,
  height: 600,
  pointerEvents: "none",
} as const;

/**
 * The fade wraps the children from outside, so swapping a placeholder for its card keeps this
 * Section mounted and does not start it anew. Delays need not follow the order on the page: the
 * plan has 60 and the duo row above it 110.
 */
function Section({
  delay,
  marginTop,
  children,
}: {
  delay: number;
  marginTop: number;
  children: React.ReactNode;
}) {
  return (
    <FadeInView delay={delay} style={{ marginTop }}>
      <PageContainer inset>{children}</PageContainer>
    </FadeInView>
  );
}

/** Completions are shown while the learner looks at Home itself. */
function useHomeFocus(isUncovered: boolean) {
  // useFocusEffect runs its callback again whenever the function's identity changes. useCallback
  // therefore ties it to isUncovered; without that, the store would be written after every render
  // of a focused Home.
  useFocusEffect(
    useCallback(() => {
      // Reading through getState takes the setter without subscribing, so changes in the
      // celebration store do not render Home again.
      const { setHomeFocused } = useCelebrationStore.getState();
      setHomeFocused(isUncovered);
      // The cleanup runs on blur, on unmount and before the effect runs again. Opening the
      // calendar thus writes false twice, and closing it ends with true.
      return () => setHomeFocused(false);
    }, [isUncovered]),
  );
}

/** The curated articles once were on this screen, and links still lead here. */
function useWayToCurated() {
  const { params } = useRoute<RouteProp<HomeTabRoutes, "Home">>();
  const { setParams } = useNavigation<NativeStackNavigationProp<HomeTabRoutes, "Home">>();
  // Both useNavigation calls give this screen's navigation object. They differ in type alone: the
  // first knows Home's own params, the second the routes of the whole app.
  const { navigate } = useNavigation();
  useEffect(() => {
    if (params?.scrollTo !== "curated") return;
    // The param is cleared before leaving, so that coming back to Home does not find it still set
    // and forward again. Clearing changes params, which runs this effect once more, and that run
    // stops at the check above.
    setParams({ scrollTo: undefined });
    navigate("Main", { screen: "ArticlesTab", params: { screen: "Articles", params: { tab: "recommend" } } });
  }, [params, setParams, navigate]);
}
