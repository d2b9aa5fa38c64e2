/*
 * Checks the express API against a scripted server: how incomplete answers are filled up, what the
 * requests look like on the wire, and how failures are worded. Each test scripts the answers
 * first, and where requests matter it reads them back from the list that `scriptServer` returns.
 */
import { scriptServer } from "@/data/scriptedServer";
import {
  extractErrorMessage,
  generateExpressMaterial,
  getExpressMaterial,
  listExpressMaterials,
  transcribeExpressAudio,
} from "./api";

beforeEach(() => {
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
});

test("odd answers are read as what can be shown", async () => {
  // The list holds a null, which is dropped, and an entry whose null `sentences` become []. It
  // names no total, which is read as 0.
  scriptServer(({ call }) =>
    call.includes("/list")
      ? { data: { list: [null, { id: 7, sentences: null }] } }
      : { data: { id: "a", sourcePayload: { type: "voice_target", diagnosis: { issues: null } } } },
  );
  const { list, total } = await listExpressMaterials();
  expect(list.map(({ id, sentences }) => [id, sentences])).toEqual([[7, []]]);
  expect(total).toBe(0);
  expect((await getExpressMaterial("a")).sourcePayload?.diagnosis).toMatchObject({
    issues: [],
    improvements: [],
  });
});

test("requests say what they want in the server's words", async () => {
  const sent = scriptServer(() => ({ data: { id: 1 } }));
  // The slash must be escaped, or the id would become two segments of the path.
  await getExpressMaterial("a/b");
  // Level and length are not given, so the body must carry their defaults: "", 0 and automatic
  // length.
  await generateExpressMaterial({ source: "topic", payload: { type: "topic", topic: "Tea" } });
  expect(await transcribeExpressAudio({ codec: "pcm", sampleRate: 16_000, pcmBase64: "AA==" })).toBe("");
  expect(sent.map(({ call, body }) => [call, body])).toEqual([
    ["GET /front/express/v1/get/a%2Fb", undefined],
    [
      "POST /front/express/v1/generate",
      {
        source: "topic",
        payload: { type: "topic", topic: "Tea" },
        cefrLevel: "",
        targetLength: 0,
        targetLengthAuto: true,
      },
    ],
    ["POST /front/express/v1/transcribe", { audioCodec: "pcm", sampleRate: 16_000, pcmBase64: "AA==" }],
  ]);
});

// A server's message is quoted beside its status, and a plain text body becomes "unknown". An HTML
// body is told like a lost connection.
test.each([
  [{ status: 500, data: { message: "Full" } }, "Sorry. (500: Full)"],
  [{ status: 503, data: "Busy" }, "Sorry. (503: unknown)"],
  [{ status: 503, data: "<html>" }, "Sorry. (network)"],
  ["offline" as const, "Sorry. (network)"],
])(
  "a failure of %j is told without technical words, and the next attempt is the same order",
  async (answer, text) => {
    const sent = scriptServer(() => answer);
    // Builds a new object on each call, so the equal keys below cannot come from passing the same
    // object twice.
    const order = () =>
      generateExpressMaterial({ source: "word", payload: { type: "word", words: ["tea"] } });
    const failure = await order().catch((error) => error);
    expect(extractErrorMessage(failure, "Sorry.")).toBe(text);
    await order().catch(() => {});
    expect(sent[1]?.headers["Idempotency-Key"]).toBe(sent[0]?.headers["Idempotency-Key"]);
  },
);
