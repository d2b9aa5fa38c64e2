/*
 * Plays out a conversation by writing timed steps into a store, which the hook at the end connects
 * to a component. Speech and typed text each open a turn and lead to the same reply, which is
 * typed out, added to the rounds and then spoken to its end. `turn` is what cancels: beginning,
 * interrupting or ending raises it, and the recording loop and the reply stop once their own
 * number is no longer the current one. All waiting and all times go through the clock passed in,
 * so a caller can supply its own.
 */
import { useState, useSyncExternalStore } from "react";
import { createStore } from "zustand/vanilla";
import { type Clock, sleep, systemClock } from "@/platform/clock";
import { NEW_PRACTICE, type PracticeSessionHandle, type PracticeSessionState } from "./practiceHandle";
import type { PracticeRound } from "./practiceRounds";

// A chat without a server, a microphone or a sound, for the gallery and for tests of what draws it.

const SAID = "I would like a cup of coffee and something small to eat";
const REPLY =
  "A coffee and something small, lovely! We have fresh croissants today, and a lemon cake that my sister made. " +
  "Would you like to sit outside?\n\nTip: you can also say *I'll have a coffee, please*.";
/**
 * Milliseconds a spoken character takes. It sets both how long the reply is spoken and how many
 * characters count as heard.
 */
const CHAR_MS = 55;
const MINUTE = 60_000;

/**
 * `before` itself is not included: 20 rounds before 46 have the ids 26 to 45, the oldest first.
 */
const earlierRounds = (count: number, before: number, now: number): PracticeRound[] =>
  Array.from({ length: count }, (_, index) => {
    const id = before - count + index;
    // Ten rounds share a session: 31 to 40 are in `talk-4`, and 31, the first of them, has no user
    // text. Within a page the rounds lie seven minutes apart.
    return {
      id,
      roundSeq: id,
      turn: id,
      turnId: `turn-${id}`,
      sessionId: `talk-${Math.ceil(id / 10)}`,
      userText: id % 10 === 1 ? "" : `Could you tell me more about number ${id}?`,
      aiText: `Of course. Number ${id} is where the harbour begins, and the small boats leave from there at nine.`,
      audioUrl: "/scripted.mp3",
      createdAt: new Date(now - (before + 40 - id) * 7 * MINUTE).toISOString(),
    };
  });

/** `history` is how many rounds there have been. */
export function createScriptedPractice({ history = 45 } = {}, clock: Clock = systemClock) {
  const store = createStore<PracticeSessionState>(() => NEW_PRACTICE);
  const show = store.setState;
  let turn = 0;
  let speechStartedAt = 0;
  let replayStartedAt = 0;

  const isCurrent = (own: number) => own === turn;
  const spokenMs = () => (store.getState().isTtsPlaying ? clock.now() - speechStartedAt : 0);
  const idle = { showLiveTurn: false, textSending: false, isAwaitingAiResponse: false, stage: "" } as const;

  // Live rounds are numbered on from the history: with 45 earlier ones, turn 1 becomes round 46.
  // `loadHistory` relies on this to tell the two kinds apart.
  function append(userText: string, aiText: string) {
    const round = {
      userText,
      aiText,
      turn: turn + history,
      turnId: `live-${turn}`,
      audioUrl: "/scripted.mp3",
    };
    const createdAt = new Date(clock.now()).toISOString();
    show(({ rounds }) => ({ rounds: [...rounds, { ...round, id: history + turn, createdAt }] }));
  }

  // Needs the number of its turn, and compares it after each wait while the reply is being typed,
  // so that an interrupted reply writes nothing more over the turn that followed.
  async function reply(own: number, userText: string) {
    show({ stage: "PROCESSING", isAwaitingAiResponse: true, liveTurnId: `live-${own}` });
    await sleep(clock, 900);
    if (!isCurrent(own)) return;
    speechStartedAt = clock.now();
    show({ isTtsPlaying: true });
    for (let length = 0; length < REPLY.length; length += 12) {
      show({ currentAiText: REPLY.slice(0, length + 12) });
      await sleep(clock, 100);
      if (!isCurrent(own)) return;
    }
    // The round is in the list before the live texts are emptied, so the reply is not missing from
    // the state in between.
    append(userText, REPLY);
    show({ ...idle, currentAiText: "", currentUserText: "" });
    // Typing takes 100 ms for 12 characters, speaking them 660 ms, so the voice goes on after the
    // text is complete. This waits for what is left of it.
    await sleep(clock, Math.max(0, REPLY.length * CHAR_MS - spokenMs()));
    if (isCurrent(own)) show({ isTtsPlaying: false });
  }

  // Returns the number of the new turn, which the caller keeps to find out after a wait whether it
  // is still the current one.
  const begin = () => {
    turn += 1;
    show({ error: "", errorKind: undefined, showLiveTurn: true, currentAiText: "", currentUserText: "" });
    return turn;
  };

  const operations: Omit<PracticeSessionHandle, keyof PracticeSessionState> = {
    setTextDraft: (textDraft) => show({ textDraft }),
    async startPractice() {
      const own = begin();
      show({ isPracticeActive: true, isPracticeConnecting: true, stage: "LISTENING", isTtsPlaying: false });
      await sleep(clock, 300);
      if (!isCurrent(own)) return;
      const startedAt = clock.now();
      show({ isPracticeConnecting: false, isRecording: true });
      const words = SAID.split(" ");
      // Adds a word every 250 ms until `stopPractice` ends the recording or another turn begins.
      // Past the last word, `slice` just returns the whole sentence.
      for (let count = 1; isCurrent(own) && store.getState().isRecording; count += 1) {
        // Whole seconds only: 2750 ms are shown as 2000.
        const recordingDurationMs = Math.floor((clock.now() - startedAt) / 1000) * 1000;
        show({ currentUserText: words.slice(0, count).join(" "), recordingDurationMs });
        await sleep(clock, 250);
      }
    },
    async stopPractice() {
      // No new turn here: what was said and its reply belong to the one that `startPractice`
      // opened.
      const own = turn;
      const hasSpoken = store.getState().isRecording;
      show({
        isPracticeActive: false,
        isPracticeConnecting: false,
        isRecording: false,
        recordingDurationMs: 0,
      });
      // Stopped before the recording began. Raising the turn keeps a `startPractice` that is still
      // connecting from switching the recording on afterwards.
      if (!hasSpoken) {
        turn += 1;
        show(idle);
        return;
      }
      show({ stage: "STREAMING_STT", isVoiceTurnProcessing: true });
      await sleep(clock, 500);
      show({ isVoiceTurnProcessing: false, currentUserText: SAID });
      if (isCurrent(own)) await reply(own, SAID);
    },
    interruptResponse({ preserveLiveSlot = false } = {}) {
      const { currentUserText, currentAiText } = store.getState();
      // What has been typed so far is kept as a round. This has to come before the turn is raised,
      // because `append` takes its ids from it. After a complete reply the text is empty, so
      // nothing is added twice.
      if (currentAiText) append(currentUserText, currentAiText);
      turn += 1;
      show({ ...idle, isTtsPlaying: false, currentAiText: "", showLiveTurn: preserveLiveSlot });
    },
    async sendText(text) {
      const message = (text ?? store.getState().textDraft).trim();
      if (!message || store.getState().textSending) return;
      const own = begin();
      show({ textSending: true, textDraft: "", currentUserText: message });
      await reply(own, message);
    },
    async loadHistory(before = 0) {
      show(before ? { historyLoadingMore: true } : { isLoadingHistory: true });
      await sleep(clock, 600);
      // With a history of 45, the first page ends before 46 and holds 26 to 45. The next calls,
      // with 26 and then 6, bring 6 to 25 and 1 to 5; then `end - count` is 1 and there is no
      // more.
      const end = before || history + 1;
      const count = Math.min(20, end - 1);
      const page = earlierRounds(count, end, clock.now());
      // An older page goes in front of what is there. A first load replaces the earlier rounds but
      // keeps the live ones, whose ids are above `history`.
      show(({ rounds }) => ({
        rounds: before ? [...page, ...rounds] : [...page, ...rounds.filter(({ id = 0 }) => id > history)],
        historyHasMore: end - count > 1,
        historyLoadingMore: false,
        isLoadingHistory: false,
      }));
      return count;
    },
    async playRoundAudio(key) {
      const { playingRoundKey, loadingRoundKey } = store.getState();
      // The same key again, while its audio loads or plays, means stop.
      const isStopping = key === playingRoundKey || key === loadingRoundKey;
      show({
        playingRoundKey: undefined,
        loadingRoundKey: isStopping ? undefined : key,
        isTtsPlaying: false,
      });
      if (isStopping) return;
      await sleep(clock, 400);
      // Another round was chosen, or this one stopped, while it was loading.
      if (store.getState().loadingRoundKey !== key) return;
      replayStartedAt = clock.now();
      show({ playingRoundKey: key, loadingRoundKey: undefined, isTtsPlaying: true });
      await sleep(clock, 5000);
      if (store.getState().playingRoundKey === key) show({ playingRoundKey: undefined, isTtsPlaying: false });
    },
    stopRoundAudio(key) {
      const { playingRoundKey, loadingRoundKey } = store.getState();
      // A round that is neither playing nor loading must not silence another.
      if (key !== playingRoundKey && key !== loadingRoundKey) return;
      show({ playingRoundKey: undefined, loadingRoundKey: undefined, isTtsPlaying: false });
    },
    getReplayAudioPlayedMs: () => (store.getState().playingRoundKey ? clock.now() - replayStartedAt : 0),
    getAudioPlayedMs: spokenMs,
    // After 1100 ms of speech, 20 characters have been heard.
    getAudioCeilChars: () => Math.floor(spokenMs() / CHAR_MS),
    // Swings between 0.05 and 0.25 while something plays.
    getPlaybackRms: () => (store.getState().isTtsPlaying ? 0.15 + 0.1 * Math.sin(clock.now() / 90) : 0),
    async sendBoardAnswer() {
      await sleep(clock, 500);
      return true;
    },
    dismissError: () => show({ error: "", errorKind: undefined }),
    async resumeSession() {},
    async endSession() {
      // Lets a reply or a recording that is still running find itself outdated.
      turn += 1;
      show({ ...idle, isPracticeActive: false, isPracticeConnecting: false, isRecording: false });
    },
  };

  return { ...operations, getState: store.getState, subscribe: store.subscribe, show };
}

export function useScriptedPractice(options?: { history?: number }): PracticeSessionHandle {
  // Made once, for the life of the component, so later changes of `options` have no effect.
  const [practice] = useState(() => {
    const created = createScriptedPractice(options);
    void created.loadHistory();
    return created;
  });
  // Takes out what the handle does not have; what remains are the operations, joined with the
  // current state.
  const { getState, subscribe, show: _, ...operations } = practice;
  return { ...useSyncExternalStore(subscribe, getState), ...operations };
}
