import type { FastifyInstance, FastifyRequest } from "fastify";
import { DAY, dayOf } from "../days";
import type { Account, World } from "../world";
import { knownIn } from "./lexiconShelf";

/** How the wordbooks get on, day by day. */
export function lexiconProgressArea(app: FastifyInstance, world: World) {
  app.get("/api/front/gamification/v1/lexicon-growth-trend", (request) =>
    growth(request, world.signedIn(request)),
  );

  /** How many words were added and mastered on each of the last seven days. */
  function growth(request: FastifyRequest, account: Account) {
    const lexiconId = Number((request.query as { lexiconId?: string }).lexiconId);
    const known = knownIn(world, account, lexiconId);
    const mastered = known.filter(({ status }) => status === "mastered");
    const today = dayOf(account, world.now());
    const points = [6, 5, 4, 3, 2, 1, 0].map((ago, dayIndex) => {
      const date = dayOf(account, world.now() - ago * DAY);
      return {
        date,
        dayIndex,
        knownGain: known.filter(({ createdAt }) => dayOf(account, createdAt) === date).length,
        masteredGain: mastered.filter(
          ({ review, createdAt }) => dayOf(account, review?.last ?? createdAt) === date,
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
