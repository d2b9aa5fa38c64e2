import { existsSync } from "node:fs";
import { request as passOn } from "node:http";
import { connect } from "node:net";
import { join } from "node:path";
import fastifyStatic from "@fastify/static";
import type { FastifyInstance, FastifyReply, FastifyRequest } from "fastify";
import { isApiCall, isOwnName } from "./replies";

/**
 * The app's pages come from a folder with a build, or from the development server at a port. Beside a build there may
 * be one of the gallery of controls, which then stands at /gallery.
 */
export type Pages = { folder: string; gallery?: string } | { port: number };

export async function servePages(app: FastifyInstance, pages: Pages) {
  if ("folder" in pages) await serveBuild(app, pages);
  else serveDevelopment(app, pages.port);
}

function refuse(request: FastifyRequest, reply: FastifyReply) {
  return reply
    .status(404)
    .send({ code: 404, message: `Nothing answers ${request.method} ${request.url}`, data: null });
}

async function serveBuild(app: FastifyInstance, { folder, gallery }: { folder: string; gallery?: string }) {
  await app.register(fastifyStatic, {
    root: folder,
    preCompressed: true,
    cacheControl: false,
    setHeaders: (response, path) => {
      const named = path.includes("/_expo/static/");
      response.setHeader("cache-control", named ? "max-age=31536000, immutable" : "no-cache");
    },
  });
  if (gallery) app.get("/gallery", (_request, reply) => reply.sendFile("index.html", gallery));
  app.setNotFoundHandler((request, reply) => {
    const [path = ""] = request.url.split("?");
    // The plug-in takes two folders as well, but then finds no file in the first that was not compressed.
    if (gallery && existsSync(join(gallery, path))) return reply.sendFile(path, gallery);
    return request.method === "GET" && request.headers.accept?.includes("text/html")
      ? reply.sendFile("index.html")
      : refuse(request, reply);
  });
}

function serveDevelopment(app: FastifyInstance, port: number) {
  app.setNotFoundHandler((request, reply) => {
    if (isApiCall(request.url)) return refuse(request, reply);
    reply.hijack();
    const { method, url, headers } = request.raw;
    const onward = passOn({ port, method, path: url, headers }, (answer) => {
      reply.raw.writeHead(answer.statusCode ?? 502, answer.headers);
      answer.pipe(reply.raw);
    });
    onward.on("error", () => reply.raw.writeHead(502).end("The development server does not answer yet."));
    request.raw.pipe(onward);
  });

  // Fast refresh talks to the development server over sockets.
  app.server.on("upgrade", ({ method, url, headers: { host }, rawHeaders }, socket, head) => {
    if (isApiCall(url)) return;
    if (!isOwnName(host)) return socket.destroy();
    const onward = connect(port, "localhost", () => {
      const headers = rawHeaders.map((value, index) => value + (index % 2 ? "\r\n" : ": ")).join("");
      onward.write(`${method} ${url} HTTP/1.1\r\n${headers}\r\n`);
      onward.write(head);
      socket.pipe(onward).pipe(socket);
    });
    onward.on("error", () => socket.destroy());
    socket.on("error", () => onward.destroy());
  });
}
