import { AxiosError } from "axios";
import type { LexiconReviewOption, ReviewContentStatus } from "@/features/words/lexiconTypes";
import { type ReviewWord, readReviewWord } from "@/features/words/reviewWord";
import { scriptedClock } from "@/platform/scriptedClock";
import type { ReviewSessionParams } from "@/routes";
import { createAnswerOutbox, type ReviewAnswer } from "./answerOutbox";
import { createReviewSession } from "./reviewSession";

const LEXICON = 7;
const BATCH = 3;

export const cardsFrom = (words: string[]): ReviewWord[] =>
  words.map((word) => readReviewWord({ id: word, word }));

/** For tests: a server that holds words to review, a device that keeps its data, and time that stands still. */
export function scriptedReview(words: string[]) {
  const clock = scriptedClock();
  const stored = new Map<string, string>();
  const due = new Set(words);
  const counted: (ReviewAnswer & { key: string })[] = [];
  const tasks = new Map<string, { session: string; words: string[]; offset: number }>();
  const log: string[] = [];
  let lastId = 0;

  const server = {
    isOnline: true,
    /** It does what is asked, but the answer is lost on the way. */
    losesAnswers: false,
    saveMs: 0,
    refuses: undefined as Error | undefined,
    option: {} as Partial<LexiconReviewOption>,
    newWords: [] as string[],
    /** to be learned today, in other wordbooks */
    wordsElsewhere: 0,
    change: (status: ReviewContentStatus): ReviewContentStatus => status,
    forgetSessions: () => tasks.clear(),
  };
  const cut = () => new AxiosError("Network Error", "ERR_NETWORK");

  /** Only the latest one still runs: the others were closed. */
  let runs = 0;
  const stopped = new Promise<never>(() => {});

  function outbox() {
    runs += 1;
    const run = runs;
    return createAnswerOutbox(
      {
        onArrival: () => log.push("late"),
        async send(answer, key) {
          if (run !== runs) return stopped;
          if (!server.isOnline) throw cut();
          if (server.refuses) throw server.refuses;
          if (!counted.some((one) => one.key === key)) counted.push({ ...answer, key });
          const isDone = answer.result === "remembered";
          if (isDone) due.delete(answer.word);
          if (server.saveMs) await new Promise<void>((done) => clock.after(server.saveMs, done));
          if (server.losesAnswers) throw cut();
          return run === runs ? { results: [{ word: answer.word, continue_review: !isDone }] } : stopped;
        },
      },
      {
        clock,
        store: {
          getItem: async (name) => stored.get(name) ?? null,
          setItem: async (name, text) => void stored.set(name, text),
          removeItem: async (name) => void stored.delete(name),
        },
        account: () => account.name,
        createKey: () => {
          lastId += 1;
          return `key-${lastId}`;
        },
        whenPossible: () => {},
      },
    );
  }
  const account = { name: "mei" };

  async function startContent(sessionId = "", offset = 0) {
    log.push(`start ${sessionId || "anew"} ${offset}`);
    if (!server.isOnline) throw cut();
    const before = [...tasks.values()].find(({ session }) => session === sessionId);
    if (sessionId && !before) throw new Error("session_not_found");
    lastId += 1;
    const session = before?.session ?? `session-${lastId}`;
    const all = before?.words ?? [...due];
    tasks.set(`task-${lastId}`, { session, words: all, offset });
    return {
      task_id: `task-${lastId}`,
      session_id: session,
      total_words: all.length,
      review_batch_size: BATCH,
      review_batch_trigger_at: 2,
    };
  }

  async function getStatus(taskId: string): Promise<ReviewContentStatus> {
    if (!server.isOnline) throw cut();
    const task = tasks.get(taskId);
    if (!task) throw new Error("session_not_found");
    const end = task.offset + BATCH;
    return server.change({
      status: "completed",
      session_id: task.session,
      total_words: task.words.length,
      articles: [{ words: cardsFrom(task.words.slice(task.offset, end)) }],
      has_more: end < task.words.length,
      next_batch_offset: Math.min(end, task.words.length),
    });
  }

  /** Opens the app: what was in memory is gone. */
  async function open(params: ReviewSessionParams = {}) {
    const box = outbox();
    void box.sendWaiting();
    const task = params.taskId ? undefined : await startContent().catch(() => undefined);
    const session = createReviewSession(
      {
        taskId: task?.task_id,
        sessionId: task?.session_id,
        totalWords: task?.total_words,
        batchSize: BATCH,
        triggerAt: 2,
        lexiconId: LEXICON,
        ...params,
      },
      {
        clock,
        outbox: box,
        startContent,
        getStatus,
        getOptions: async () => [{ lexicon_id: LEXICON, ...server.option } as LexiconReviewOption],
        async releaseNewWords(_, count) {
          const released = server.newWords.splice(0, count);
          for (const word of released) due.add(word);
          return { releasedCount: released.length };
        },
        fetchLatestXpLedgerId: async () => 0,
        countWordsLeft: async () => server.wordsElsewhere + due.size,
        sumReviewXpSince: async () => 2 * counted.filter(({ result }) => result === "remembered").length,
        onFirstCards: (cards) => log.push(`first cards ${cards.length}`),
        onSessionComplete: () => log.push("complete"),
        tellGenerationFailed: (message) => log.push(`told ${message}`),
        tellFailure: (_, fallback) => log.push(`told ${fallback}`),
        watchFailures: () => (code) => log.push(code),
      },
    );
    const close = session.open();
    await clock.pass(0);
    const state = () => session.store.getState();
    const word = () => state().cards[state().currentIndex]?.word;
    /** Answers the card on show and goes on to the next. */
    async function review(known = true) {
      session.handleKnowClick(known);
      await clock.pass(0);
      session.handleNext();
      await clock.pass(0);
    }
    return { ...session, close, state, word, review };
  }

  return { clock, server, account, counted, log, open };
}
