import type { Person } from "./support/person";
import type { Stage } from "./support/stage";

const FIELD = "Look up, translate, or find the words";

/** From an article that the local backend has in both languages. */
const PASSAGE =
  "Ask for a cup of tea almost anywhere in the world, and you will hear one of two words. In English it is tea, in French thé, in German Tee. But in Portuguese it is chá, in Russian chay, and in Hindi chai. Only a few languages have a word of their own. Why just two?";

async function openSearch(stage: Stage): Promise<Person> {
  const mei = await stage.open({ as: "demo" });
  await mei.tap("Wordbook");
  await mei.tap(FIELD);
  await mei.sees("Recent lookups");
  return mei;
}

async function searches(mei: Person, text: string) {
  await mei.type(FIELD, text);
  await mei.page.keyboard.press("Enter");
}

export async function findsWhatSomebodyMeans(stage: Stage) {
  const mei = await openSearch(stage);
  await searches(mei, "jelous");
  await mei.sees('"jelous" isn\'t in the dictionary');
  await mei.tap(/^jealous\b/);
  await mei.finds(FIELD, { value: "jealous" });
  await stage.control("POST", "faults", { path: "/api/front/word/v1/add", status: 503, times: 1 });
  await mei.tap("Add to wordbook");
  await mei.sees("Something went wrong. Try again.");
  await mei.tap("OK");
  await mei.tap("Add to wordbook");
  await mei.sees("Added · Learning");
  await searches(mei, "jealous");
  await mei.tap(/View in wordbook/);
  await mei.finds(/^jealous\b/);
  await mei.goBack();

  await searches(mei, "give up");
  await mei.sees("放弃");
  await searches(mei, "She was the captain of the ferry.");
  await mei.sees(/船长/);

  await mei.type(FIELD, "尴尬");
  await mei.sees("Press Enter to see English expressions");
  await mei.page.keyboard.press("Enter");
  await mei.sees('Ways to say "尴尬"');
  await mei.tap("awkward");
  await mei.finds(FIELD, { value: "awkward" });
  await mei.tap("Add to wordbook");
  await mei.sees("Added · Learning");

  // What was searched can be searched again, and forgotten.
  await mei.tap("Clear");
  await mei.tap("Reverse");
  await mei.seesNo("give up");
  await mei.tap("Clear");
  await mei.sees("No lookups yet");
  await mei.tap("Words");
  await mei.tap("jealous");
  await mei.tap(/View in wordbook/);
  await mei.sees("My Wordbook");
  await mei.finds(/^jealous\b/);
  await mei.finds(/^awkward/);
}

export async function readsALongTextAsAnArticle(stage: Stage) {
  const mei = await openSearch(stage);
  await searches(mei, PASSAGE);
  await mei.sees(/^几乎无论/);
  await mei.tap("Read it immersively");
  await mei.finds("Article content...", { value: PASSAGE });
  await mei.tap("Start Reading");
  await mei.tapWord("anywhere");
  await mei.sees("Context Meaning");
}
