import type { FastifyInstance } from "fastify";
import { changeSettings } from "../settings/settings";
import type { World } from "../world";

/** The guide that sets up goals, level, words and plan in one go. */
export function guideArea(app: FastifyInstance, world: World) {
  app.post("/api/front/assessment/v1/guide/skip", (request) => {
    changeSettings(world, world.signedIn(request), { guideStatus: "skipped" });
    return {};
  });
}
