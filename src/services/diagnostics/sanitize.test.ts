import { diagnosticError, sanitizeDiagnosticData, sanitizeDiagnosticValue } from "./sanitize";

/** Every private thing that any of the cases below holds. */
const PRIVATE =
  /anna|example\.com|138.?1234|5550|482913|s3cret|eyJhb|dXNlcj|sid-77|chien|Ann's AirPods|u-20417|0\.25/i;

const hardCases: [name: string, data: Record<string, unknown>, written: Record<string, unknown>][] = [
  [
    "secrets by the name of their field, however it is written",
    {
      authToken: "s3cret",
      refresh_token: 482913,
      "Set-Cookie": ["sid-77"],
      password: null,
      PASSWORD: "s3cret",
    },
    {
      authToken: "<redacted len=6>",
      refresh_token: "<redacted>",
      "Set-Cookie": "<redacted array len=1>",
      password: null,
      PASSWORD: "<redacted len=6>",
    },
  ],
  [
    "a learner's words",
    { transcript: "le chien dort", userText: ["le chien"], prompt: { de: "chien" }, note_text: "chien" },
    {
      transcript: "<redacted len=13>",
      userText: "<redacted array len=1>",
      prompt: "<redacted>",
      note_text: "<redacted len=5>",
    },
  ],
  [
    "ids of people and names of their things, but not the ids that connect entries",
    {
      user_id: "u-20417",
      deviceName: "Ann's AirPods",
      requestId: "r-1",
      accountSegmentId: "app-1-segment-2",
    },
    {
      user_id: "<redacted-id>",
      deviceName: "<redacted-hardware-id>",
      requestId: "r-1",
      accountSegmentId: "app-1-segment-2",
    },
  ],
  [
    "recorded sound, but not its counters",
    { pcmData: "s3cret", chunk: new Float32Array([0.25, 0.25]), pcmBytes: 640, firstAudioFrameDelayMs: 12 },
    {
      pcmData: "<redacted len=6>",
      chunk: "<redacted array len=8>",
      pcmBytes: 640,
      firstAudioFrameDelayMs: 12,
    },
  ],
  [
    "credentials and queries in addresses",
    {
      publicUrl: "https://anna:s3cret@host.test/r/1?token=s3cret#anna",
      requestUrl: "/auth/v1/phone?phone=13812345678",
      message: "GET wss://host.test/live?access_token=s3cret failed; see corvane://auth?token=s3cret&next=1",
      page: "https://host.test/u/anna%40example.com/13812345678",
    },
    {
      publicUrl: "https://host.test/r/1",
      requestUrl: "/auth/v1/phone",
      message: "GET wss://host.test/live failed; see corvane://auth?token=<redacted>&next=1",
      page: "https://host.test/u/<redacted-email>/<redacted-phone>",
    },
  ],
  [
    "credentials inside a message",
    {
      message: "refused: Authorization: Bearer eyJhb.c-d_e=",
      reason: "sent Authorization: Basic dXNlcjpz",
      headers: ["Cookie: a=sid-77; b=sid-77"],
      body: '{"accessToken":"s3cret","ok":true}',
      line: String.raw`{\"password\":\"s3cret\"}`,
    },
    {
      message: "refused: Authorization: Bearer <redacted>",
      reason: "sent Authorization: <redacted>",
      headers: ["Cookie: <redacted>"],
      body: '{"accessToken":"<redacted>","ok":true}',
      line: String.raw`{\"password\":\"<redacted>\"}`,
    },
  ],
  [
    "sign-in codes, but not the codes of errors",
    {
      code: "482913",
      reply: '{"code":"482913"}',
      errorCode: "100001",
      status: 503,
      reason: "close code 1006",
    },
    {
      code: "<redacted len=6>",
      reply: '{"code":"<redacted>"}',
      errorCode: "100001",
      status: 503,
      reason: "close code 1006",
    },
  ],
  [
    "e-mail addresses and phone numbers, but not times and ids",
    {
      message:
        "No account anna.b+x@mail.example.com, try +86 138-1234-5678, 13812345678 or +1 (415) 555-0123",
      at: "2026-01-05T08:30:00.123+08:00 1767601800123 a13900001111f 0.13900001111",
    },
    {
      message: "No account <redacted-email>, try <redacted-phone>, <redacted-phone> or <redacted-phone>",
      at: "2026-01-05T08:30:00.123+08:00 1767601800123 a13900001111f 0.13900001111",
    },
  ],
  [
    "private things deep in lists and objects",
    { steps: [{ detail: [{ email: "anna@example.com" }, "mail anna@example.com"] }] },
    { steps: [{ detail: [{ email: "<redacted len=16>" }, "mail <redacted-email>"] }] },
  ],
];

it.each(hardCases)("hides %s", (_name, data, written) => {
  expect(JSON.stringify(data)).toMatch(PRIVATE);
  expect(sanitizeDiagnosticData(data)).toEqual(written);
  expect(JSON.stringify(written)).not.toMatch(PRIVATE);
  // A snapshot takes the entries through the same rules again.
  expect(sanitizeDiagnosticData(written)).toEqual(written);
});

it("bounds texts, lists and nesting, and leaves the marks of an earlier pass alone", () => {
  const nested = { a: { b: { c: { d: { e: [1], f: "kept" } } } } };
  const once = sanitizeDiagnosticData({
    short: "x".repeat(1200),
    long: "x".repeat(1201),
    list: Array.from({ length: 45 }, (_, index) => index),
    transcript: "x".repeat(37),
  });
  expect(once).toEqual({
    short: "x".repeat(1200),
    long: "<long-string len=1201>",
    list: [...Array.from({ length: 40 }, (_, index) => index), "<truncated items=5>"],
    transcript: "<redacted len=37>",
  });
  expect(sanitizeDiagnosticData(once)).toEqual(once);
  expect(sanitizeDiagnosticData(nested)).toEqual({ a: { b: { c: { d: { e: "<max-depth>", f: "kept" } } } } });
  expect([undefined, null, 0, ""].map(sanitizeDiagnosticData)).toEqual(Array(4).fill(undefined));
});

it("takes time in proportion to a text's length", () => {
  const startedAt = performance.now();
  for (const part of ["a.", "token ", "code:", "+1 ", "bearer"]) {
    sanitizeDiagnosticValue(`: ${part.repeat(100_000)}`);
  }
  expect(performance.now() - startedAt).toBeLessThan(4000);
});

it("describes any error, and two levels of what caused it", () => {
  const chain = ["one", "two", "three", "four"].reduceRight<Error | undefined>(
    (cause, message) => new TypeError(message, { cause }),
    undefined,
  );
  const circular = Object.assign(new Error("mail anna@example.com"), { code: 7, domain: "avfoundation" });
  circular.cause = circular;
  const unreadable = Object.defineProperty({}, "message", {
    get() {
      throw new Error("gone");
    },
  });

  expect(diagnosticError(chain)).toEqual({
    errorClass: "TypeError",
    errorMessage: "one",
    errorCause: {
      errorClass: "TypeError",
      errorMessage: "two",
      errorCause: { errorClass: "TypeError", errorMessage: "three" },
    },
  });
  expect(diagnosticError(circular)).toEqual({
    errorClass: "Error",
    errorMessage: "mail <redacted-email>",
    errorCode: 7,
    errorDomain: "avfoundation",
  });
  expect(diagnosticError("went wrong")).toEqual({ errorClass: "UnknownError", errorMessage: "went wrong" });
  expect(diagnosticError(unreadable)).toEqual({ errorClass: "UnknownError" });
});
