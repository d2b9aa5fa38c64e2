/*
 * Plays a fixed café lesson into a store of its own, the blackboard store and the plan store,
 * timed by a clock that can be swapped. `startCall` pretends to connect, awaits `exchange` for one
 * entry of `EXCHANGES` after another, then counts down to an idle end. The number in `call` holds
 * this together: a start that goes ahead and every end raise it, and the talk compares it after
 * its sleeps, so an older run stops writing. `useScriptedCall` ties one such call to the life of a
 * screen.
 */
import { useEffect, useState } from "react";
import { createStore } from "zustand/vanilla";
import { type Blackboard, useBlackboardStore } from "@/features/practiceSession/boardStore";
import { useLearningPlanStore } from "@/features/tutors/planStore";
import type { PlanCardData, PlanChange } from "@/features/tutors/planTypes";
import type { MessageKey } from "@/i18n/messages";
import { type Clock, sleep, systemClock } from "@/platform/clock";
import {
  NEW_CALL,
  type RealtimeSessionHandle,
  type RealtimeSessionOperations,
  type RealtimeSessionState,
} from "./callHandle";
import { useCallHandle } from "./useCallHandle";

// A call without a server, a microphone or a sound, for the gallery and for tests of what draws it.

const CHAR_MS = 60;
const WORD_MS = 280;
const PERSONA = "jasmine";
/**
 * `scriptedPlan` numbers these from 1 by position, and the lesson counts as done once `donePoints`
 * reaches their count. A fifth point would therefore need an exchange with `donePoints: 5`, or the
 * lesson never finishes.
 */
const POINTS = [
  "Ask for a table by the window",
  "Order with “I'd like …”",
  "Ask what something costs",
  "Ask for the bill",
];

const MENU: Blackboard = {
  visible: true,
  boardId: "menu",
  title: "At the harbour café",
  blocks: [{ type: "text", markdown: "- a **flat white**\n- a lemon cake\n- *I'd like …, please.*" }],
};
const QUIZ: Blackboard = {
  visible: true,
  boardId: "polite",
  title: "Which one is polite?",
  blocks: [
    {
      type: "question",
      question: {
        questionId: "polite-1",
        questionType: "single_choice",
        stem: "You would like a coffee. What do you say?",
        options: [
          { id: "A", text: "Give me a coffee." },
          { id: "B", text: "I'd like a coffee, please." },
          { id: "C", text: "I want coffee now." },
        ],
      },
    },
  ],
};
/**
 * Makes a new board and leaves `QUIZ` untouched, so the next call asks an unanswered question. The
 * joined ids must be exactly "B": choosing A and B gives "A,B", which is wrong, as is an empty
 * choice.
 */
const judged = (chosen: readonly string[]): Blackboard => {
  const [block] = QUIZ.blocks ?? [];
  // Narrows the type for the spread below; a board without a question comes back unjudged.
  if (block?.type !== "question" || !block.question) return QUIZ;
  const question = {
    ...block.question,
    revealed: true,
    selectedOptionIds: [...chosen],
    correctOptionIds: ["B"],
    correct: chosen.join() === "B",
    explanation: "“I'd like …” asks; “give me” orders somebody about.",
  };
  return { ...QUIZ, blocks: [{ type: "question", question }] };
};

/** The plan after so many of its points. */
export function scriptedPlan(donePoints: number): PlanCardData {
  const lesson = { scenario: "A café by the harbour", focus: "Polite wishes", plannedDate: "2027-03-01" };
  // With 2 of the 4 points, points 1 and 2 are done and lesson 12 is still in progress at 33. With
  // 4, lesson 12 is done, progress is 67 and lesson 13 becomes the current one.
  const isDone = donePoints >= POINTS.length;
  return {
    planId: 1,
    plan: {
      planId: 1,
      status: "active",
      title: "At home in a café",
      goal: "Order, ask and pay without thinking about it",
      totalLessons: 3,
      progress: isDone ? 67 : 33,
      generating: false,
      lessonProgress: { current: isDone ? 2 : 1, total: 3 },
      currentLessonId: isDone ? 13 : 12,
    },
    lessons: [
      { ...lesson, id: 11, sortOrder: 1, name: "Saying hello", status: "done" },
      {
        ...lesson,
        id: 12,
        sortOrder: 2,
        name: "Ordering a coffee",
        status: isDone ? "done" : "in_progress",
        lessonPoints: POINTS.map((content, index) => ({
          id: index + 1,
          content,
          status: index < donePoints ? "done" : "pending",
        })),
      },
      { ...lesson, id: 13, sortOrder: 3, name: "Paying", status: isDone ? "in_progress" : "scheduled" },
    ],
  };
}

interface Exchange {
  /** nothing when the tutor begins */
  said?: string;
  /**
   * Shown while the tutor thinks; having one also lengthens that pause from 700 to 1800 ms.
   */
  tool?: MessageKey;
  reply: string;
  board?: Blackboard;
  /**
   * The total reached after this exchange, not an increase. It doubles as the id of the point just
   * completed, so the values should rise by one.
   */
  donePoints?: number;
}

const EXCHANGES: Exchange[] = [
  { reply: "Hi there! Come in, the window table is free. What would you like today?", board: MENU },
  {
    said: "I would like a flat white and a piece of lemon cake",
    tool: "voice_tool_action_learning_plan_complete_point",
    reply: "Lovely, and very polite! A flat white and a piece of lemon cake. Anything else for you?",
    donePoints: 2,
  },
  {
    said: "How much is it together",
    tool: "voice_tool_action_blackboard_set",
    reply: "Six eighty together. Look at the board for a moment: which of these sounds polite to you?",
    board: QUIZ,
    donePoints: 3,
  },
  {
    said: "The second one I think because it has please in it",
    reply: "Exactly. And when you are done, you can just ask: could I have the bill, please?",
    donePoints: 4,
  },
  { said: "Could I have the bill please", reply: "Of course, here it is. That was wonderful, see you soon!" },
];

/** Goes through its talk by itself; with the button for speaking, the learner's part waits for the button. */
export function createScriptedCall(clock: Clock = systemClock) {
  const store = createStore<RealtimeSessionState>(() => NEW_CALL);
  // Both snapshots are taken once and used for their actions alone; data fields read from them
  // later would be stale.
  const board = useBlackboardStore.getState();
  const plan = useLearningPlanStore.getState();
  let call = 0;
  let speechStartedAt = 0;

  const show = (change: Partial<RealtimeSessionState>) => store.setState(change);
  // Time since the reply began, or 0 while nothing is spoken, whatever `speechStartedAt` still
  // holds.
  const spokenMs = () => (store.getState().isTtsPlaying ? clock.now() - speechStartedAt : 0);

  function tellPlan(donePoints: number, change: PlanChange) {
    const card = { learningSpaceId: 1, personaKey: PERSONA, data: scriptedPlan(donePoints), change };
    plan.applyLiveCard(card, { autoOpen: false });
  }

  // The opening snapshot already has point 1 done, so the exchanges report 2, 3 and 4. The fourth
  // sends two cards with the same plan: first the point, then the finished lesson.
  function tellProgress(donePoints: number) {
    const change = { lessonId: 12, lessonName: "Ordering a coffee" };
    tellPlan(donePoints, { ...change, kind: "point_done", pointId: donePoints });
    if (donePoints < POINTS.length) return;
    tellPlan(donePoints, {
      ...change,
      kind: "lesson_done",
      completedName: "Ordering a coffee",
      nextName: "Paying",
      progress: "2/3",
    });
  }

  // Plays one turn from the learner's words to the finished round. When the call changes during a
  // wait it returns without adding a round, and the caller finds out by comparing `call` itself.
  async function exchange({ said, tool, reply, board: slide, donePoints }: Exchange, turn: number) {
    const own = call;
    // False means that the call was ended or replaced during the sleep, so whoever awaits this
    // must return before touching the store again.
    const wait = async (ms: number) => {
      await sleep(clock, ms);
      return own === call;
    };
    // The call's number keeps turns of different calls apart. Ending raises it too, so the first
    // two calls of a store have the numbers 1 and 3.
    const turnId = `live-${own}-${turn}`;
    show({ liveTurnId: turnId });

    const words = said?.split(" ") ?? [];
    if (said) {
      if (!(await wait(1500))) return;
      // Looks at the store afresh every 100 ms, so either pressing the button or leaving "ptt"
      // mode lets the learner speak. This is checked before the first word only; letting go later
      // does not hold back the rest.
      while (store.getState().interruptMode === "ptt" && !store.getState().pttPressed) {
        if (!(await wait(100))) return;
      }
      // The transcript grows by whole words, the first at once. The twelve words of the first
      // order take 12 × 280 = 3360 ms, including the pause after the last.
      for (let count = 1; count <= words.length; count += 1) {
        const transcript = words.slice(0, count).join(" ");
        show({ showLiveTurn: true, isUserStreaming: true, stage: "LISTENING", transcript });
        if (!(await wait(WORD_MS))) return;
      }
    }
    show({
      showLiveTurn: true,
      isUserStreaming: false,
      stage: "PROCESSING",
      transcript: "",
      currentUserText: said ?? "",
      toolActionKey: tool,
    });
    if (!(await wait(tool ? 1800 : 700))) return;

    // Has to come before `isTtsPlaying` turns true: from then on `spokenMs` subtracts this value,
    // and an old one would count from the previous reply.
    speechStartedAt = clock.now();
    show({ toolActionKey: undefined, stage: "SPEAKING", isTtsPlaying: true });
    if (slide) board.applyBoardUpdate({ board: slide });
    if (donePoints) tellProgress(donePoints);
    // The text runs ahead of the voice: 12 characters every 120 ms are 10 ms each, against 60 ms
    // spoken. A reply of 60 characters is fully shown after 600 ms and spoken after 3600.
    for (let length = 0; length < reply.length; length += 12) {
      show({ currentAiText: reply.slice(0, length + 12) });
      if (!(await wait(120))) return;
    }
    // Waits for the rest of the spoken time, measured by the clock so that late timers do not add
    // up. `isTtsPlaying` must still be true here, or `spokenMs` gives 0 and the whole length is
    // waited again.
    if (!(await wait(reply.length * CHAR_MS - spokenMs()))) return;
    const { rounds, currentSessionId: sessionId } = store.getState();
    const round = { id: turn, sessionId, turnId, turn, userText: said ?? "", aiText: reply };
    const createdAt = new Date(clock.now()).toISOString();
    // One update removes the live turn and adds the round, so no listener sees the exchange twice
    // or not at all.
    show({
      rounds: [...rounds, { ...round, createdAt }],
      showLiveTurn: false,
      isTtsPlaying: false,
      stage: "WAITING_SPEAK",
      currentUserText: "",
      currentAiText: "",
    });
  }

  const operations: RealtimeSessionOperations = {
    // The promise lasts as long as the call: it settles after the talk and the countdown, or once
    // a sleep ends and finds the call replaced.
    async startCall() {
      const { inCall, isConnecting, interruptMode } = store.getState();
      if (inCall || isConnecting) return;
      call += 1;
      const own = call;
      board.clear();
      // Drops the rounds of the last call but keeps the chosen mode. `isConnecting` is set before
      // the first sleep, which is what makes a second start return early.
      show({ ...NEW_CALL, interruptMode, isConnecting: true });
      await sleep(clock, 600);
      if (own !== call) return;
      show({ isConnecting: false, inCall: true, currentSessionId: `talk-${own}` });
      await sleep(clock, 900);
      if (own !== call) return;
      show({ callConnected: true, isWsOpen: true, isRecording: true, stage: "WAITING_SPEAK" });
      tellPlan(1, { kind: "snapshot" });
      // `exchange` returns the same way whether it finished or was cut off, so the loop's
      // condition has to tell the two apart.
      for (let turn = 1; own === call; turn += 1) {
        const next = EXCHANGES[turn - 1];
        if (!next) break;
        await exchange(next, turn);
      }
      // Shows 30 down to 1, a second each, and ends the call at 0 without showing it. A call that
      // was ended during the talk never enters this loop.
      for (let left = 30; own === call; left -= 1) {
        if (left === 0) return operations.endCall("idle_timeout");
        show({ idleCountdownSeconds: left });
        await sleep(clock, 1000);
      }
    },
    // Raising the number first makes pending sleeps harmless. The rounds outlive the reset, and a
    // plain hang-up leaves `lastEndReason` empty, so only other reasons are kept there.
    async endCall(reason = "user_hangup") {
      call += 1;
      board.clear();
      const { rounds, interruptMode } = store.getState();
      show({ ...NEW_CALL, rounds, interruptMode, lastEndReason: reason === "user_hangup" ? "" : reason });
    },
    setInterruptMode: (interruptMode) => show({ interruptMode, pttPressed: false }),
    // A press before the call is connected, or in another mode, is ignored and not remembered.
    pttPressStart() {
      const { interruptMode, callConnected } = store.getState();
      if (interruptMode === "ptt" && callConnected) show({ pttPressed: true, isUserStreaming: true });
    },
    pttPressEnd: () => show({ pttPressed: false, isUserStreaming: false }),
    dismissError: () => show({ error: "", errorKind: undefined }),
    async loadHistory() {},
    async playRoundAudio() {},
    setPlanBoardOpen: plan.setPlanBoardOpen,
    getAudioPlayedMs: spokenMs,
    // How many characters the voice has reached: 1500 ms of speech give 25. It is not capped at
    // the reply's length.
    getAudioCeilChars: () => Math.floor(spokenMs() / CHAR_MS),
    // Swings between 0.05 and 0.25 during speech, in place of a measured loudness.
    getPlaybackRms: () => (store.getState().isTtsPlaying ? 0.15 + 0.1 * Math.sin(clock.now() / 90) : 0),
    // The script holds one question, so its id is not needed. The delay stands for the way to a
    // server.
    async sendBoardAnswer(_questionId, chosen) {
      await sleep(clock, 700);
      board.applyBoardUpdate({ board: judged(chosen) });
      return true;
    },
  };

  // `show` is handed out as well, so a caller can put the call into a state that the script does
  // not reach.
  return { operations, getState: store.getState, subscribe: store.subscribe, show };
}

/** Begins with its screen. */
export function useScriptedCall(): RealtimeSessionHandle {
  // The initialiser runs once per mounted screen; a call made on each render would lose its store.
  const [call] = useState(() => createScriptedCall());
  // Leaving the screen ends the call, which keeps sleeps still running from writing afterwards.
  useEffect(() => {
    void call.operations.startCall();
    return () => void call.operations.endCall();
  }, [call]);
  return useCallHandle(call);
}
