import { request as passOn } from "node:http";
import { connect } from "node:net";
import fastifyStatic from "@fastify/static";
import type { FastifyInstance } from "fastify";
import type { Pages } from "./server";

export async function servePages(app: FastifyInstance, pages?: Pages) {
  if (pages && "folder" in pages) {
    await app.register(fastifyStatic, {
      root: pages.folder,
      setHeaders: (reply, path) =>
        reply.setHeader(
          "cache-control",
          path.includes("/_expo/static/") ? "max-age=31536000, immutable" : "no-cache",
        ),
    });
  }
  app.setNotFoundHandler((request, reply) => {
    const isPage = request.method === "GET" && request.headers.accept?.includes("text/html");
    if (pages && "port" in pages && !/^\/(compat\/)?api\//.test(request.url)) {
      reply.hijack();
      const { method, url, headers } = request.raw;
      const onward = passOn({ port: pages.port, method, path: url, headers }, (answer) => {
        reply.raw.writeHead(answer.statusCode ?? 502, answer.headers);
        answer.pipe(reply.raw);
      });
      onward.on("error", () => reply.raw.writeHead(502).end("The development server does not answer yet."));
      request.raw.pipe(onward);
      return;
    }
    if (pages && "folder" in pages && isPage) return reply.sendFile("index.html");
    return reply
      .status(404)
      .send({ code: 404, message: `Nothing answers ${request.method} ${request.url}`, data: null });
  });
  if (pages && "port" in pages) passOnSockets(app, pages.port);
}

/** Fast refresh talks to the development server over sockets. */
function passOnSockets(app: FastifyInstance, port: number) {
  app.server.on("upgrade", (request, socket, head) => {
    if (/^\/(compat\/)?api\//.test(request.url ?? "")) return;
    const onward = connect(port, "localhost", () => {
      const lines = request.rawHeaders.flatMap((value, index, all) =>
        index % 2 === 0 ? [`${value}: ${all[index + 1]}`] : [],
      );
      onward.write(`${request.method} ${request.url} HTTP/1.1\r\n${lines.join("\r\n")}\r\n\r\n`);
      onward.write(head);
      socket.pipe(onward).pipe(socket);
    });
    onward.on("error", () => socket.destroy());
    socket.on("error", () => onward.destroy());
  });
}
