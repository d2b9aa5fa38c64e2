/*
 * Pins down the wire format and the reading of incoming values: which keys reach the JSON text,
 * how the bytes of a frame are laid out, and which unknown or untidy values are accepted or turned
 * down.
 */
import {
  bufferStatus,
  buildAudioFrame,
  clientReady,
  interrupt,
  isAvatarVisemeId,
  isServerMessage,
  isSttCapacityError,
  isVoiceServiceBusy,
  parseAudioFrame,
  parseLipSyncConfig,
  toolActionKeyFor,
} from "./protocol";

test("what has no value is not sent", () => {
  // The second and third calls differ in playing: false is sent, while an omitted value leaves no
  // key in the text.
  const sent = [
    interrupt(),
    bufferStatus(0, "t1", undefined, false),
    bufferStatus(0),
    clientReady({ mode: "realtime" }),
  ];
  expect(sent.map((message) => JSON.stringify(message.data))).toEqual([
    '{"t":"interrupt"}',
    '{"t":"buffer-status","turnId":"t1","d":{"bufferSeconds":0,"playing":false}}',
    '{"t":"buffer-status","d":{"bufferSeconds":0}}',
    '{"protocolVersion":"1.4.0","mode":"realtime"}',
  ]);
});

test("a server message names its subject", () => {
  const type = "server-message";
  // The subject must be a string, so the number 7 and missing data are both refused.
  const messages = [{ t: "status" }, { t: 7 }, undefined].map((data) => ({ label: "rtvi-ai", type, data }));
  expect(messages.map(isServerMessage)).toEqual([true, false, false]);
});

test("frames of sound are read where they lie in a larger buffer", () => {
  // The sequence number has 32 bits, so 2 ** 32 + 256 wraps to 256.
  const frame = buildAudioFrame(2 ** 32 + 256, 1, Uint8Array.of(7, 8));
  // Two bytes in front give the view an offset; reading from the start of its buffer would yield
  // wrong values.
  const around = Uint8Array.of(9, 9, ...frame).subarray(2);
  expect(parseAudioFrame(around)).toEqual({ seq: 256, codec: 1, payload: Uint8Array.of(7, 8) });
  expect(parseAudioFrame(frame.buffer)?.seq).toBe(256);
  expect(parseAudioFrame(frame.subarray(0, 5))?.payload).toHaveLength(0);
  expect(parseAudioFrame(frame.subarray(0, 4))).toBeNull();
});

test("only a known lip-sync configuration counts", () => {
  const unknown = { version: 0, input: "none" };
  expect(parseLipSyncConfig({ version: 1, input: "visemes" })).toEqual({ version: 1, input: "visemes" });
  for (const value of [{ version: 2, input: "visemes" }, { version: 1, input: "lips" }, null, "visemes"]) {
    expect(parseLipSyncConfig(value)).toEqual(unknown);
  }
  // 27 lies inside 0 to 31 but is left out, and 21.5 is no whole number.
  expect([0, 21, 21.5, 27, 31, 32].map(isAvatarVisemeId)).toEqual([true, true, false, false, true, false]);
});

test("a busy service is known by its code or its reason, however they are written", () => {
  expect(isVoiceServiceBusy(" at_capacity ")).toBe(true);
  expect(isVoiceServiceBusy(null, "STT_FAILED")).toBe(true);
  expect(isVoiceServiceBusy("OTHER", "other")).toBe(false);
  // This reason means a busy service, as the second check shows in capitals, but not a lack of
  // capacity.
  expect(isSttCapacityError(undefined, "stt_failed")).toBe(false);
  expect(isSttCapacityError(undefined, "STT_rate_limited")).toBe(true);
});

test("a tool that runs is told by its exact name", () => {
  expect(toolActionKeyFor(" blackboard ", "set")).toBe("voice_tool_action_blackboard_set");
  expect(toolActionKeyFor("Blackboard", "set")).toBeNull();
  expect(toolActionKeyFor(undefined, "set")).toBeNull();
});
