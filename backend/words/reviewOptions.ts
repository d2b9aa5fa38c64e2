import type { FastifyInstance } from "fastify";
import { ok } from "../replies";
import type { World } from "../world";
import { lexiconsToday } from "./lexiconDay";
import { inLanguage } from "./lexiconShelf";

/** The wordbooks that are reviewed, each with what there is to do today. */
export function reviewOptionsArea(app: FastifyInstance, world: World) {
  app.get("/compat/api/lexicons/review-options", (request) => {
    const account = world.signedIn(request);
    const lexicons = lexiconsToday(world, account).map((today) => ({
      lexicon_id: today.lexicon.id,
      code: today.lexicon.code,
      name: inLanguage(request, today.lexicon.name),
      ...countsOf(today),
    }));
    return ok({ lexicons });
  });
}

function countsOf(today: ReturnType<typeof lexiconsToday>[number]) {
  const { setting, waiting, due, done, repeated, learned, left, total, isFinished, counts, required } = today;
  const { along = { required: 0, completed: 0 } } = today;
  return {
    /** with what is done by now */
    today_due_count: due.length + done.length,
    today_required_count: counts.reviewTotal + along.required,
    completed_count: repeated.length + along.completed,
    new_words_goal: counts.newTotal,
    new_words_completed: learned.length,
    total_required: required + along.required,
    total_completed: isFinished && !today.along ? total : repeated.length + learned.length + along.completed,
    unreleased_count: waiting.length,
    daily_new_word_limit: setting.newWordsADay,
    remaining_cap: left,
    task_status:
      due.length > 0 ? "in_progress" : waiting.length > 0 && left > 0 ? "waiting_new_words" : "completed",
  };
}
