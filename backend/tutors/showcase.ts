import { existsSync, readFileSync } from "node:fs";
import { join } from "node:path";
import type { FastifyInstance } from "fastify";
import { sendSound } from "../voice/sounds";

const FOLDER = join(__dirname, "../content/showcase/v1");
const TYPES: Record<string, string> = { jpg: "image/jpeg", mp4: "video/mp4" };

/** The host that has the pictures and sounds with which the tutors introduce themselves. */
export function showcaseArea(app: FastifyInstance) {
  app.get("/landing/showcase/v1/:kind/:tutor/:file", (request, reply) => {
    const { kind, tutor, file } = request.params as Record<"kind" | "tutor" | "file", string>;
    const [, ending = ""] = /^[a-z]+(?:-\d+)?\.(jpg|mp4)$/.exec(file) ?? [];
    const path = join(FOLDER, kind, tutor, file);
    const isName = [kind, tutor].every((part) => /^[a-z]+$/.test(part));
    if (!ending || !isName || !existsSync(path)) return reply.callNotFound();
    reply.header("cache-control", "max-age=3600");
    return sendSound(request, reply, readFileSync(path), TYPES[ending]);
  });
}
