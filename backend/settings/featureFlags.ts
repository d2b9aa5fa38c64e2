import type { FastifyInstance } from "fastify";
import { part, type World } from "../world";

interface FeatureFlag {
  key: string;
  enabled: boolean;
  beta: boolean;
}

const KEYS = ["guide", "celebration"];
/** What the Lab lets learners try. */
const BETA_KEYS = ["wordsnap", "assessment", "reading", "speaking", "express", "league"];

export function featureFlags(world: World): FeatureFlag[] {
  return part(world, "featureFlags", () =>
    [...KEYS, ...BETA_KEYS].map((key) => ({ key, enabled: true, beta: BETA_KEYS.includes(key) })),
  );
}

export function featureFlagsArea(app: FastifyInstance, world: World) {
  app.get("/api/public/config/v1/feature-flags", () => ({ mobile: featureFlags(world) }));
}
