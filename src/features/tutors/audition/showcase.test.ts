/*
 * Checks the recorded showcase data against the English texts, and the rules for clips, tutors,
 * taglines and progress against small worked cases. The first test walks through every pair of
 * tutor and line, so a tutor or line added to the catalogue fails until its clip and text exist.
 * The other tests build their own input and need no files.
 */
import showcase from "@/assets/tutor-stage/showcase.json";
import en from "@/i18n/locales/en.json";
import {
  type AuditionPhase,
  auditionProgress,
  cellGlyph,
  homeAuditionTutor,
  isLearningEnglish,
  nextAuditionTutor,
  nextSubtitleFontSize,
  presetTutor,
  shortTutorTagline,
} from "./auditionRules";
import { activeWordIndex, clipKey, isSpeakingAt, loadOnce, type ShowcaseClip, speechSeconds } from "./clips";
import {
  isShowcaseTutorId,
  lineLabelKey,
  lineTranslationKey,
  SHOWCASE_LINES,
  SHOWCASE_TUTORS,
  showcaseClipUrl,
  showcasePosterRect,
  showcaseTutor,
} from "./showcase";

/**
 * Each pair is the start and the length of a word in milliseconds; the clip always lasts 9000.
 */
const clipOf = (...words: [t: number, d: number][]): ShowcaseClip => ({
  text: "",
  ms: 9000,
  words: words.map(([t, d]) => ({ text: "word", t, d })),
});

test("every line of every tutor is recorded as the learner reads it, each word in its time", () => {
  // A missing clip gives undefined below, so the comparison with the text fails instead of a read
  // throwing.
  const clips: Record<string, ShowcaseClip> = showcase.clips;
  for (const { id } of SHOWCASE_TUTORS) {
    for (const line of SHOWCASE_LINES) {
      const clip = clips[clipKey(id, line)];
      expect(clip?.text).toBe(en[lineTranslationKey(id, line)]);
      expect(clip?.words.map(({ text }) => text).join(" ")).toBe(clip?.text);
      const starts = clip?.words.map(({ t }) => t) ?? [];
      // Sorts a copy, since sort works in place and would otherwise compare the list with itself.
      expect(starts).toEqual([...starts].sort((a, b) => a - b));
      const last = clip?.words.at(-1);
      // More than a second must remain after the last word: one that starts at 7000 and lasts 500
      // needs a clip longer than 8500.
      expect((clip?.ms ?? 0) - (last?.t ?? 0) - (last?.d ?? 0)).toBeGreaterThan(1000);
    }
  }
});

test("the catalogue finds tutors, files and texts by their names", () => {
  expect(["aarav", "Savage", 5, ""].map(isShowcaseTutorId)).toEqual([true, false, false, false]);
  expect(showcaseTutor("nobody").id).toBe("savage");
  // The slash at the end of the base must not be doubled.
  expect(showcaseClipUrl("https://cdn.test/v1/", "jasmine", "twister", 720)).toBe(
    "https://cdn.test/v1/clips/jasmine/twister-720.mp4",
  );
  expect(lineLabelKey("kai", "sig")).toBe("landing_tutor_demo_label_sig_kai");
  expect(lineLabelKey("kai", "wow")).toBe("landing_tutor_demo_label_wow");
  // A scale of 0.91 makes 200 by 250 into 182 by 227.5; the 18 left over in width are halved to 9,
  // and the top is 250 × 0.008 = 2.
  expect(showcasePosterRect("aarav", 200, 250)).toEqual({ left: 9, top: 2, width: 182, height: 227.5 });
});

test("a moment of a clip has its word, and its silence between words", () => {
  const clip = clipOf([400, 200], [700, 100], [900, 300]);
  // Before the first word the index is -1; after the last one it stays on that word.
  expect([399, 400, 900, 8000].map((ms) => activeWordIndex(clip, ms))).toEqual([-1, 0, 2, 2]);
  // A word includes its start but not its end: 400 + 200 ends at 600, where it is already silent.
  expect([300, 599, 600, 700, 1200].map((ms) => isSpeakingAt(clip, ms))).toEqual([
    false,
    true,
    false,
    true,
    false,
  ]);
  expect(speechSeconds(clipOf([400, 300]))).toBe(1);
  expect(speechSeconds(clipOf([500, 300], [4000, 1000]))).toBe(5);
  expect(speechSeconds(clipOf())).toBeUndefined();
});

test("everybody shares one load, and after a failure the next one tries again", async () => {
  const load = jest
    .fn<Promise<string>, []>()
    .mockRejectedValueOnce(new Error("offline"))
    .mockResolvedValue("there");
  const loadShared = loadOnce(load);
  // Both calls are made before the first load settles, so they share its failure and load has run
  // once.
  const both = await Promise.allSettled([loadShared(), loadShared()]);
  expect([both.map(({ status }) => status), load.mock.calls.length]).toEqual([["rejected", "rejected"], 1]);
  // The count is read after both awaits: one failed load and one good one that both callers share.
  expect([await loadShared(), await loadShared(), load.mock.calls.length]).toEqual(["there", "there", 2]);
});

// A hyphen inside a word does not cut the tagline; a dash, a double hyphen or a comma does, the
// Chinese one included.
test.each([
  ["Sharp-tongued — brutal but it works", "Sharp-tongued"],
  ["Warm & patient -- talks you through it", "Warm & patient"],
  ["热情耐心，一步步带你说", "热情耐心"],
  [" No separators ", "No separators"],
  [", nothing before", ""],
])("%j is short: %j", (tagline, short) => expect(shortTutorTagline(tagline)).toBe(short));

test("an audition is for learners of English, with a tutor of the house", () => {
  // Case and region do not matter, but "enm" shows that starting with "en" is not enough.
  expect(["en", "EN_gb", "en-US", "enm", "es", ""].map(isLearningEnglish)).toEqual([
    true,
    true,
    true,
    false,
    false,
    false,
  ]);
  expect([presetTutor(" Jasmine "), presetTutor("aarav")]).toEqual(["jasmine", undefined]);
  expect(homeAuditionTutor({ personaKey: "savage", learningLanguage: "es" })).toBeUndefined();
  // The order runs round from the last tutor to the first, and an unknown key also leads to the
  // first.
  expect(["kai", "aarav", "custom_1"].map(nextAuditionTutor)).toEqual(["aarav", "savage", "savage"]);
});

test("a subtitle shrinks step by step, and never below what can be read", () => {
  // A step is 0.5, yet 8.7 stops at 8.5 and not at 8.2.
  expect([nextSubtitleFontSize(12, 2), nextSubtitleFontSize(8.7, 3), nextSubtitleFontSize(12, 1)]).toEqual([
    11.5, 8.5, 12,
  ]);
});

// 9000 of 6000 is capped at 1, a duration of 0 gives 0 without dividing, and "ended" is full
// whatever the times say.
test.each<[AuditionPhase, number, number, number]>([
  ["playing", 3000, 6000, 0.5],
  ["playing", 3000, 0, 0],
  ["paused", 9000, 6000, 1],
  ["loading", 3000, 6000, 0],
  ["ended", 0, 0, 1],
])("progress while %s, %d of %d ms: %d", (phase, played, duration, share) =>
  expect(auditionProgress(phase, played, duration)).toBe(share),
);

test("only the line that is held shows what happens to it", () => {
  expect([cellGlyph(true, "error"), cellGlyph(false, "error")]).toEqual(["alert", "play"]);
});
