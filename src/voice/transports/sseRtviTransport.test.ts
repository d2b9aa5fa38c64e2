/*
 * Checks the stream reader and the turn transport with scripted answers instead of a network. A
 * script maps a path and its request to an answer, while `setUp` notes requests in `sent` and
 * callbacks in `news`, so that a test can compare their order as well as their content. Where
 * timing matters the script returns a promise that the test settles by hand, which puts a
 * cancelled turn or a newer session between a request and its answer.
 */
import { settled } from "@/platform/scriptedClock";
import type { StreamingRequest, StreamingResponse } from "@/voice/transport";
import { consumeEventStream } from "./eventStream";
import { SseRtviTransport } from "./sseRtviTransport";

interface Answer {
  status?: number;
  json?: unknown;
  chunks?: Uint8Array[];
  text?: string;
}

/**
 * Without `chunks` the body is null, as where the platform cannot stream, and the reader falls
 * back to `text`.
 */
function response({ status = 200, json = {}, chunks, text = "" }: Answer): StreamingResponse {
  const body =
    chunks &&
    new ReadableStream({
      start(controller) {
        for (const chunk of chunks) controller.enqueue(chunk);
        controller.close();
      },
    });
  return { ok: status < 300, status, body: body ?? null, text: async () => text, json: async () => json };
}

const bytes = (text: string) => new TextEncoder().encode(text);
const says = (type: string) => ({ chunks: [bytes(`data: {"type":"${type}"}\n\n`)] });

/**
 * Envelopes and errors go into one list, so their order among each other is checked too.
 */
async function readStream(answer: Answer) {
  const news: string[] = [];
  await consumeEventStream(response(answer), {
    onEnvelope: (envelope) => news.push(JSON.stringify(envelope)),
    onError: (cause) => news.push(`error: ${JSON.stringify(cause)}`),
  });
  return news;
}

describe("an answer that streams in", () => {
  // The empty line ends the error event: an untyped record before it is an error, the same shape
  // after it an envelope. `data: 5` is valid JSON but no record, and `data:` without a blank is
  // not taken for data. The last line has no line break, so it comes out only when the reader is
  // told of the end.
  const TEXT = [
    ": a comment\r",
    'data: {"type":"a","text":"你好"}\r',
    'data: {"type":"b"}',
    "data: broken",
    "event: error",
    'data: {"type":"c"}',
    'data: {"message":"busy"}',
    "data: 5",
    "",
    'data: {"message":"no error any more"}',
    'data:{"type":"without a blank"}',
    'data: {"type":"last"}',
  ].join("\n");
  const EXPECTED = [
    '{"type":"a","text":"你好"}',
    '{"type":"b"}',
    '{"type":"c"}',
    'error: {"message":"busy"}',
    '{"message":"no error any more"}',
    '{"type":"last"}',
  ];

  test("says the same however it is cut", async () => {
    // Size 1 cuts through the three bytes of each Chinese character and between `\r` and `\n`;
    // 10,000 is more than the whole text, which then comes in one chunk.
    for (const size of [1, 7, 10_000]) {
      const whole = bytes(TEXT);
      const chunks = Array.from({ length: Math.ceil(whole.length / size) }, (_, at) =>
        whole.slice(at * size, (at + 1) * size),
      );
      expect(await readStream({ chunks })).toEqual(EXPECTED);
    }
  });

  test("is read whole where the platform cannot stream", async () => {
    expect(await readStream({ text: TEXT })).toEqual(EXPECTED);
    // Neither body nor text is a failure, not an answer without messages.
    await expect(readStream({})).rejects.toThrow("SSE response has no readable body");
  });
});

type Script = (path: string, request: StreamingRequest) => Answer | Promise<Answer>;

function setUp(script: Script) {
  const sent: string[] = [];
  const news: string[] = [];
  const transport = new SseRtviTransport({
    baseUrl: "/sse",
    headers: () => ({ "X-User-Locale": "en" }),
    audioCodecs: ["pcm"],
    async fetchImpl(url, request) {
      const path = url.replace("/sse", "");
      // Noted before the script runs, so a script that looks at `sent.length` counts its own
      // request as well.
      sent.push(`${path} ${request.body}`);
      return response(await script(path, request));
    },
    callbacks: {
      // Server messages share one `type`, so they are told by their `t`.
      onEnvelope: ({ type, data }) => news.push(String(data?.t ?? type)),
      onError: (cause) => news.push(`error: ${(cause as Error).message}`),
      onPlanCard: ({ planId }) => news.push(`plan ${planId}`),
    },
  });
  return { transport, sent, news };
}

test("a session that the server has forgotten is made anew, once", async () => {
  let sessions = 0;
  // How many turn requests are still to be answered with 404.
  let forgotten = 1;
  const { transport, sent, news } = setUp((path) => {
    if (path === "/session") {
      sessions += 1;
      const planCard = { planId: sessions };
      return { json: { sessionId: `s${sessions}`, board: { visible: true }, planCard } };
    }
    return forgotten-- > 0 ? { status: 404 } : says("bot-llm-text");
  });
  // The turn fails before anything is posted or told: `sent` starts with the session made
  // afterwards, and `news` holds no error.
  await expect(transport.submitTextTurn("Hi", "t0")).rejects.toThrow("no active SSE session");
  await transport.createSession("kai");
  await transport.submitTextTurn("Hi", "t1");
  expect(sent).toEqual([
    '/session {"personaKey":"kai","audioCodecs":["pcm"]}',
    '/text-turn {"sessionId":"s1","text":"Hi","turnId":"t1"}',
    '/session {"personaKey":"kai","audioCodecs":["pcm"]}',
    '/text-turn {"sessionId":"s2","text":"Hi","turnId":"t1"}',
  ]);
  expect(news).toEqual(["board-updated", "plan 1", "board-updated", "plan 2", "bot-llm-text"]);

  // The turn gets 404 in s2, has s3 made, and gets 404 again. That second one is final, so the
  // count stops at three sessions.
  forgotten = 2;
  await expect(transport.submitTextTurn("Hi", "t2")).rejects.toMatchObject({ status: 404 });
  expect(sessions).toBe(3);
});

test("a turn goes on in the session that was made anew for the turn it has cancelled", async () => {
  // Held back in order of asking: first the new session for the first turn, then the answer to the
  // second turn.
  const answers: ((answer: Answer) => void)[] = [];
  const later = () => new Promise<Answer>((resolve) => answers.push(resolve));
  const { transport, sent } = setUp((path, { body }) => {
    // Only the very first request gets its session at once; the one for making it anew has to
    // wait.
    if (path === "/session") return sent.length === 1 ? { json: { sessionId: "s1" } } : later();
    if (String(body).includes("s2")) return says("answer");
    return String(body).includes("second") ? later() : { status: 404 };
  });
  await transport.createSession("kai");
  const first = transport.submitTextTurn("first", "t1");
  // Lets the first turn get its 404 and ask for a new session before the second turn cancels it.
  await settled();
  const second = transport.submitTextTurn("second", "t2");
  // The new session arrives while the second turn still waits for an answer to its request in s1.
  // When that turns out to be 404, the transport already holds s2, so the turn is sent again
  // without a third `/session`.
  answers[0]?.({ json: { sessionId: "s2" } });
  await settled();
  answers[1]?.({ status: 404 });
  await Promise.all([first, second]);
  expect(sent.filter((line) => line.startsWith("/session"))).toHaveLength(2);
  expect(sent.at(-1)).toBe('/text-turn {"sessionId":"s2","text":"second","turnId":"t2"}');
});

test("a refusal is told with its message and code", async () => {
  const { transport, news } = setUp((path) =>
    path === "/session"
      ? { json: { sessionId: "s" } }
      : { status: 429, json: { message: "Too fast", code: "BUSY" } },
  );
  await transport.createSession("kai");
  const turn = transport.submitAudioTurn([Uint8Array.of(1), Uint8Array.of(2)], "t", 0);
  // The refusal reaches the owner in two ways, as the rejected promise here and through `onError`
  // in `news`.
  await expect(turn).rejects.toMatchObject({ status: 429, message: "Too fast", code: "BUSY" });
  expect(news).toEqual(["board-updated", "error: Too fast"]);
});

test("speech goes out as one text", async () => {
  const { transport, sent } = setUp((path) =>
    path === "/session" ? { json: { sessionId: "s" } } : says("x"),
  );
  await transport.createSession("kai");
  await transport.submitAudioTurn([Uint8Array.of(1), Uint8Array.of(2)], "t", 16_000);
  await transport.submitInteractionTurn({ action: "answer" }, "u");
  // The chunks 1 and 2 are joined before they are encoded, which gives `AQI=`; encoded one by one
  // they would be `AQ==` and `Ag==`.
  expect(sent.slice(1)).toEqual([
    '/turn {"sessionId":"s","turnId":"t","audioBase64":"AQI=","sampleRate":16000}',
    '/interaction {"sessionId":"s","turnId":"u","action":"answer"}',
  ]);
});

test("a turn that a newer one has cancelled ends without a word", async () => {
  const { transport, news } = setUp((path, { signal, body }) => {
    if (path === "/session") return { json: { sessionId: "s" } };
    if (String(body).includes("second")) return says("answer");
    // Never answers by itself and rejects only when its signal is aborted, much as a real fetch
    // does.
    return new Promise((_resolve, reject) =>
      signal?.addEventListener("abort", () => reject(new Error("cut"))),
    );
  });
  await transport.createSession("kai");
  const first = transport.submitTextTurn("first", "t1");
  await transport.submitTextTurn("second", "t2");
  // The cancelled turn resolves although its request was rejected, and `news` has no error for it.
  await first;
  expect(news).toEqual(["board-updated", "answer"]);
});

test("a session that comes after the conversation has ended is given back", async () => {
  // Replaced by the resolver of the pending `/session` request once the script has run.
  let answer = (_answer: Answer) => {};
  const { transport, sent, news } = setUp((path) =>
    path === "/session" ? new Promise((resolve) => (answer = resolve)) : {},
  );
  const creation = transport.createSession("kai");
  await settled();
  // There is no session id yet, so this posts nothing; it only makes the pending creation
  // outdated.
  await transport.endSession();
  answer({ json: { sessionId: "late" } });
  await expect(creation).rejects.toThrow("voice session creation cancelled");
  // The transport does not wait for this request, but it is posted before the creation rejects, so
  // it is already noted here.
  expect(sent.at(-1)).toBe('/session/end {"sessionId":"late"}');
  // No board was announced for the late session, and its id was not taken over.
  expect([transport.currentSessionId, ...news]).toEqual([""]);
});

test("a session that comes after a newer one does not take its place", async () => {
  const answers: ((answer: Answer) => void)[] = [];
  const { transport, sent } = setUp((path) =>
    path === "/session" ? new Promise((resolve) => answers.push(resolve)) : {},
  );
  const slow = transport.createSession("kai");
  const next = transport.createSession("kai");
  // The newer request is answered first, so the older session arrives when another one is already
  // in place.
  answers[1]?.({ json: { sessionId: "next" } });
  await next;
  answers[0]?.({ json: { sessionId: "slow" } });
  await expect(slow).rejects.toThrow("voice session creation cancelled");
  expect(sent.at(-1)).toBe('/session/end {"sessionId":"slow"}');
  expect(transport.currentSessionId).toBe("next");
});
