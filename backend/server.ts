import { randomUUID } from "node:crypto";
import { promisify } from "node:util";
import { gzip as gzipCompress } from "node:zlib";
import fastify, { type FastifyInstance } from "fastify";
import { articlesArea } from "./articles/articles";
import { feedsArea } from "./articles/feeds";
import { generationArea } from "./articles/generation";
import { guideArea } from "./assessment/guide";
import { listeningTestArea } from "./assessment/listeningTest";
import { readingTestArea } from "./assessment/readingTest";
import { speakingTestArea } from "./assessment/speakingTest";
import { testsArea } from "./assessment/tests";
import { vocabTestArea } from "./assessment/vocabTest";
import { controlArea } from "./control";
import { devAccessArea } from "./diagnostics/devAccess";
import { diagnosticsArea, outsideServicesArea } from "./diagnostics/diagnostics";
import { expressArea } from "./express/express";
import { dailyPickArea } from "./home/dailyPick";
import { recentActivityArea } from "./home/recentActivity";
import { inboxArea } from "./inbox/inbox";
import { cheersArea } from "./pods/cheers";
import { podFeedArea } from "./pods/podFeed";
import { podsArea } from "./pods/pods";
import { stickersArea } from "./pods/stickers";
import { boardsArea } from "./progress/boards";
import { checkinArea } from "./progress/checkin";
import { leagueArea } from "./progress/league";
import { progressArea } from "./progress/progress";
import { weeksArea } from "./progress/weeks";
import { articleWordsArea } from "./reading/articleWords";
import { readAloudArea } from "./reading/readAloud";
import { translationsArea } from "./reading/translations";
import { answerFailures, isApiCall, isOwnName } from "./replies";
import { exampleSourcesArea } from "./review/exampleSources";
import { reviewContentArea } from "./review/reviewContent";
import { reviewsArea } from "./review/reviews";
import { seed } from "./seed";
import { featureFlagsArea } from "./settings/featureFlags";
import { learningSpacesArea } from "./settings/learningSpaces";
import { settingsArea } from "./settings/settings";
import { readingShowsArea } from "./shows/readingShows";
import { speakingShowsArea } from "./shows/speakingShows";
import { accountArea } from "./signIn/account";
import { browserSignInArea } from "./signIn/browserSignIn";
import { invitesArea } from "./signIn/invites";
import { signInArea } from "./signIn/signIn";
import { routeSockets } from "./sockets";
import { tidyUp } from "./tidyUp";
import { answerInTraditionalChinese } from "./traditionalChinese";
import { conversationsArea } from "./tutors/conversations";
import { plansArea } from "./tutors/plans";
import { profilesArea } from "./tutors/profiles";
import { showcaseArea } from "./tutors/showcase";
import { tutorsArea } from "./tutors/tutors";
import { callArea } from "./voice/callSocket";
import { devVoiceArea } from "./voice/devVoice";
import { inviteScheduleArea } from "./voice/inviteSchedule";
import { messageTurnsArea } from "./voice/messageTurns";
import { planEventsArea } from "./voice/planEvents";
import { recognitionArea } from "./voice/recognition";
import { speechArea } from "./voice/speech";
import { voiceInvitesArea } from "./voice/voiceInvites";
import { voiceSamplesArea } from "./voice/voiceSamples";
import { voiceSessionArea } from "./voice/voiceSession";
import { lexiconProgressArea } from "./words/lexiconProgress";
import { lexiconsArea } from "./words/lexicons";
import { reviewOptionsArea } from "./words/reviewOptions";
import { searchArea } from "./words/search";
import { searchHistoryArea } from "./words/searchHistory";
import { wordbookArea } from "./words/wordbook";
import { wordsArea } from "./words/words";
import { wordsnapArea } from "./wordsnap/wordsnap";
import type { World } from "./world";

const gzip = promisify(gzipCompress);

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
  expressArea,
  wordsArea,
  wordbookArea,
  articleWordsArea,
  lexiconsArea,
  searchArea,
  searchHistoryArea,
  lexiconProgressArea,
  reviewOptionsArea,
  exampleSourcesArea,
  speakingShowsArea,
  readingShowsArea,
  dailyPickArea,
  recentActivityArea,
  guideArea,
  testsArea,
  vocabTestArea,
  readingTestArea,
  listeningTestArea,
  speakingTestArea,
  progressArea,
  checkinArea,
  boardsArea,
  weeksArea,
  leagueArea,
  inboxArea,
  stickersArea,
  podsArea,
  podFeedArea,
  cheersArea,
  reviewContentArea,
  reviewsArea,
  voiceSessionArea,
  recognitionArea,
  messageTurnsArea,
  callArea,
  voiceInvitesArea,
  inviteScheduleArea,
  devVoiceArea,
  planEventsArea,
  tutorsArea,
  showcaseArea,
  voiceSamplesArea,
  profilesArea,
  conversationsArea,
  plansArea,
  wordsnapArea,
];

export function buildServer(world: World): FastifyInstance {
  const app = fastify({
    forceCloseConnections: true,
    bodyLimit: 32 * 1024 * 1024,
    routerOptions: { maxParamLength: 500 },
  });
  answerFailures(app);
  answerInTraditionalChinese(app, world);
  readBodies(app);
  routeSockets(app);
  app.addHook("onRequest", async (request, reply) => {
    reply.header("x-request-id", randomUUID());
    if (!isOwnName(request.headers.host))
      return reply.status(403).send({ message: "Open this machine as localhost, or by its IP address." });
    if (isApiCall(request.url)) reply.header("cache-control", "no-store");
  });
  app.addHook("onResponse", async () => world.changed());
  app.addHook("onSend", async (request, reply, answer) => {
    const isWorthIt = typeof answer === "string" && answer.length > 1000;
    if (!isWorthIt || !request.headers["accept-encoding"]?.includes("gzip")) return answer;
    reply.header("content-encoding", "gzip").removeHeader("content-length");
    return gzip(answer);
  });

  seed(world);
  tidyUp(world);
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
