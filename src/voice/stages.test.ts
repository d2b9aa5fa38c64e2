/*
 * Pins how stages turn into words, and how the history key and the time of a round are built.
 */
import { createMobileCoreTranslator } from "@/i18n/translator";
import { buildVoiceHistoryCacheKey, formatRoundTime } from "./rounds";
import { getStageLabel } from "./stages";

const t = createMobileCoreTranslator("en");

// In turn: trimming and case, a blank tutor name, a stage with a fixed text, an unknown stage
// returned untouched, and no stage.
test.each([
  [" thinking ", "Kai", "Kai is thinking..."],
  ["LLM", " ", "AI is thinking..."],
  ["STREAMING_STT", undefined, "Listening..."],
  ["some Stage", undefined, "some Stage"],
  ["", undefined, "Ready to talk"],
])("stage %j with the tutor %j reads %j", (stage, agent, label) => {
  expect(getStageLabel(stage, t, agent)).toBe(label);
});

test("rounds are kept by account and tutor, and their time is short", () => {
  expect(buildVoiceHistoryCacheKey("practice", "", " ")).toBe("corvane-voice-history:v1:guest:default");
  // `\s` because the space before PM may be a narrow no-break one.
  expect(formatRoundTime("2027-03-05T20:05:00")).toMatch(/^Mar 5, 08:05\sPM$/);
  expect([formatRoundTime(""), formatRoundTime("soon"), formatRoundTime(undefined)]).toEqual(["", "", ""]);
});
