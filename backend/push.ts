import type { ServerResponse } from "node:http";
import type { FastifyInstance } from "fastify";

/**
 * Push messages for browsers. The app keeps GET /control/push open, a stream of server-sent events; each event's
 * data is the JSON of one notification. POST /control/push with the same JSON sends one to every open page.
 */
export interface PushMessage {
  title: string;
  body: string;
  data: Record<string, unknown>;
  /** The category whose action buttons belong to it, "VOICE_INVITE" for a call. */
  categoryId?: string;
  /** The learner has already answered outside the app: "tap", or the id of an action button. */
  action?: string;
}

export function pushChannel(app: FastifyInstance) {
  const pages = new Set<ServerResponse>();

  app.get("/control/push", (request, reply) => {
    reply.hijack();
    reply.raw.writeHead(200, { "content-type": "text/event-stream", "cache-control": "no-store" });
    reply.raw.write(": open\n\n");
    pages.add(reply.raw);
    request.raw.on("close", () => pages.delete(reply.raw));
  });

  return (message: PushMessage) => {
    for (const page of pages) page.write(`data: ${JSON.stringify(message)}\n\n`);
    return pages.size;
  };
}
