import type { FastifyInstance, FastifyRequest } from "fastify";
import { dayFrom, dayOf } from "../days";
import type { Account, World } from "../world";
import { knownIn } from "./lexiconShelf";

/** How the wordbooks get on, day by day. */
export function lexiconProgressArea(app: FastifyInstance, world: World) {
  app.get("/api/front/gamification/v1/lexicon-growth-trend", (request) =>
    growth(request, world.signedIn(request)),
  );

  /** How many words were begun and mastered on each of the last seven days. */
  function growth(request: FastifyRequest, account: Account) {
    const lexiconId = Number((request.query as { lexiconId?: string }).lexiconId);
    // Nobody had to learn the familiar ones.
    const started = knownIn(world, account, lexiconId).filter(({ status }) => status !== "familiar");
    const mastered = started.filter(({ status }) => status === "mastered");
    const startDays = started.map(({ released, startedAt, createdAt }) =>
      released?.lexiconId === lexiconId ? released.day : dayOf(account, startedAt ?? createdAt),
    );
    const masteryDays = mastered.map(({ masteredAt, createdAt }) => dayOf(account, masteredAt ?? createdAt));
    const today = dayOf(account, world.now());
    const points = [6, 5, 4, 3, 2, 1, 0].map((ago, dayIndex) => {
      const date = dayFrom(today, -ago);
      return {
        date,
        dayIndex,
        knownGain: startDays.filter((day) => day === date).length,
        masteredGain: masteryDays.filter((day) => day === date).length,
        isToday: ago === 0,
      };
    });
    const sum = (gains: number[]) => gains.reduce((total, gain) => total + gain, 0);
    return {
      lexiconId,
      windowDays: points.length,
      points,
      knownDelta: sum(points.map(({ knownGain }) => knownGain)),
      masteredDelta: sum(points.map(({ masteredGain }) => masteredGain)),
      // One day alone is no curve.
      hasEnoughData: [...startDays, ...masteryDays].some((day) => day < today),
      knownTotal: started.length,
      masteredTotal: mastered.length,
    };
  }
}
