import type { FastifyInstance, FastifyRequest } from "fastify";
import { asWritten } from "../dictionary/asWritten";
import { ok, Refusal } from "../replies";
import { currentSpace } from "../settings/learningSpaces";
import { lexiconsToday } from "../words/lexiconDay";
import { MY_WORDS } from "../words/lexiconShelf";
import type { Account, World } from "../world";
import { cardWriter } from "./reviewCards";

const BATCH = 5;
/** So many answers into a batch the next one is asked for. */
const TRIGGER = 3;
/** Writing the cards takes its time. */
const WAIT_PER_WORD = 800;
/** Their translations follow while the learner is at the first ones. */
const WAIT_FOR_TRANSLATIONS = 10_000;

interface Task {
  accountId: number;
  session: string;
  lexiconId: number;
  words: string[];
  offset: number;
  size: number;
  startedAt: number;
}

/** The cards of a review are written batch by batch; the app asks again until they are there. */
export function reviewContentArea(app: FastifyInstance, world: World) {
  /** Until the next start of the server: whoever is in the middle of a review then begins another one. */
  const tasks = new Map<string, Task>();

  const sessionLost = () =>
    new Refusal("This review is over.", "本次复习已结束。", { errorCode: "session_not_found" });

  const findTask = (account: Account, isWanted: (task: Task, id: string) => boolean) => {
    const found = [...tasks].find(([id, task]) => task.accountId === account.id && isWanted(task, id));
    if (!found) throw sessionLost();
    return found[1];
  };

  app.get("/compat/api/vocabulary/review-content", (request) => {
    const account = world.signedIn(request);
    const query = request.query as Record<string, string | undefined>;
    const id = String(world.nextId());
    const { session, lexiconId, words } = query.session_id
      ? findTask(account, (task) => task.session === query.session_id)
      : newSession(account, id, Number(query.lexicon_id ?? MY_WORDS));
    tasks.set(id, {
      accountId: account.id,
      session,
      lexiconId,
      words,
      offset: Number(query.batch_offset) || 0,
      size: Number(query.batch_size) || BATCH,
      startedAt: world.now(),
    });
    return ok({
      task_id: id,
      session_id: session,
      total_words: words.length,
      review_batch_size: BATCH,
      review_batch_trigger_at: TRIGGER,
    });
  });

  const newSession = (account: Account, id: string, lexiconId: number) => ({
    session: `review-${id}`,
    lexiconId,
    words: wordsForToday(account, lexiconId),
  });

  /** What is due, of the learner's own words no more than they do in a day. Whoever has done them may go on. */
  function wordsForToday(account: Account, lexiconId: number): string[] {
    const today = lexiconsToday(world, account).find(({ lexicon }) => lexicon.id === lexiconId);
    if (!today) return [];
    const { due, done, along } = today;
    const goal = currentSpace(world, account).daily_review_goal;
    const most = goal > done.length ? goal - done.length : goal;
    const others = along?.due.slice(0, along.required - along.completed) ?? [];
    return [...others, ...due.slice(0, lexiconId === MY_WORDS ? most : undefined)].map(({ word }) => word);
  }

  app.get("/compat/api/vocabulary/review-content-status", (request: FastifyRequest) => {
    const account = world.signedIn(request);
    const wanted = (request.query as { task_id?: string }).task_id;
    const task = findTask(account, (_, id) => id === wanted);
    const words = task.words.slice(task.offset, task.offset + task.size);
    const elapsed = world.now() - task.startedAt;
    const ready = Math.min(words.length, Math.floor(elapsed / WAIT_PER_WORD));
    const next = task.offset + words.length;
    const state = {
      session_id: task.session,
      processed_words: task.offset + ready,
      total_words: task.words.length,
    };
    if (ready < words.length) {
      const progress = Math.round((ready / words.length) * 100);
      return ok({ ...state, status: "processing", progress, current_word: asWritten(words[ready] ?? "") });
    }
    const isTranslated = elapsed >= words.length * WAIT_PER_WORD + WAIT_FOR_TRANSLATIONS;
    const writeCard = cardWriter(world, request, task.lexiconId, isTranslated);
    return ok({
      ...state,
      status: "completed",
      progress: 100,
      articles: [{ words: words.map(writeCard) }],
      has_more: next < task.words.length,
      next_batch_offset: next,
      enrichment_status: isTranslated ? "completed" : "in_progress",
    });
  });
}
