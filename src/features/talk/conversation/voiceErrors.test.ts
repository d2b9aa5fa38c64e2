/*
 * Pins down how failures are sorted, as a table of failures and their kinds: codes count before
 * the message is searched for telling words. Pairs that differ little, such as "timeout" and
 * "read: i/o timeout", mark where a rule begins. The tests after the table cover a code passed in
 * by the caller and the texts made from a kind.
 */
import { classifyVoiceError, toUserVoiceError, toUserVoiceErrorOrEmpty } from "./voiceErrors";

const aborted = Object.assign(new Error("stop"), { name: "AbortError" });

test.each([
  ["  ", "silent"],
  [undefined, "silent"],
  [{ code: "SESSION_REPLACED", message: "" }, "session_replaced"],
  [{ code: "session_replaced", message: "gone" }, "generic"],
  [{ code: " at_capacity ", message: "" }, "service_busy"],
  [{ reason: "STT_FAILED", message: "x" }, "service_busy"],
  ["AUDIO_PLAYBACK_FAILED: device lost", "playback_failed"],
  [" AUDIO_PLAYBACK_FAILED", "generic"],
  [{ code: "AUDIO_SESSION_FAILED" }, "audio_failed"],
  [aborted, "silent"],
  ["ABORT", "silent"],
  ["request aborted", "silent"],
  ["cannot abort now", "generic"],
  ["Microphone permission denied", "mic_denied"],
  ["permission denied", "generic"],
  ["read: i/o timeout", "tts_unavailable"],
  ["timeout", "generic"],
  ["failed to build agent prompt", "session_unstable"],
  [42, "generic"],
  [{ status: 500 }, "generic"],
])("%j is %s", (error, kind) => {
  expect(classifyVoiceError(error)).toBe(kind);
});

test("what the caller knows counts before what the failure says", () => {
  // The code passed in replaces the failure's own, so SESSION_REPLACED is not looked at and the
  // message decides.
  expect(classifyVoiceError({ code: "SESSION_REPLACED", message: "tts unavailable" }, "")).toBe(
    "tts_unavailable",
  );
});

test("a failure that is not shown has no text, a busy service the general one", () => {
  expect(toUserVoiceError("")).toBeUndefined();
  expect(toUserVoiceErrorOrEmpty("")).toBe("");
  expect(toUserVoiceError("x", "AT_CAPACITY")).toBe("Something went wrong. Please try again.");
});
