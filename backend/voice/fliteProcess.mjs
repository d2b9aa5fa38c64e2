// Speaks English. Takes { words, voice, pitch, pace } and answers { samples (16 kHz), sounds, soundsOfWords }.
import { answerParent } from "./answerParent.mjs";
import { runFlite, soundsOf } from "./flite.mjs";

answerParent(async ({ words, voice, pitch, pace }) => {
  const manner = ["--setf", `duration_stretch=${pace}`];
  if (pitch) manner.push("--setf", `int_f0_target_mean=${pitch}`);
  const { printed, samples } = await runFlite(words.join(" "), "-voice", voice, ...manner, "-psdur");
  const sounds = printed
    .trim()
    .split(/\s+/)
    .map((sound) => sound.split(":"))
    .map(([name, end]) => ({ name, endMs: Math.round(Number(end) * 1000) }));
  const bare = words.map((word) => word.replace(/^[^\w$£]+|\W+$/g, "") || "a");
  return { samples, sounds, soundsOfWords: await soundsOf(bare) };
});
