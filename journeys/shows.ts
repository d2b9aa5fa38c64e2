import { giveEars } from "./support/ear";
import type { Stage } from "./support/stage";

const KNOWN = ["you're telling me", "run in the family"];

export async function learnsTenExpressionsOfAShow(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  const { isPlaying } = await giveEars(mei.page);
  await mei.open("Speaking");
  await mei.tap(/^We Fix Almost Everything, .*Not started$/);
  await mei.tap(/^S01E01 The Tick/);
  await mei.sees("We Fix Almost Everything · S01E01");
  for (const expression of KNOWN) await mei.tap(expression);
  await mei.tap("Practice 10 selected");

  for (let card = 0; card < 10; card += 1) {
    await mei.sees(`This round ${card} / 10`);
    await mei.tap("Show answer");
    await mei.tap(/^Play pronunciation: /);
    await mei.until("hear the line", isPlaying);
    await mei.tap(card % 3 === 0 ? /^Missed it/ : /^Said it/);
  }
  await mei.sees("You went through all 10 — review keeps them fresh.");

  // The list begins afresh, and the way back leads through the episodes.
  await mei.tap("Back to list");
  await mei.finds("Practice 12 selected");
  await mei.goBack();
  await mei.finds(/^S01E02/);
  await mei.goBack();
  await mei.sees("Choose a show to practice speaking");
  await mei.goBack();
  await mei.finds("Today");
  await mei.open("Speaking");
  await mei.tap("In progress");
  await mei.finds(/^We Fix Almost Everything, .*Practiced 1 \/ 3$/);
}

/** The line at which the server would open the episode that is being read. */
async function lastPlace(stage: Stage): Promise<number | undefined> {
  const requests = (await stage.control("GET", "requests")) as { url: string; body?: object }[];
  const { body } = requests.findLast(({ url }) => url.endsWith("/progress")) ?? {};
  return (body as { lastLineIndex?: number } | undefined)?.lastLineIndex;
}

export async function readsAnEpisodeOverTwoVisits(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await mei.open("DramaReading", { filter: "tv_show" });
  await mei.tap(/^Somebody Lit the Lamp, .*In your plan · Not started$/);
  await mei.tap(/^S01E03 Six Cats/);
  await mei.sees("1 / 3");
  await mei.tap("Next page");
  await mei.sees("Eleven twenty.");
  await mei.until("have the place kept", async () => (await lastPlace(stage)) === 30);

  await mei.restart();
  await mei.open("DramaReading", { filter: "filter_reading" });
  await mei.tap(/^Somebody Lit the Lamp/);
  await mei.sees("2 / 3");
  await mei.tap(/^S01E03 Six Cats/);
  await mei.sees("Eleven twenty.");

  // A word of the episode, and one that only the dictionary knows.
  await mei.tapWord("fool");
  await mei.sees("From this episode");
  await mei.tap("Close");
  await mei.tapWord("shone");
  await mei.sees("In this line");
  await mei.tap("Add to wordbook");
  await mei.sees("Added");
  await mei.tap("Close");
  await mei.tap("Next page");
  await mei.sees("Finished");
  await mei.tap("Back");
  await mei.sees("1 / 3 episodes read");

  // It stands out in whatever is read next, and leads back to where it was met.
  await mei.open("Reading", { title: "A letter", content: "The sun will shine." });
  await mei.sees("Learning Words (1)");
  await mei.open("WordDetail", { word: { word: "shine" } });
  await mei.sees(/^“Forty years you/);
  await mei.tap("Somebody Lit the Lamp · S01E03");
  await mei.sees("3 / 3");
}
