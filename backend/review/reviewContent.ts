import type { FastifyInstance } from "fastify";
import { definitionOf } from "../dictionary/dictionary";
import { examplesOf } from "../dictionary/examples";
import { phoneticsOf } from "../dictionary/phonetics";
import { ok, Refusal } from "../replies";
import { currentSpace } from "../settings/learningSpaces";
import { dueWords, MY_WORDS } from "../words/lexiconShelf";
import { findKnown, knownWords } from "../words/wordShelf";
import type { Account, World } from "../world";

const BATCH = 5;
/** So many answers into a batch the next one is asked for. */
const TRIGGER = 3;
/** Writing the cards takes its time. */
const WAIT_PER_WORD = 800;

interface Task {
  session: string;
  words: string[];
  offset: number;
  size: number;
  startedAt: number;
}

/** The cards of a review are written batch by batch; the app asks again until they are there. */
export function reviewContentArea(app: FastifyInstance, world: World) {
  const tasks = new Map<string, Task>();

  app.get("/compat/api/vocabulary/review-content", (request) => {
    const account = world.signedIn(request);
    const query = request.query as Record<string, string | undefined>;
    const before = [...tasks.values()].find(({ session }) => session === query.session_id);
    const words = before?.words ?? dueWords(world, account, Number(query.lexicon_id ?? MY_WORDS));
    const id = String(world.nextId());
    const session = before?.session ?? `review-${id}`;
    const size = Number(query.batch_size) || BATCH;
    tasks.set(id, { session, words, offset: Number(query.batch_offset) || 0, size, startedAt: world.now() });
    return ok({
      task_id: id,
      session_id: session,
      total_words: words.length,
      review_batch_size: size,
      review_batch_trigger_at: TRIGGER,
    });
  });

  app.get("/compat/api/vocabulary/review-content-status", (request) => {
    const account = world.signedIn(request);
    const task = tasks.get(String((request.query as { task_id?: string }).task_id));
    if (!task)
      throw new Refusal("This review is over.", "本次复习已结束。", { errorCode: "session_not_found" });
    const words = task.words.slice(task.offset, task.offset + task.size);
    const ready = Math.floor((world.now() - task.startedAt) / WAIT_PER_WORD);
    const next = task.offset + words.length;
    const state = { session_id: task.session, processed_words: ready, total_words: words.length };
    if (ready < words.length) {
      const progress = Math.round((ready / words.length) * 100);
      return ok({ ...state, status: "processing", progress, current_word: words[ready] });
    }
    return ok({
      ...state,
      status: "completed",
      progress: 100,
      processed_words: words.length,
      articles: [{ words: words.map((word) => card(account, word)) }],
      has_more: next < task.words.length,
      next_batch_offset: next,
      enrichment_status: "completed",
    });
  });

  function card(account: Account, word: string) {
    const known = findKnown(knownWords(world, account), word);
    const examples = examplesOf(word);
    const contexts = (known?.encounters ?? []).toReversed().map((met) => ({
      context: met.context,
      context_meaning: met.contextMeaning,
      title: met.title,
      domain: met.domain,
      url: met.url,
    }));
    return {
      id: known?.id,
      word,
      definition: definitionOf(word, currentSpace(world, account).support_locale),
      phonetics: phoneticsOf(word),
      streak: known?.review?.streak ?? 0,
      context_meaning: contexts[0]?.context_meaning ?? "",
      example: contexts[0]?.context ?? examples[0],
      original_context: contexts.at(-1),
      personal_contexts: contexts.map((context, place) => ({ ...context, encounter_id: place + 1 })),
      more_examples: examples,
      platform_examples: [],
    };
  }
}
