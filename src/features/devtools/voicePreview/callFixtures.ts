/*
 * Provides the conversation for the call previews: finished rounds, and single lines for a turn
 * that is still going on. The builder is exported too, so that further rounds get the same session
 * and the same form of id.
 */
import type { Round } from "@/features/talk/conversation/round";

/**
 * Each round built here carries this id, which ties the rounds to one session.
 */
export const PREVIEW_CALL_SESSION_ID = "preview-call";

/**
 * The turn number goes into the turnId, so it must differ between the rounds of one conversation.
 * Without a tip, or with an empty one, the systemTip key is left out altogether.
 */
export const previewCallRound = (
  turn: number,
  userText: string,
  aiText: string,
  systemTip?: string,
): Round => ({
  turnId: `preview-call-turn-${turn}`,
  sessionId: PREVIEW_CALL_SESSION_ID,
  userText,
  aiText,
  turn,
  ...(systemTip && { systemTip }),
});

/**
 * The first round has no user text because the tutor opens the call.
 */
export const PREVIEW_CALL_ROUNDS: Round[] = [
  previewCallRound(1, "", "Hi, there you are! The kettle's on and I have time. How's your week going?"),
  previewCallRound(
    2,
    "Busy. I had three meetings today, and now I'm really tired.",
    "Three! And you still called me. I'm honoured. Which one was the most interesting? Or the least boring, if that's easier.",
  ),
  previewCallRound(
    3,
    "The last one, I think. We're making a new travel app for students.",
    "Students! No money, no plan, and the best stories. If you could add one feature, what would it be?",
  ),
];

/**
 * Answers the question that ends the third round, and the tutor's line below replies to it, so the
 * two carry on from PREVIEW_CALL_ROUNDS.
 */
export const PREVIEW_CALL_LIVE_USER_TEXT = "I would add a map that shows cheap places to eat near the campus";
export const PREVIEW_CALL_LIVE_AI_TEXT =
  "That's a really practical idea! Students are always looking for good food on a budget. How would the app know which places are actually cheap?";
export const PREVIEW_CALL_LONG_AI_TEXT =
  'Good question! Textbooks love long, tidy sentences, but real people lean on little words while they think. Start with "Well, it depends" when you need a second. Say "sort of" when a plain yes feels too big. And if you lose the thread halfway, just laugh and ask "Where was I?" Somebody always knows, because they\'d like to hear how your story ends.';
