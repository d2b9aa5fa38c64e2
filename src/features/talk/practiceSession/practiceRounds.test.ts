import type { Round } from "@/features/talk/conversation/round";
import { mergePracticeHistory, upsertPracticeRound } from "./practiceRounds";

const round = (fields: Partial<Round>): Round => ({
  userText: "Hi",
  aiText: "Hello",
  turn: 1,
  ...fields,
});
const frames = [{ seq: 1, codec: "pcm" as const, data: "AA==" }];
const at = (minute: number) => `2027-03-01T08:${String(minute).padStart(2, "0")}:00Z`;

test("a turn is one round from its first word to the page that the server keeps it in", () => {
  const pending = round({
    localId: "pending-practice-T",
    turnId: "T",
    aiText: "",
    turn: 0,
    createdAt: at(1),
  });
  const live = round({ turnId: "T", streamId: "S", userText: " ", audioFrames: frames });
  const stored = round({ id: 42, turnId: "T", aiText: "Hello!", createdAt: at(2) });
  const shown = upsertPracticeRound(upsertPracticeRound([pending], live), stored);
  expect(shown).toMatchObject([
    { id: 42, localId: "pending-practice-T", userText: "Hi", aiText: "Hello!", createdAt: at(1) },
  ]);
  const page = [round({ id: 42, userText: "", aiText: "Hello there!", roundSeq: 7 })];
  expect(mergePracticeHistory(page, shown)).toMatchObject([
    { id: 42, userText: "Hi", aiText: "Hello there!", roundSeq: 7, audioFrames: frames },
  ]);
});

test("reports that turn out to tell of one exchange become one, others stay apart", () => {
  const rounds = [
    round({ streamId: "S" }),
    round({ id: 5, turnId: "A" }),
    round({ streamId: "S", turnId: "B" }),
  ];
  expect(upsertPracticeRound(rounds, round({ id: 6, turnId: "A" }))).toHaveLength(4);
  const merged = upsertPracticeRound(rounds, round({ streamId: "S", aiText: "Once" }));
  expect(merged.map(({ id, turnId, aiText }) => [id, turnId, aiText])).toEqual([
    [undefined, "B", "Once"],
    [5, "A", "Hello"],
  ]);
});

const onScreen = {
  saved: round({ id: 3, createdAt: at(3) }),
  tip: round({ localId: "system-tip-1", systemTip: "cooldown", aiText: "" }),
  live: round({ turnId: "L", createdAt: at(9) }),
  wordless: round({ turnId: "W", userText: "", aiText: " " }),
  nameless: round({}),
};

test.each([
  ["the newest page leaves what the server cannot know", false, ["page", "tip", "live"]],
  ["an older page leaves everything", true, ["saved", "tip", "page", "live", "wordless", "nameless"]],
])("%s", (_case, retainOlderRounds, expected) => {
  const page = [round({ id: 4, createdAt: at(4) })];
  const names = new Map(
    [...Object.entries(onScreen), ["page", page[0]] as const].map(([name, one]) => [one, name]),
  );
  const merged = mergePracticeHistory(page, Object.values(onScreen), { retainOlderRounds });
  expect(merged.map((one) => names.get(one))).toEqual(expected);
});
