import { randomBytes } from "node:crypto";
import multipart from "@fastify/multipart";
import type { FastifyInstance, FastifyRequest } from "fastify";
import { origin, Refusal } from "../replies";
import type { World } from "../world";

const LIMIT = 10 * 1024 * 1024;

/** Problem reports are taken from anyone, since signing in may be the problem. */
export function diagnosticsArea(app: FastifyInstance, world: World) {
  app.register(multipart, { limits: { fileSize: LIMIT } });

  async function keep(request: FastifyRequest) {
    const upload = await request.file();
    const report = await upload?.toBuffer();
    if (!report?.length) throw new Refusal("The report is empty.", "报告内容为空。");
    const id = randomBytes(9).toString("base64url");
    world.blobs.write(`report-${id}`, report);
    return { reportId: id, publicUrl: `${origin(request)}/reports/${id}`, sizeBytes: report.length };
  }

  app.post("/api/front/diagnostics/v1/reports", keep);
  app.post("/api/front/diagnostics/v1/reports/auto", keep);

  app.get<{ Params: { id: string } }>("/reports/:id", (request, reply) => {
    const report = world.blobs.read(`report-${request.params.id}`);
    if (!report) throw new Refusal("There is no such report.", "找不到该报告。", { status: 404 });
    return reply.type("text/plain; charset=utf-8").send(report);
  });
}

/**
 * Stands for the services that take crash reports, sent straight or over the app's own server, and counted use. It
 * only takes them: /control/requests shows what came. A build sends them here with
 * `CRASH_REPORTING_DSN=http://KEY@localhost:4300/1 ANALYTICS_KEY=any ANALYTICS_HOST=http://localhost:4300/analytics`.
 */
export function outsideServicesArea(app: FastifyInstance) {
  app.register(async (inner) => {
    inner.removeAllContentTypeParsers();
    inner.addContentTypeParser("*", { parseAs: "string" }, (_request, body, done) => done(null, body));
    inner.post("/sentry-relay/*", () => ({}));
    inner.post("/api/:project/envelope/", () => ({}));
    inner.post("/analytics/batch/", () => ({}));
  });
}
