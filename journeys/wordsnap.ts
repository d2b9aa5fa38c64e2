import { giveEars } from "./support/ear";
import { soundAsOnAnIPhone } from "./support/iphoneSound";
import type { Stage } from "./support/stage";

/** For every word of the round, by its hint: what Mei says when she sees it, and how that is judged. */
const PLAN: Record<string, { says?: string; isLate?: boolean; verdict: string }> = {
  大象: { says: "elephant", verdict: "Correct" },
  兔子: { says: "elephant", verdict: "Not quite" },
  蜘蛛: { says: "speaker", verdict: "Not quite" },
  蝴蝶: { says: "Where is the station?", verdict: "Not quite" },
  猴子: { says: "monkey", isLate: true, verdict: "No answer received" },
  恐龙: { verdict: "No answer received" },
};
/** Nobody knows a word sooner than this. Before, the first cue of the countdown can be heard. */
const REACTION_MS = 400;
/** In ms: after a right word, and for all others after the time has run out. */
const LATEST_VERDICT = 500;

const NAMES: Record<string, string> = {
  大象: "elephant",
  兔子: "rabbit",
  蜘蛛: "spider",
  蝴蝶: "butterfly",
  猴子: "monkey",
  恐龙: "dinosaur",
};

/** The countdown, the verdict and the answer have their sounds, also long after the last touch. */
export async function hearsTheGame(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await soundAsOnAnIPhone(mei.page);
  const ear = await giveEars(mei.page);
  const hears = (...names: string[]) =>
    mei.until(`hear ${names}`, async () => {
      const files = (await ear.files()).join();
      return new RegExp(names.join(".*,")).test(files);
    });
  await mei.open("WordSnapLibrary");
  await mei.tap(/^是谁在那儿, /);
  await mei.tap("Easy");
  await mei.tap("Start");
  await mei.sees("No answer received");
  await hears("countdown-3", "countdown-2", "countdown-1", "wrong", "");

  await mei.sees("2 of 6");
  await mei.sees("Listening");
  const hint = await mei.page.getByText(new RegExp(`^(${Object.keys(NAMES).join("|")})$`)).textContent();
  await mei.page.waitForTimeout(REACTION_MS);
  await mei.says(NAMES[hint ?? ""] ?? "");
  await mei.sees("Correct");
  await hears("correct", "");
}
hearsTheGame.needs = "hearing";

/** Runs in the page, and notes what is said about the answer, and when. */
function watchAnswer() {
  const seen: Record<string, { at: number; text: string }> = {};
  const look = () => {
    const text = document.querySelector("[aria-live=polite]")?.textContent ?? "";
    const state = /Listening|Checking|Correct|Not quite|No answer received/.exec(text)?.[0];
    if (state) seen[state] ??= { at: performance.now(), text };
  };
  new MutationObserver(look).observe(document.body, { subtree: true, childList: true, characterData: true });
  return seen;
}

export async function playsARound(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  const { page } = mei;
  await mei.open("WordSnapLibrary");
  await mei.tap(/^是谁在那儿, /);
  await mei.tap("Easy");
  // Three seconds are short: she says everything once before.
  for (const { says } of Object.values(PLAN)) if (says) await mei.says(says);
  await mei.tap("Start");

  const mistakes: string[] = [];
  for (let place = 1; place <= 6; place += 1) {
    await mei.sees(`${place} of 6`);
    const notes = await page.evaluateHandle(watchAnswer);
    await mei.sees("Listening");
    const hint = (await page.getByText(new RegExp(`^(${Object.keys(PLAN).join("|")})$`)).textContent()) ?? "";
    const { says, isLate, verdict } = PLAN[hint] ?? {};
    if (isLate) await mei.until("be too late", async () => "Checking" in (await notes.jsonValue()));
    else await page.waitForTimeout(REACTION_MS);
    const saidAt = says ? await mei.says(says) : 0;
    const hasVerdict = async () => /Correct|Not|No/.test(Object.keys(await notes.jsonValue()).join());
    await mei.until("learn how it was", hasVerdict);

    const { Listening: opened, Checking: closed, ...judged } = await notes.jsonValue();
    const [[given, { at, text }] = ["", { at: 0, text: "" }]] = Object.entries(judged);
    const delay = at - (verdict === "Correct" ? saidAt : (closed?.at ?? 0));
    const spoke = says ? `“${says}” until ${(saidAt - (opened?.at ?? 0)).toFixed(0)} ms` : "nothing";
    const story = `${hint}, ${spoke}: ${text} after ${delay.toFixed(0)} ms`;
    console.log(story);
    if (given !== verdict || delay > LATEST_VERDICT) mistakes.push(story);
  }
  if (mistakes.length > 0) throw new Error(`These verdicts are not fair:\n${mistakes.join("\n")}`);

  // The result counts them all, and the library knows of it.
  await mei.sees("Round complete");
  for (const metric of ["Correct: 1", "Missed: 3", "No answer: 2", "Accuracy: 17%"]) {
    await page.getByLabel(metric, { exact: true }).waitFor();
  }
  await mei.tap("Choose another scene");
  await mei.sees("Last: 1/6");
}
playsARound.needs = "quiet";
