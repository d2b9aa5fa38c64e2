import { splitGlowColors, splitPersonaVars } from "@/features/tutors/splitColors";
import { SPLIT_PERSONA_TONES } from "@/theme/personaTones";
import { SPLIT_FIXED_VARS } from "./fixedTones";
import { splitImmersivePalette } from "./splitImmersivePalette";

const { jasmine } = SPLIT_PERSONA_TONES;
if (!jasmine) throw new Error("The house has no Jasmine.");

test("a tutor's tone colours the captions, the board and the light", () => {
  expect(splitPersonaVars(jasmine, "dark")).toMatchObject({
    aiGlow: "rgba(100,216,189,0.22)",
    board: "rgba(34,47,43,0.92)",
    boardBorder: "rgba(100,216,189,0.38)",
  });
  expect(splitPersonaVars(jasmine, "light")).toMatchObject({
    board: "rgba(20,32,29,0.92)",
    aiDim: "rgba(180,83,42,0.55)",
  });
  expect(SPLIT_FIXED_VARS.green.dark.board).toBe("rgba(35,42,40,0.92)");
  expect(splitGlowColors(jasmine.glow, "dark")).toMatchObject({
    ai: { a: [100, 216, 162], b: [100, 216, 216], core: [124, 222, 200] },
    idle: { a: [143, 163, 154] },
  });
});

test("a call has its tutor's colours, always in the same object", () => {
  const palette = splitImmersivePalette("jasmine", true);
  expect(palette).toMatchObject({
    chipBg: "rgba(196,214,206,0.08)",
    dockModeOnBg: "rgba(108,207,181,0.18)",
    endedScrim: "rgba(13,21,20,0.97)",
    ballAiBg: "rgba(38,54,50,0.95)",
    ballUserFg: "#34d399",
  });
  expect(splitImmersivePalette(" Jasmine", true)).toBe(palette);
});

test("a tutor of the learner's own is green", () => {
  expect(splitImmersivePalette("custom-7", true)).toMatchObject({
    background: "#0E1111",
    dockModeOnText: "#95F6C0",
    boardAccent: "#95F6C0",
    split: { ai: "#95F6C0", aiGlow: "rgba(149,246,192,0.2)", led: "#79DAA6" },
  });
  expect(splitImmersivePalette("custom-7", false)).toMatchObject({
    boardAccent: "#95F6C0",
    hangupTipBg: "rgba(255,255,255,0.97)",
    split: { led: "#00A862" },
  });
});
