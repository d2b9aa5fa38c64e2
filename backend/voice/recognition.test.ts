import type { AddressInfo } from "node:net";
import { WebSocket } from "ws";
import { openBackend } from "../testClient";

const { app, ask, signIn } = openBackend();
let port = 0;
let token = "";

beforeAll(async () => {
  await app.listen({ port: 0 });
  port = (app.server.address() as AddressInfo).port;
  token = await signIn("mei@selvano.test");
});
afterAll(() => app.close());

const samples = (seconds: number, loudness: number) =>
  Buffer.from(Int16Array.from({ length: seconds * 16_000 }, (_, at) => loudness * Math.sin(at / 5)).buffer);
const SECOND_OF_SPEECH = samples(1, 5000);
const SECOND_OF_NOISE = samples(1, 100);

/** Speaks with the recogniser; `until` gives every message up to one of a type. */
async function connect(vt?: string) {
  const session = await ask("POST", "/api/front/voice/session", { token, body: { personaKey: "kai" } });
  const socket = new WebSocket(
    `ws://localhost:${port}/api/front/voice/stt/ws?vt=${vt ?? session.body.token}`,
  );
  const messages: Record<string, unknown>[] = [];
  let look = () => {};
  let end = "";
  socket.on("message", (data) => {
    messages.push(JSON.parse(String(data)));
    look();
  });
  socket.on("error", ({ message }) => {
    end = message;
  });
  socket.on("close", () => {
    end ||= "closed";
    look();
  });
  const until = (type: string) =>
    new Promise<Record<string, unknown>[]>((resolve) => {
      look = () => {
        const at = messages.findIndex((message) => message.type === type);
        if (at >= 0) resolve(messages.splice(0, at + 1));
        else if (end) resolve([{ type: end }]);
      };
      look();
    });
  const say = (message: object | Buffer) =>
    socket.send(Buffer.isBuffer(message) ? message : JSON.stringify(message));
  return { until, say };
}

async function configured() {
  const connection = await connect();
  await connection.until("ready");
  connection.say({ type: "config", codec: "pcm", sampleRate: 16_000 });
  expect(await connection.until("configured")).toMatchObject([{ codec: "pcm" }]);
  return connection;
}

test("the longer somebody speaks, the more is understood; the last word counts", async () => {
  const { until, say } = await configured();
  say({ type: "diagnostic_context", clientTurnId: "turn-1" });
  for (const sound of [SECOND_OF_NOISE, SECOND_OF_SPEECH, SECOND_OF_SPEECH]) say(sound);
  say({ type: "finalize" });
  const [first, second, final] = await until("final");
  expect(first).toMatchObject({ text: "I would like to", utterance: 1, clientTurnId: "turn-1" });
  expect(second).toMatchObject({ type: "partial", text: "I would like to talk about my" });
  expect(final).toMatchObject({ text: "I would like to talk about my weekend.", utterance: 1 });

  say(SECOND_OF_NOISE);
  say({ type: "finalize" });
  expect(await until("final")).toMatchObject([{ text: "", utterance: 2 }]);
});

test("an utterance is judged by what was expected", async () => {
  const { until, say } = await configured();
  const answers = [
    { answerKey: "a1", text: "sofa", aliases: ["couch"] },
    { answerKey: "a2", text: "armchair", aliases: [] },
  ];
  const answer = async (script?: object, sound = SECOND_OF_SPEECH) => {
    if (script) await ask("POST", "/control/recognition", { body: script });
    say({ type: "utterance_config", expectedAnswer: "sofa", answers });
    say(sound);
    say({ type: "finalize" });
    return (await until("final")).at(-1);
  };
  expect(await answer()).toMatchObject({ text: "sofa", decision: "correct", matchedAnswerKey: "a1" });
  expect(await answer({ text: "Armchair!" })).toMatchObject({ decision: "correct", matchedAnswerKey: "a2" });
  expect(await answer({ text: "cat" })).toMatchObject({ text: "cat", decision: "wrong" });
  expect(await answer({ judgement: { pronunciationBand: "unclear" } })).toMatchObject({
    decision: "correct",
    pronunciationBand: "unclear",
  });
  expect(await answer(undefined, SECOND_OF_NOISE)).toMatchObject({ decision: "no_answer" });
});

test("errors come when they are asked for, and strangers are refused", async () => {
  const error = { code: "AT_CAPACITY", message: "Too many learners" };
  await ask("POST", "/control/recognition", { body: { trouble: "connect", error, closes: true } });
  const refused = await connect();
  await refused.until("ready");
  refused.say({ type: "config", codec: "pcm" });
  expect(await refused.until("error")).toMatchObject([error]);
  expect(await refused.until("configured")).toEqual([{ type: "closed" }]);

  const { until, say } = await configured();
  await ask("POST", "/control/recognition", { body: { trouble: "final", error } });
  say({ type: "finalize" });
  expect(await until("error")).toMatchObject([error]);
  say({ type: "finalize" });
  expect(await until("final")).toMatchObject([{ utterance: 2 }]);

  expect((await (await connect("unknown")).until("ready"))[0]?.type).toContain("401");
  await ask("POST", "/control/faults", { body: { path: "/api/front/voice/stt", status: 503, times: 1 } });
  expect((await (await connect()).until("ready"))[0]?.type).toContain("503");
});
