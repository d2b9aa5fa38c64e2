import { wordOf } from "@/features/lab/wordsnap/voice/scriptedVoice";
import { scriptedClock, settled } from "@/platform/scriptedClock";
import type { WordSnapProgressSubmission } from "./api";
import { createWordSnapGame } from "./game";
import type { WordSnapTurnResult, WordSnapVerdict } from "./round";

function openGame(words = ["cat", "sheep", "pig"], roundSize = 2) {
  const clock = scriptedClock();
  const sent: WordSnapProgressSubmission[] = [];
  const heard: string[] = [];
  let endSpeech = () => {};
  let attempts = 0;
  const server = { isThere: true };
  const game = createWordSnapGame(
    {
      clock,
      sounds: {
        playFeedback: async (verdict) => void heard.push(verdict),
        speakAnswer(text, _language, onDone = () => {}) {
          heard.push(text);
          endSpeech = onDone;
        },
        stop: () => {},
      },
      newAttemptId() {
        attempts += 1;
        return `attempt-${attempts}`;
      },
      async sendProgress(_slug, submission) {
        sent.push(submission);
        if (!server.isThere) throw new Error("no network");
      },
    },
    { slug: "animals", versionId: 3, difficulty: "", items: words.map((word) => wordOf(word)), roundSize },
  );
  const current = () => game.getState().items[game.getState().session.currentIndex]?.id ?? "";
  const result = (verdict: WordSnapVerdict): WordSnapTurnResult => ({
    itemId: current(),
    transcript: "",
    rawText: "",
    resolvedText: "",
    correctionApplied: false,
    verdict,
    reason: "final",
    startedAt: 0,
    durationMs: 0,
  });
  return {
    ...game,
    clock,
    sent,
    heard,
    server,
    current,
    result,
    endSpeech: () => endSpeech(),
    async answer(verdict: WordSnapVerdict) {
      game.giveFeedback(result(verdict));
      await settled();
      endSpeech();
    },
  };
}

test("a round is played to its end, sent once, and counted anew the next time", async () => {
  const game = openGame();
  expect(game.getState().session.phase).toBe("intro");
  game.start();
  await game.clock.pass(5000);
  const word = game.current();
  await game.answer("correct");
  expect(game.heard).toEqual(["correct", word]);
  await game.answer("no_answer");
  expect(game.getState().session).toMatchObject({ phase: "result", currentIndex: 1 });
  const first = { difficulty: "medium", versionId: 3, correct: 1, total: 2, durationMs: 5000 };
  expect(game.sent).toEqual([{ ...first, attemptId: "attempt-1" }]);
  expect(game.getState().isUnsaved).toBe(false);

  game.server.isThere = false;
  game.start();
  await game.answer("wrong");
  await game.answer("wrong");
  await settled();
  const second = { ...first, correct: 0, durationMs: 1, attemptId: "attempt-2" };
  expect(game.sent.slice(1)).toEqual([second]);
  expect(game.getState().isUnsaved).toBe(true);
});

test("an answer that is spoken too slowly is cut off, and its late end changes nothing", async () => {
  const game = openGame();
  game.start();
  game.giveFeedback(game.result("wrong"));
  await game.clock.pass(2999);
  expect(game.getState().shownResult).toBeDefined();
  await game.clock.pass(1);
  expect(game.getState().session.currentIndex).toBe(1);
  game.endSpeech();
  expect(game.getState().session).toMatchObject({ phase: "quiz", results: [{ verdict: "wrong" }] });
});

test("feedback that was paused begins anew, and counts once", async () => {
  const game = openGame(["cat"], 1);
  game.start();
  game.giveFeedback(game.result("correct"));
  await settled();
  game.pauseFeedback();
  game.endSpeech();
  await game.clock.pass(10_000);
  expect(game.getState()).toMatchObject({ isFeedbackPaused: true, session: { phase: "quiz", results: [] } });
  game.resumeFeedback();
  await settled();
  game.endSpeech();
  expect(game.heard).toEqual(["correct", "cat", "correct", "cat"]);
  expect(game.sent).toHaveLength(1);
});

test("whoever leaves during the feedback hears and sends nothing more", async () => {
  const game = openGame(["cat"], 1);
  game.start();
  game.giveFeedback(game.result("correct"));
  game.close();
  await game.clock.pass(10_000);
  expect(game.heard).toEqual(["correct"]);
  expect(game.sent).toEqual([]);
});
