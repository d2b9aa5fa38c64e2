import { getImmersiveAiTextRenderMode } from "./aiTextRenderMode";
import { anchorSpace, isOverTeacher, isSamePlace } from "./captionPlaces";
import { buildLines, computeVisuals } from "./lyricLines";

test("an exchange gives the lines that have something to show", () => {
  const turn = { userText: " Hi ", aiText: "Hello", isLive: true };
  const lines = buildLines([
    { ...turn, turnId: "a", userText: " ", aiText: "" },
    { ...turn, turnId: "b" },
    { ...turn, turnId: "c", systemTip: "cooldown" },
  ]);
  expect(lines.map(({ key, text, isLive }) => [key, text, isLive])).toEqual([
    ["user-0", "Hi", true],
    ["ai-1", "Hello", true],
    ["user-2", "Hi", true],
    ["system-3", "cooldown", false],
  ]);
});

test("what the learner says stays the same line when its exchange gets a name", () => {
  const heard = { userText: "I lost it", aiText: "", isLive: true };
  const keys = ["live-turn", "turn-a"].map((turnId) => buildLines([{ ...heard, turnId }])[0]?.key);
  expect(keys[0]).toBe(keys[1]);
});

test("older lines are dimmer, and only the newest reply waits for its voice", () => {
  expect([0, 1, 2, 3, 4].map((depth) => computeVisuals(depth).opacity)).toEqual([1, 0.78, 0.56, 0.45, 0.45]);
  expect(getImmersiveAiTextRenderMode({ isLiveTurn: true, isPrevious: false }).useAudioSync).toBe(true);
  expect(getImmersiveAiTextRenderMode({ isLiveTurn: true, isPrevious: true }).immediate).toBe(true);
});

test("the newest line rests at its anchor until the lines fill the room", () => {
  const room = { anchor: 0.5, areaHeight: 500, paddingBottom: 26 };
  expect(anchorSpace({ ...room, blockHeight: 40, newest: { top: 0, height: 40 } })).toBe(204);
  expect(anchorSpace({ ...room, blockHeight: 600, newest: { top: 300, height: 40 } })).toBe(0);
  expect(anchorSpace({ ...room, blockHeight: 40, newest: undefined })).toBe(0);
  expect(anchorSpace({ ...room, anchor: null, blockHeight: 40, newest: { top: 0, height: 40 } })).toBe(0);
});

test("a veil stands behind a line that reaches over the tutor", () => {
  expect(isOverTeacher(195, 0, 0.4, 500)).toBe(true);
  expect(isOverTeacher(196, 0, 0.4, 500)).toBe(false);
  expect(isOverTeacher(230, 40, 0.4, 500)).toBe(true);
  expect(isSamePlace({ top: 10, height: 20 }, { top: 10.4, height: 20 })).toBe(true);
  expect(isSamePlace({ top: 10, height: 20 }, { top: 10, height: 20.5 })).toBe(false);
});
