/*
 * Draws the cards of the Home screen from fixed sample data, so they can be tried without a day's
 * real progress. The constants at module level feed the cards, and small components add the state
 * that Home's own hooks would hold. The plan marks tasks as done in local state, while the streak
 * chips sit under a query client of their own, filled in advance. Recent activity passes one chat
 * object to both its card and its sheet.
 */
import { QueryClient, QueryClientProvider } from "@tanstack/react-query";
import { useEffect, useRef, useState } from "react";
import { View } from "react-native";
import { queryKeys } from "@/data/queryKeys";
import { useCelebrationStore } from "@/features/progress/celebrations/celebrationStore";
import type { GamificationToday, TodayTask } from "@/features/progress/todayApi";
import { GuideEntryStrip } from "@/features/today/GuideEntryStrip";
import { HomePullEgg, type HomePullEggHandle } from "@/features/today/home/HomePullEgg";
import { RecentActivityFullCard } from "@/features/today/home/RecentActivityFullCard";
import { RecentChatSheet } from "@/features/today/home/RecentChatSheet";
import { TodayPickCard } from "@/features/today/home/TodayPickCard";
import type { RecentChat } from "@/features/today/home/useRecentChat";
import { StreakChip } from "@/features/today/streak/StreakChip";
import { TodayTaskCard } from "@/features/today/TodayTaskCard";
import { ExamplePage, Examples } from "@/gallery/Examples";
import { useTheme } from "@/theme/ThemeProvider";
import { AppButton } from "@/ui/controls/AppButton";
import type { RecentActivity, RecentActivityItem } from "@/voice/recentActivity";

const nothing = () => {};

const ARTICLE = {
  title: "The Trees That Went to the Moon",
  originalTitle: "去过月球的树",
  difficultyCode: "b1",
  wordCount: 450,
  learningWordHits: 4,
  coverEmoji: "🌲",
  coverPalette: "mint",
  reason: "Four of your words are in it, and one very old tree.",
  personaInitial: "J",
};

/**
 * The overrides are spread last and win over the defaults: the lexicon task ends with target 30,
 * not 1. The type doubles as the id, so a list may hold just one task of each type.
 */
const task = (type: string, more: Partial<TodayTask>): TodayTask => ({
  taskId: type,
  type,
  completed: false,
  xpAwarded: false,
  xp: 20,
  target: 1,
  ...more,
});

/**
 * The counts agree with the list: one of three tasks is completed. Plan replaces tasks and
 * perfectDone on each render, but the streak chips' cache holds this object as it is.
 */
const TODAY: GamificationToday = {
  dayKey: "2027-03-01",
  streakDays: 12,
  checkedToday: true,
  paths: [],
  tasks: [
    task("lexicon", {
      name: "Everyday English",
      target: 30,
      progress: 12,
      detail: { reviewDone: 12, reviewTotal: 30 },
    }),
    task("reading", { completed: true, xpAwarded: true }),
    task("feature", { title: "WordSnap" }),
  ],
  perfectDone: 1,
  perfectTotal: 3,
  perfectAchieved: false,
  perfectXp: 20,
  todayXp: {},
  month: {},
  cta: null,
};

/**
 * Fills the fields that a kind of activity doesn't use with empty values. The kind is also the
 * topicId, so kinds must not repeat within a list.
 */
const item = (kind: string, more: Partial<RecentActivityItem>): RecentActivityItem => ({
  kind,
  topicId: kind,
  phrase: "",
  title: "",
  showTitle: "",
  season: 0,
  episodeNo: 0,
  topics: [],
  sourceTitle: "",
  wordCount: 0,
  channel: "",
  count: 0,
  words: [],
  ...more,
});

const RECENT: RecentActivity = {
  items: [
    item("watching", { showTitle: "Harbour Street", season: 1, episodeNo: 3, daysAgo: 0 }),
    item("reading", { title: "The Smell of Rain", daysAgo: 1 }),
    item("newWords", { count: 12, words: ["tide", "crossing"], daysAgo: 2 }),
    item("weakSpots", { title: "Yesterday's verbs", daysAgo: 4 }),
  ],
  hotTopic: item("hotTopic", { phrase: "Would you live on a boat?" }),
  aboutYouTopics: [],
  canChat: true,
};

/** What belongs to Home, or to screens like it, and is shown nowhere else. */
export function HomePage() {
  return (
    <ExamplePage>
      <Examples title="A pull far down">
        <Egg />
      </Examples>
      <Recent />
      <View style={{ gap: 16 }}>
        <TodayPickCard {...ARTICLE} onPress={nothing} />
        <TodayPickCard {...ARTICLE} fallback read reason="" onPress={nothing} />
        <TodayPickCard pending />
      </View>
      <Plan />
      <GuideEntryStrip variant="inProgress" onOpen={nothing} onSkip={nothing} />
    </ExamplePage>
  );
}

/**
 * Made once per module load, so renders and remounts keep the same cache, apart from the client
 * used by the rest of the app.
 */
const client = new QueryClient();
// Runs before anything renders, so a query with this key finds data on its first render under the
// provider below.
client.setQueryData(queryKeys.user.today(), TODAY);

/** The plan in one card. A task that is done shows it at once, as on Home. */
function Plan() {
  // Starts with the task that TODAY marks as completed. This list, not the flag in TODAY, decides
  // what the card shows.
  const [done, setDone] = useState(["reading"]);
  // Tells the celebration store that Home is in front while the plan is mounted. The cleanup must
  // set it back, or the store would go on holding true after the page is left.
  useEffect(() => {
    const { setHomeFocused } = useCelebrationStore.getState();
    setHomeFocused(true);
    return () => setHomeFocused(false);
  }, []);
  // Serves as both the lexicon and the navigation handler, so pressing a task completes it instead
  // of leaving the page. After "lexicon", done is reading and lexicon, and perfectDone is 2.
  const complete = ({ taskId }: TodayTask) => setDone([...done, taskId]);
  const tasks = TODAY.tasks.map((task) => ({ ...task, completed: done.includes(task.taskId) }));
  return (
    <>
      <TodayTaskCard
        data={{ ...TODAY, tasks, perfectDone: done.length }}
        onStartLexiconTask={complete}
        onNavigateTask={complete}
        guideEntry={<GuideEntryStrip form="inCard" variant="meet" onOpen={nothing} onSkip={nothing} />}
      />
      <QueryClientProvider client={client}>
        <Examples title="Days in a row" row>
          <StreakChip variant="band" />
          <View style={{ borderRadius: 16, backgroundColor: "#0E7A54" }}>
            <StreakChip variant="ocean" />
          </View>
        </Examples>
      </QueryClientProvider>
    </>
  );
}

function Egg() {
  const { colors } = useTheme();
  // Null until the egg is mounted, hence the optional calls below. Pressing the button reports a
  // pull of -120, and letting go reports a release at the same distance, so no real scrolling is
  // needed.
  const egg = useRef<HomePullEggHandle>(null);
  return (
    <>
      <View style={{ height: 130, borderRadius: 16, backgroundColor: colors.homeHeroBg }}>
        <HomePullEgg ref={egg} />
      </View>
      <AppButton
        title="Hold and let go"
        variant="secondary"
        onPressIn={() => egg.current?.onPull(-120, true)}
        onPressOut={() => egg.current?.onRelease(-120)}
      />
    </>
  );
}

function Recent() {
  const [sheet, setSheet] = useState<RecentChat["sheet"]>(null);
  const [topic, setTopic] = useState("watching");
  const [drills, setDrills] = useState<string[]>([]);
  // Fits the RecentChat type with local state in place of requests. The card and the sheet get the
  // same object, so a topic chosen in one shows in the other.
  const chat: RecentChat = {
    record: RECENT,
    hasFailed: false,
    retry() {},
    title: "Chat with Jasmine",
    sheet,
    setSheet,
    topic,
    setTopic,
    drills,
    // Keeps at most one drill: from none, "a" gives "a", then "b" replaces it, and "b" again
    // empties the list.
    toggleDrill: (id) => setDrills(drills.includes(id) ? [] : [id]),
    isStarting: false,
    openCompose: () => setSheet("compose"),
    // Starts no conversation; it only closes the sheet.
    startChosen: () => setSheet(null),
  };
  return (
    <>
      <RecentActivityFullCard chat={chat} />
      <RecentChatSheet chat={chat} />
    </>
  );
}
