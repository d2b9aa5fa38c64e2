import { type IncomingMessage, ServerResponse } from "node:http";
import type { Socket } from "node:net";
import type { FastifyInstance, FastifyRequest } from "fastify";
import { type WebSocket, WebSocketServer } from "ws";
import { isApiCall, Refusal } from "./replies";

const upgrades = new WeakMap<IncomingMessage, { socket: Socket; head: Buffer; response: ServerResponse }>();

/** Web sockets come in like requests, so that what holds for requests, faults included, holds for them too. */
export function routeSockets(app: FastifyInstance) {
  app.server.on("upgrade", (request, socket: Socket, head) => {
    if (!isApiCall(request.url)) return;
    const response = new ServerResponse(request);
    response.shouldKeepAlive = false;
    response.assignSocket(socket);
    response.on("finish", () => socket.end());
    socket.on("error", () => socket.destroy());
    upgrades.set(request, { socket, head, response });
    app.routing(request, response);
  });
}

/** `admit` may refuse; it gives what to do with the open socket. */
export function socketRoute(
  app: FastifyInstance,
  path: string,
  admit: (request: FastifyRequest) => (socket: WebSocket) => void,
) {
  const server = new WebSocketServer({ noServer: true });
  app.addHook("preClose", async () => {
    for (const client of server.clients) client.terminate();
  });
  app.get(path, async (request, reply) => {
    const upgrade = upgrades.get(request.raw);
    if (!upgrade)
      throw new Refusal("Only web sockets are answered here.", "此处只接受 WebSocket 连接。", {
        status: 426,
      });
    const onOpen = admit(request);
    reply.hijack();
    upgrade.response.detachSocket(upgrade.socket);
    server.handleUpgrade(request.raw, upgrade.socket, upgrade.head, (socket) => {
      // A frame that cannot be read ends this connection, and nothing else.
      socket.on("error", (error) => console.error(`A socket at ${path} has failed.`, error));
      onOpen(socket);
    });
  });
}
