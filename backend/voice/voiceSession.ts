import { randomBytes } from "node:crypto";
import type { FastifyInstance, FastifyRequest } from "fastify";
import { fields, Refusal, text } from "../replies";
import { part, type World } from "../world";

/** The right to talk with a tutor: its token opens the voice sockets. */
interface VoiceSession {
  accountId: number;
  sessionId: string;
  personaKey: string;
  mode: string;
  /** Browsers send no headers with a socket, so the session knows what its learner reads. */
  languages?: FastifyRequest["headers"];
  /** epoch seconds */
  expiresAt: number;
}

const LIFETIME_SECONDS = 3600;

const sessionsOf = (world: World) =>
  part(world, "voiceSessions", () => ({ byToken: {} as Record<string, VoiceSession> }));

const isAlive = (world: World, session: VoiceSession) => session.expiresAt * 1000 > world.now();

/** The session that a voice socket is opened for, by `vt` in its address. The request then tells its languages, too. */
export function voiceSessionOf(world: World, request: FastifyRequest): VoiceSession {
  const { vt } = request.query as { vt?: string };
  const session = sessionsOf(world).byToken[vt ?? ""];
  if (!session || !isAlive(world, session)) {
    throw new Refusal("The voice session has ended.", "语音会话已结束。", { status: 401 });
  }
  Object.assign(request.headers, session.languages);
  return session;
}

export function voiceSessionArea(app: FastifyInstance, world: World) {
  app.post("/api/front/voice/session", (request) => {
    const account = world.signedIn(request);
    const { personaKey, mode } = fields(request);
    const sessions = sessionsOf(world);
    sessions.byToken = Object.fromEntries(
      Object.entries(sessions.byToken).filter(([, session]) => isAlive(world, session)),
    );
    const token = randomBytes(18).toString("base64url");
    const session: VoiceSession = {
      accountId: account.id,
      sessionId: `vs${world.nextId()}`,
      personaKey: text(personaKey),
      mode: text(mode) || "practice",
      languages: {
        "x-corvane-ui-locale": request.headers["x-corvane-ui-locale"],
        "x-corvane-support-locale": request.headers["x-corvane-support-locale"],
      },
      expiresAt: Math.floor(world.now() / 1000) + LIFETIME_SECONDS,
    };
    sessions.byToken[token] = session;
    const { sessionId, expiresAt } = session;
    return { token, sessionId, personaKey: session.personaKey, expiresAt };
  });
}
