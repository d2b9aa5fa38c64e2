import { normalizeServerErrorData, normalizeTransportError } from "./sessionErrors";

test.each<[unknown, string, string | undefined]>([
  [new Error("[SESSION_REPLACED] replaced"), "replaced", "SESSION_REPLACED"],
  [Object.assign(new Error("[A] b"), { code: "OWN" }), "b", "OWN"],
  ["[AT_CAPACITY]", "[AT_CAPACITY]", "AT_CAPACITY"],
  ["[not a code] b", "[not a code] b", undefined],
  [{ message: " ", reason: "busy" }, "busy", undefined],
  [{ type: "error" }, "ws error", undefined],
  [{ status: 1 }, '{"status":1}', undefined],
  [new Error(""), "ws error", undefined],
  [undefined, "ws error", undefined],
])("the failure %j reads: %s", (cause, message, code) => {
  expect(normalizeTransportError("ws", cause)).toMatchObject({ message, code, fatal: true, cause });
});

test.each<[unknown, object]>([
  ['{"message":"[BUSY] Later","fatal":true}', { message: "Later", code: "BUSY", fatal: true }],
  ["no JSON", { message: "no JSON", code: "" }],
  [
    { code: 7, reason: "stt_failed", turnId: 3, userText: "Hi", fatal: "yes" },
    { message: "voice error", code: "7", reason: "stt_failed", userText: "Hi" },
  ],
])("the server's error %j is read", (data, error) => {
  expect(normalizeServerErrorData(data)).toEqual({ origin: "server", ...error });
});
