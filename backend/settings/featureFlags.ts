import type { FastifyInstance } from "fastify";
import { part, type World } from "../world";

interface FeatureFlag {
  key: string;
  enabled: boolean;
  beta: boolean;
}

const KEYS = ["guide", "wordsnap", "assessment", "reading", "speaking", "express", "league", "celebration"];

export function featureFlags(world: World): FeatureFlag[] {
  return part(world, "featureFlags", () => KEYS.map((key) => ({ key, enabled: true, beta: false })));
}

export function featureFlagsArea(app: FastifyInstance, world: World) {
  app.get("/api/public/config/v1/feature-flags", () => ({ mobile: featureFlags(world) }));
}
