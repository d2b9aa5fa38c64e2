import { randomUUID } from "node:crypto";
import fastify, { type FastifyInstance } from "fastify";
import { accountArea } from "./account";
import { articlesArea } from "./articles";
import { articleWordsArea } from "./articleWords";
import { browserSignInArea } from "./browserSignIn";
import { controlArea } from "./control";
import { devAccessArea } from "./devAccess";
import { diagnosticsArea, outsideServicesArea } from "./diagnostics";
import { featureFlagsArea } from "./featureFlags";
import { feedsArea } from "./feeds";
import { generationArea } from "./generation";
import { invitesArea } from "./invites";
import { learningSpacesArea } from "./learningSpaces";
import { lexiconProgressArea } from "./lexiconProgress";
import { lexiconsArea } from "./lexicons";
import { readAloudArea } from "./readAloud";
import { recognitionArea } from "./recognition";
import { answerFailures, isApiCall } from "./replies";
import { reviewContentArea } from "./reviewContent";
import { reviewsArea } from "./reviews";
import { seed } from "./seed";
import { settingsArea } from "./settings";
import { signInArea } from "./signIn";
import { routeSockets } from "./sockets";
import { speechArea } from "./speech";
import { translationsArea } from "./translations";
import { voiceSessionArea } from "./voiceSession";
import { wordbookArea } from "./wordbook";
import { wordsArea } from "./words";
import type { World } from "./world";

/** Each area answers its own addresses; a new one is a file and a line here. */
const AREAS = [
  signInArea,
  browserSignInArea,
  invitesArea,
  accountArea,
  settingsArea,
  learningSpacesArea,
  featureFlagsArea,
  diagnosticsArea,
  outsideServicesArea,
  devAccessArea,
  speechArea,
  articlesArea,
  feedsArea,
  readAloudArea,
  translationsArea,
  generationArea,
  wordsArea,
  wordbookArea,
  articleWordsArea,
  lexiconsArea,
  lexiconProgressArea,
  reviewContentArea,
  reviewsArea,
  voiceSessionArea,
  recognitionArea,
];

export function buildServer(world: World): FastifyInstance {
  const app = fastify({
    forceCloseConnections: true,
    bodyLimit: 32 * 1024 * 1024,
    routerOptions: { maxParamLength: 500 },
  });
  answerFailures(app);
  readBodies(app);
  routeSockets(app);
  app.addHook("onRequest", async (request, reply) => {
    reply.header("x-request-id", randomUUID());
    if (isApiCall(request.url)) reply.header("cache-control", "no-store");
  });
  app.addHook("onResponse", async () => world.changed());

  seed(world);
  controlArea(app, world);
  for (const area of AREAS) area(app, world);
  return app;
}

/** The app also names JSON as the type of requests that have no body. */
function readBodies(app: FastifyInstance) {
  app.addContentTypeParser("application/json", { parseAs: "string" }, (_request, body, done) => {
    try {
      done(null, body === "" ? undefined : JSON.parse(String(body)));
    } catch {
      done(Object.assign(new Error("The body is not valid JSON."), { statusCode: 400 }));
    }
  });
  app.addContentTypeParser(
    "application/x-www-form-urlencoded",
    { parseAs: "string" },
    (_request, body, done) => done(null, Object.fromEntries(new URLSearchParams(String(body)))),
  );
}
