import type { FastifyInstance, FastifyRequest } from "fastify";
import { DAY, dayOf } from "../days";
import { ok } from "../replies";
import type { Account, World } from "../world";
import { dueWords, enabledLexicons, knownIn } from "./lexiconShelf";

/** How the wordbooks get on, day by day. */
export function lexiconProgressArea(app: FastifyInstance, world: World) {
  app.get("/compat/api/lexicons/checkin/status", (request) => {
    const account = world.signedIn(request);
    const taking = enabledLexicons(world, account).filter(({ setting }) => setting.countsForCheckin);
    const isIdle = taking.every(({ lexicon }) => dueWords(world, account, lexicon.id).length === 0);
    return ok({
      global_checked_in: false,
      participating_lexicon_count: taking.length,
      all_participating_lexicons_idle: isIdle,
      manual_checkin_allowed: isIdle,
      lexicons: taking.map(({ lexicon }) => ({ lexicon_id: lexicon.id })),
    });
  });

  app.get("/api/front/gamification/v1/lexicon-growth-trend", (request) =>
    growth(request, world.signedIn(request)),
  );

  /** How many words were added and mastered on each of the last seven days. */
  function growth(request: FastifyRequest, account: Account) {
    const lexiconId = Number((request.query as { lexiconId?: string }).lexiconId);
    const known = knownIn(world, account, lexiconId);
    const mastered = known.filter(({ status }) => status === "mastered");
    const today = dayOf(request, world.now());
    const points = [6, 5, 4, 3, 2, 1, 0].map((ago, dayIndex) => {
      const date = dayOf(request, world.now() - ago * DAY);
      return {
        date,
        dayIndex,
        knownGain: known.filter(({ createdAt }) => dayOf(request, createdAt) === date).length,
        masteredGain: mastered.filter(
          ({ review, createdAt }) => dayOf(request, review?.last ?? createdAt) === date,
        ).length,
        isToday: date === today,
      };
    });
    const sum = (gains: number[]) => gains.reduce((total, gain) => total + gain, 0);
    return {
      lexiconId,
      windowDays: points.length,
      points,
      knownDelta: sum(points.map(({ knownGain }) => knownGain)),
      masteredDelta: sum(points.map(({ masteredGain }) => masteredGain)),
      hasEnoughData: points.filter(({ knownGain }) => knownGain > 0).length > 1,
      knownTotal: known.length,
      masteredTotal: mastered.length,
    };
  }
}
