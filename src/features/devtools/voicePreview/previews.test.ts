/*
 * Checks the catalogue of previews, the sample plans, the simulated chat and call, and the way
 * previews borrow the app's shared stores. The hooks run on fake timers, so the tests move time
 * forward by exact amounts and look at the state in between. The expected numbers come from the
 * fixtures and the delays of the simulation; changing either means changing them here too.
 */
import { act, renderHook } from "@testing-library/react-native";
import { useBlackboardStore } from "@/features/talk/board/boardStore";
import { useLearningPlanStore } from "@/features/tutors/planStore";
import { answerPreviewBoard } from "./boardAnswer";
import { BOARD_QUIZ_SINGLE, BOARD_TEXT } from "./boardFixtures";
import * as celebration from "./celebrationPlan";
import {
  findVoicePreviewScenario,
  siblingVoicePreviewScenario,
  VOICE_PREVIEW_CATEGORIES,
  voicePreviewPosition,
} from "./scenarios";
import { usePreviewStoreSeed } from "./storeSeed";
import { usePracticeSessionPreview } from "./usePracticeSessionPreview";
import { useRealtimeSessionPreview } from "./useRealtimeSessionPreview";

// Has to happen before a hook is mounted, or its timers would run on the real clock and `pass`
// could not move them.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/**
 * The async form lets promise callbacks run between the timers, and `act` applies the resulting
 * state before the next check.
 */
const pass = (ms: number) => act(async () => void (await jest.advanceTimersByTimeAsync(ms)));
/**
 * Returns the `result` holder, not its value: `current` is replaced on each render and has to be
 * read afresh after each step.
 */
const chat = (previewScenarioId: string) =>
  renderHook(() => usePracticeSessionPreview(null, "mei", { previewScenarioId })).result;
const call = (previewScenarioId: string) =>
  renderHook(() => useRealtimeSessionPreview(null, "mei", { previewScenarioId })).result;

test("every scenario has a name of its own, and one steps round within its category", () => {
  const all = VOICE_PREVIEW_CATEGORIES.flatMap(({ scenarios }) => scenarios);
  // 14 chat, 17 call, 9 projector, 6 chat board, 10 plan and 11 celebration previews make 67. An
  // id used twice would make the set smaller.
  expect(new Set(all.map(({ id }) => id)).size).toBe(67);
  expect(siblingVoicePreviewScenario("practice.errorReplaced", 1)?.id).toBe("practice.bootstrapping");
  expect(siblingVoicePreviewScenario("practice.bootstrapping", -1)?.id).toBe("practice.errorReplaced");
  expect(voicePreviewPosition("celebration.duplicate")).toEqual({ index: 10, total: 11 });
  expect(findVoicePreviewScenario("")).toBeUndefined();
  expect(voicePreviewPosition("nobody")).toBeNull();
  expect(siblingVoicePreviewScenario("nobody", 1)).toBeUndefined();
});

test("the plan that is celebrated counts its points", () => {
  const { CELEB_PLAN_POINT_BEFORE, CELEB_PLAN_LESSON_AFTER, CELEB_PLAN_FINAL_BEFORE } = celebration;
  const plans = [CELEB_PLAN_POINT_BEFORE, CELEB_PLAN_LESSON_AFTER, CELEB_PLAN_FINAL_BEFORE];
  // Pairs of progress and next lesson; in the final plan nothing follows, hence the null.
  expect(plans.map(({ plan }) => [plan.progress, plan.nextLessonId])).toEqual([
    [33, 304],
    [38, 304],
    [98, null],
  ]);
});

test("a talk in the chat is recognised word by word, answered and kept", async () => {
  const result = chat("practice.history");
  expect(result.current.rounds).toHaveLength(4);
  await act(() => result.current.startPractice());
  // The first word comes after 700 ms and one more every 320 ms, so at 1340 ms there are three.
  await pass(700 + 2 * 320);
  await act(() => result.current.stopPractice());
  expect(result.current.currentUserText).toBe("I think I");
  // Letting go early doesn't cut the sentence: by now all thirteen words are there and the tutor's
  // turn has begun.
  await pass(900);
  expect(result.current).toMatchObject({ isAwaitingAiResponse: true, isVoiceTurnProcessing: false });
  expect(result.current.currentUserText.split(" ")).toHaveLength(13);
  // Long enough for the whole answer, after which the live turn becomes the fifth round, turn 4.
  await pass(12_100);
  expect(result.current.rounds.at(-1)).toMatchObject({ turn: 4, userText: expect.stringMatching(/camping/) });
  expect(result.current).toMatchObject({ showLiveTurn: false, isTtsPlaying: false });

  // With no answer under way, interrupting adds no round.
  act(() => result.current.interruptResponse());
  expect(result.current.rounds).toHaveLength(5);
  await act(() => result.current.sendText("Hello"));
  // Interrupted before any answer, the round is still kept, with the user's text alone.
  act(() => result.current.interruptResponse());
  expect(result.current.rounds.at(-1)).toMatchObject({ userText: "Hello", aiText: "" });
});

test("a chat that was taken over stays so, and a scenario of the call changes nothing in the chat", () => {
  const taken = chat("practice.errorReplaced");
  act(() => taken.current.dismissError());
  expect(taken.current.errorKind).toBe("session_replaced");
  // `realtime.errorMic` does set an error, but its target is the call, so the chat hook must
  // ignore it.
  expect(chat("realtime.errorMic").current).toMatchObject({ error: "", roundSeqToSummaryMap: new Map() });
  expect(chat("practice.summary").current.roundSeqToSummaryMap.has(3)).toBe(true);
});

test("a held key in the call keeps what was said by then, and the countdown never shows 0", async () => {
  const result = call("realtime.ptt");
  act(() => result.current.pttPressStart());
  // Three gaps of 320 ms bring three words. Unlike in the chat, releasing the key keeps just
  // these.
  await pass(3 * 320);
  act(() => result.current.pttPressEnd());
  await pass(12_000);
  expect(result.current.rounds.at(-1)).toMatchObject({ turn: 4, userText: "I would add" });

  const idle = call("realtime.idleCountdown");
  expect(idle.current.idleCountdownSeconds).toBe(20);
  await pass(19_000);
  expect(idle.current.idleCountdownSeconds).toBe(1);
  // After 20 seconds in all, it goes from 1 straight back to 20.
  await pass(1000);
  expect(idle.current.idleCountdownSeconds).toBe(20);
});

test("answers are judged on the board, and the last preview gives the stores back", async () => {
  // A board that was there before the previews, to show that it is put back.
  const own = { visible: true, boardId: "own" };
  useBlackboardStore.getState().applyBoardUpdate({ board: own });
  const before = useLearningPlanStore.getState();
  const first = renderHook(() => usePreviewStoreSeed("a", { slides: [BOARD_TEXT] }));
  // The second preview takes over before the first is gone, as when one screen replaces another.
  // Unmounting the first must not restore the stores yet, or there would be no quiz left to answer
  // below.
  const second = renderHook(() => usePreviewStoreSeed("b", { slides: [BOARD_QUIZ_SINGLE] }));
  first.unmount();

  // Not awaited here: the answer is judged only after a delay, and the fake clock stands still
  // until `pass` moves it.
  const answer = answerPreviewBoard("preview-q-single", ["A"]);
  await pass(700);
  // True even though "A" is wrong; the verdict is in the question's `correct`.
  expect(await answer).toBe(true);
  const { board } = useBlackboardStore.getState();
  expect(board?.blocks?.at(-1)).toMatchObject({ question: { revealed: true, correct: false } });

  second.unmount();
  expect(useBlackboardStore.getState().slides).toEqual([own]);
  // `toBe` asks for the same state object, not an equal one.
  expect(useLearningPlanStore.getState()).toBe(before);
});
