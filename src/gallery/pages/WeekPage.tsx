/*
 * Feeds the weekly report with fixed summaries, so that it can be looked at without a server. One
 * full week is written out, and the other weeks copy it and replace some of its parts. The label
 * of the pressed chip is kept as state and is also the key under which its week is found.
 */
import { useState } from "react";
import { View } from "react-native";
import { WeekReport } from "@/features/achievements/weeklyReport/WeekReport";
import type { WeeklySummary } from "@/features/progress/weeklyApi";
import { ExamplePage } from "@/gallery/Examples";
import { Chip } from "@/ui/controls/Chip";

/**
 * The name can be left out where the key is enough; the word cloud passes the word as both.
 */
const source = (key: string, value: number, name = "") => ({ key, name, value });

/**
 * The figures agree with each other, so change them together: the daily words add up to the 3240
 * read, five days have any, the word sources make 26, and 58 reviews appear twice. In each day the
 * four parts sum to its words, as 800 + 226 + 300 = 1326. In the cloud the weights fall from 5 to
 * 1, and the sixth, which would be 0, is held at 1.
 */
const WEEK: WeeklySummary = {
  weekRange: "3/8 – 3/14",
  rank: { current: 12, deltaFromLastWeek: 3 },
  ai: { summary: "", suggestions: [] },
  kpis: [
    { key: "readWords", value: 3240, delta: 410 },
    { key: "newWords", value: 26, delta: 4 },
    { key: "reviewCount", value: 58, delta: -12 },
    { key: "checkinDays", value: 5, delta: 0 },
    { key: "studyMinutes", value: 142, delta: 17 },
  ],
  daily: [
    { words: 620, recommended: 420, self: 200, ai: 0, later: 0 },
    { words: 0, recommended: 0, self: 0, ai: 0, later: 0 },
    { words: 910, recommended: 350, self: 0, ai: 260, later: 300 },
    { words: 380, recommended: 380, self: 0, ai: 0, later: 0 },
    { words: 4, recommended: 4, self: 0, ai: 0, later: 0 },
    { words: 1326, recommended: 800, self: 226, ai: 300, later: 0 },
  ],
  inputSources: [source("recommended", 6), source("manual", 2), source("ai", 2), source("read_later", 1)],
  wordSources: [source("selvano", 18), source("tvshow", 5), source("youtube", 3), source("", 0, "Elsewhere")],
  topSites: [
    { domain: "harbournews.example", count: 14, adds: 6 },
    { domain: "tides.example", count: 5, adds: 2 },
  ],
  wordCloud: ["tide", "harbour", "lighthouse", "to drift", "gull", "snug"].map((word, index) =>
    source(word, Math.max(1, 5 - index), word),
  ),
  practice: [
    { key: "voice", count: 4, minutes: 37 },
    { key: "express", count: 2, minutes: 0 },
    { key: "review", count: 58, minutes: 0 },
  ],
};

/**
 * The copies are shallow, so parts not replaced are shared between the weeks. The empty week still
 * has the rank, the daily rows and the sources of the full one.
 */
const WEEKS: Record<string, WeeklySummary> = {
  "A good week": WEEK,
  "In the server's words": {
    ...WEEK,
    ai: { summary: "You read most on Saturday, and about the sea.", suggestions: ["Say “snug” out loud."] },
    inputSources: [],
    topSites: [],
  },
  "An empty week": { ...WEEK, kpis: [], practice: [], topSites: [], wordCloud: [] },
};

/** The weekly report waits for a later build; it can be seen here. */
export function WeekPage() {
  // Must be one of the keys above, or no report is drawn.
  const [shown, setShown] = useState("A good week");
  const week = WEEKS[shown];
  return (
    <ExamplePage>
      <View style={{ flexDirection: "row", flexWrap: "wrap", gap: 8 }}>
        {Object.keys(WEEKS).map((name) => (
          <Chip key={name} label={name} active={name === shown} onPress={() => setShown(name)} />
        ))}
      </View>
      {week ? <WeekReport key={shown} week={week} /> : null}
    </ExamplePage>
  );
}
