/*
 * Checks what is sent when a suggested plan is confirmed, with and without changes by the learner.
 * Each case runs the whole path: a raw plan is read, turned into a choice by choiceFrom, changed,
 * and passed to confirmationOf.
 */
import { readGuidePlanSuggestion } from "@/features/levelTests/assessment/guideTypes";
import { choiceFrom, confirmationOf, isCourseReady, type PlanChoice } from "./planChoice";

const words = { lexiconId: 7, name: "Words", comingSoon: false, alreadyEnabled: false, knownPct: 0 };

/**
 * An empty case means the bare plan, taken unchanged and with a course.
 */
interface Case {
  plan?: object;
  change?: Partial<PlanChoice>;
  withCourse?: boolean;
}

function confirmed({ plan, change, withCourse = true }: Case) {
  // The spaces around the topic are there to show that it is confirmed trimmed. A case that brings
  // its own voicePlan would replace this one whole.
  const suggestion = readGuidePlanSuggestion({ voicePlan: { topic: " Trains " }, ...plan });
  const choice = { ...choiceFrom(suggestion), ...change };
  return confirmationOf(suggestion, choice, { personaKey: "kai", withCourse });
}

// Only the fields named in a row are compared, so the first row is the one that pins the defaults:
// 20 words, 7 lessons, 2 days.
test.each<[string, Case, object]>([
  [
    "nothing but a topic",
    {},
    {
      lexiconId: 0,
      dailyGoal: 20,
      voiceMode: "now",
      voiceTopic: "Trains",
      voiceLessonCount: 7,
      voiceFrequencyDays: 2,
      voiceOverride: false,
      personaKey: "kai",
      showId: 0,
    },
  ],
  ["a wordbook", { plan: { wordbook: words } }, { lexiconId: 7 }],
  [
    "a wordbook that the learner leaves out",
    { plan: { wordbook: words }, change: { isWordbookChosen: false } },
    { lexiconId: 0 },
  ],
  [
    "one in use, which stays",
    { plan: { wordbook: { ...words, alreadyEnabled: true } }, change: { isWordbookChosen: false } },
    { lexiconId: 7 },
  ],
  [
    "one that does not exist yet",
    { plan: { wordbook: { ...words, lexiconId: 0, comingSoon: true } } },
    { lexiconId: 0 },
  ],
  ["unusual numbers", { plan: { dailyWords: 15 } }, { dailyGoal: 15 }],
  ["no course", { withCourse: false }, { voiceMode: "skip", voiceTopic: "", personaKey: "kai" }],
  ["a course to talk about", { change: { voiceMode: "chat" } }, { voiceMode: "chat", voiceTopic: "" }],
  ["a show without a choice", { plan: { reading: { showId: 42, title: "Lamp" } } }, { showId: 42 }],
  [
    "the first of several shows",
    { plan: { reading: { showId: 42 }, readingCandidates: [{ showId: 3 }, { showId: 4 }] } },
    { showId: 3 },
  ],
])("a plan with %s is confirmed as it stands", (_name, given, expected) => {
  expect(confirmed(given)).toMatchObject(expected);
});

// A topic of mere spaces is as good as none. The chat mode passes with the same topic, since it is
// settled later.
test("a course needs a topic, unless it is left to the talk", () => {
  const choice = choiceFrom(readGuidePlanSuggestion({ voicePlan: { topic: "  " } }));
  expect(isCourseReady(choice)).toBe(false);
  expect(isCourseReady({ ...choice, voiceMode: "chat" })).toBe(true);
});
