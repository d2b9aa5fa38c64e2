/*
 * Pins down the rules for turn ids, late sound, captions and final texts. Times are passed in as
 * plain numbers, so no clock or timer is involved.
 */
import { AssistantTextGate, InterruptedAudioGate, resolveFinalAssistantText } from "./gates";
import { interruptedTurnIdentity, isForeignTurn } from "./turnIdentity";

// One differing id is enough to be foreign, even if the other agrees; an id that either side lacks
// decides nothing.
test.each([
  [{ turnId: "1", streamId: "a" }, { turnId: "2", streamId: "a" }, true],
  [{ turnId: "1", streamId: "a" }, { streamId: "b" }, true],
  [{ turnId: "1" }, { streamId: "a" }, false],
  [{ turnId: "", streamId: "" }, { turnId: "1", streamId: "a" }, false],
  [interruptedTurnIdentity("1", ""), { turnId: "1" }, true],
  [interruptedTurnIdentity("1", ""), { turnId: "" }, false],
])("after %j, %j is foreign: %s", (current, incoming, isForeign) => {
  expect(isForeignTurn(current, incoming)).toBe(isForeign);
});

test("late sound is kept out for a while", () => {
  const gate = new InterruptedAudioGate();
  // Blocked until 1000 + 5000 = 6000, and 6000 itself is already free.
  gate.block(5000, 1000);
  expect([5999, 6000].map((now) => gate.isBlocked(now))).toEqual([true, false]);
  gate.reset();
  expect(gate.isBlocked(1000)).toBe(false);
});

test("a caption waits for the voice, but not for long", () => {
  const gate = new AssistantTextGate();
  const at = (now: number, change = {}) =>
    gate.update({ turnId: "1", text: "Hello", active: true, audioReceived: false, ...change }, now);
  const hidden = (waitMs: number | null) => ({ visible: false, waitMs });
  const shown = { visible: true, waitMs: null };
  expect(at(0, { text: "" })).toEqual(hidden(null));
  // The wait counts from the first text at 100, not from the empty update at 0: at 1100 there are
  // 2500 - 1000 = 1500 ms left, at 2600 none.
  expect([at(100), at(1100), at(2600)]).toEqual([hidden(2500), hidden(1500), shown]);
  expect(at(2700, { turnId: "2" })).toEqual(hidden(2500));
  expect(at(2800, { turnId: "2", audioReceived: true })).toEqual(shown);
  // Sound once reported counts for the rest of the turn, even if a later update says there was
  // none; going inactive forgets it.
  expect(at(2900, { turnId: "2" })).toEqual(shown);
  expect(at(3000, { turnId: "2", active: false })).toEqual(hidden(null));
  expect(at(3100, { turnId: "2" })).toEqual(hidden(2500));
});

test("the server's text of a reply counts when there is one", () => {
  expect(resolveFinalAssistantText("  ", "so far")).toBe("so far");
  expect(resolveFinalAssistantText(" whole ", "so far")).toBe(" whole ");
});
