/*
 * Sample data for the chat previews: four finished rounds, one round that ends in a system tip,
 * the texts of a turn still in progress, and an entry for the summary list. Its timestamps count
 * back from one clock reading taken when the module loads. The rounds share their session fields
 * through spreads, and their numbers are referred to by the scenarios that use them.
 */
import type { Round } from "@/features/talk/conversation/round";
import type { SummaryListItem } from "@/features/tutors/voiceRecords";

/**
 * Read once, so the gaps are exact: the rounds stamped 40 and 3 minutes ago lie 37 minutes apart,
 * however long the module took to load.
 */
const loadedAt = Date.now();
const minutesAgo = (minutes: number) => new Date(loadedAt - minutes * 60_000).toISOString();

const session = { sessionId: "preview-session" };
/** Nobody fetches it; it is there so that a round can be heard again. */
const heard = { ...session, audioUrl: "https://preview.invalid/round.mp3" };

/**
 * The tutor speaks first, hence the empty `userText` and turn 0.
 */
export const PREVIEW_GREETING: Round = {
  ...heard,
  id: 9001,
  userText: "",
  aiText:
    "Hi, come in! I spent my weekend fighting a jigsaw puzzle, and the puzzle won. What did you do last weekend?",
  turn: 0,
  roundSeq: 0,
  createdAt: minutesAgo(42),
};

/**
 * Oldest first. `practice.replayLoading` names the third round by its id as a string, "9003", and
 * `practice.summary` names the last by its `roundSeq`, 3, so renumbering here breaks both.
 */
export const PREVIEW_HISTORY: Round[] = [
  PREVIEW_GREETING,
  {
    ...heard,
    id: 9002,
    userText:
      "I went hiking with two friends. It was so cold that my tea got ice, but it was beautiful. The view was amazing!",
    aiText:
      'Ice in your tea, and you still call it beautiful? Now I\'m curious. "Amazing" can be anything. What could you see from up there?',
    turn: 1,
    roundSeq: 1,
    createdAt: minutesAgo(41),
  },
  {
    ...heard,
    id: 9003,
    userText:
      "We could see the whole city, very small, and a lake behind it. No cars, no phones. It was peaceful.",
    aiText:
      '"Peaceful" is just right. I can hear how quiet it was. And for the moment when you reach the top and forget to breathe, there\'s "breathtaking". Want to try it?',
    turn: 2,
    roundSeq: 2,
    createdAt: minutesAgo(40),
  },
  {
    ...heard,
    id: 9004,
    userText: "The lake was breathtaking. My friend didn't talk for five minutes, and he always talks.",
    aiText:
      'Perfect! That lake deserves a medal. Now add a feeling: "It was breathtaking, and I felt …" Small? Proud? Hungry?',
    turn: 3,
    roundSeq: 3,
    createdAt: minutesAgo(3),
  },
];

/**
 * Follows turn 3 of the history. It has a `localId` in place of an `id`, and neither `roundSeq`
 * nor audio; `systemTip` stands where the answer would be.
 */
export const PREVIEW_COOLDOWN_ROUND: Round = {
  ...session,
  localId: "preview-cooldown",
  userText: "Can we keep talking about hiking?",
  aiText: "",
  turn: 4,
  systemTip: "COOLDOWN_100",
  createdAt: minutesAgo(1),
};

/**
 * Thirteen words between single spaces, a number the test counts on.
 */
export const PREVIEW_LIVE_USER_TEXT = "I think I want to go camping next month, maybe near the river.";
export const PREVIEW_LIVE_AI_TEXT =
  "Camping by the river sounds relaxing! What would you bring with you? Try to name three things you would pack, and tell me why each one matters.";

/**
 * Fits the history: four rounds, and made 2 minutes ago, after the last of them.
 */
export const PREVIEW_SUMMARY: SummaryListItem = {
  id: 0,
  persona_key: undefined,
  cursor_start: undefined,
  cursor_end: undefined,
  mode: "practice",
  learning_language: "en",
  round_count: 4,
  summary_text:
    'You told the story of an icy hike and found two words for the lake: "peaceful" and "breathtaking".',
  has_feedback: true,
  created_at: minutesAgo(2),
};
