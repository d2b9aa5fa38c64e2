import { demoArticles } from "./support/demoArticles";
import { holdAnswer } from "./support/heldAnswer";
import type { Person } from "./support/person";
import type { Stage } from "./support/stage";

const DAY = "2026-12-23T09:00:00+08:00";

/** How a piece of the text is drawn. */
const lookOf = (person: Person, text: string) =>
  person.page
    .getByText(text, { exact: true })
    .first()
    .evaluate((element) => {
      const { fontWeight, backgroundColor } = getComputedStyle(element);
      return { isBold: fontWeight === "700", isLit: backgroundColor !== "rgba(0, 0, 0, 0)" };
    });

async function waitsForLight(person: Person, sentence: string) {
  await person.until(`see “${sentence}” lit`, async () => (await lookOf(person, sentence)).isLit);
}

export async function findsAnArticleAndReadsItToTheEnd(stage: Stage) {
  const mei = await stage.open({ as: "demo", at: DAY });
  await mei.tap("Articles");
  await mei.tap("一片叶子，两个词");
  await mei.sees("One Leaf, Two Words");

  await mei.tapWord("coast");
  await mei.sees("Context Meaning");
  await mei.sees(/海岸/);
  const readNotes = await mei.takesNotes();
  await mei.tap("Add to Learning");
  await mei.seesNo("Context Meaning");
  await mei.until("be told of the new word", async () => (await readNotes()).includes("Added to learning"));
  if (!(await lookOf(mei, "coast")).isBold) throw new Error("The word does not stand out.");

  await mei.tap("Listen mode");
  await mei.tap("Pause");
  await mei.sees("Sentence 1 of 20");
  await mei.tap("Sentence 2 of 20");
  await waitsForLight(mei, "In English it is tea, in French thé, in German Tee.");
  await mei.tap("Exit listen mode");

  await mei.tap("Show translation");
  await mei.sees(/^几乎无论/);

  await mei.sees("Learning Words (1)");
  await mei.tap("Complete Reading");
  await mei.sees("This article moves to Read; unmarked words join your familiar words.");
  await mei.tap("OK");
  await mei.sees("What would you like to read today?");

  await mei.tap("Start immersive reading");
  await mei.tap("Generate from my words");
  await mei.sees("coast");
}

/** The sentence that a word stands in, and the card of the word. */
const placesOf = ({ page }: Person, word: string) =>
  page
    .getByText(word, { exact: true })
    .first()
    .evaluate((element) => {
      const sentence = element.parentElement?.getBoundingClientRect();
      const card = document.querySelector("[role=dialog] [role=heading]")?.getBoundingClientRect();
      const isMarked = getComputedStyle(element).backgroundColor !== "rgba(0, 0, 0, 0)";
      return { top: sentence?.top ?? 0, bottom: sentence?.bottom ?? 0, card: card?.top ?? 0, isMarked };
    });

export async function readsOnAboveTheCardOfAWord(stage: Stage) {
  for (const [device, word] of [
    ["phone", "electricity"],
    ["tablet", "hobbies"],
  ] as const) {
    const mei = await stage.open({ as: "demo", device });
    await mei.open("Reading", { articleId: "curated-1" });
    await mei.sees(word);
    const before = await placesOf(mei, word);
    await mei.tapWord(word);
    await mei.until("read the whole sentence above the card", async () => {
      const { top, bottom, card, isMarked } = await placesOf(mei, word);
      return isMarked && top > 0 && bottom < card;
    });
    await mei.sees("Context Meaning");
    await mei.tap("Close");
    await mei.until("find the text where it was", async () => {
      const { top, isMarked } = await placesOf(mei, word);
      return !isMarked && top === before.top;
    });
  }
}

const LETTER = "Dear Ren. The ferry was late again.\n\nWe waited in the cold harbour. Then it came!";

/** A text that the server does not know, as one is while it is being stored. */
async function openLetter(stage: Stage) {
  const ren = await stage.open({ as: "demo" });
  await ren.open("Reading", { title: "A letter", content: LETTER });
  await ren.sees("The ferry was late again.");
  return ren;
}

export async function listensFromTheSentenceUnderTheFinger(stage: Stage) {
  const ren = await openLetter(stage);
  await ren.tapWord("waited", 900);
  await waitsForLight(ren, "We waited in the cold harbour.");
  await waitsForLight(ren, "Then it came!");
  // The finger that was lifted has not opened a card.
  await ren.seesNo("Basic Meaning");

  // A word that is spoken silences the text.
  await ren.tapWord("again");
  await ren.tap("Play pronunciation");
  await ren.tap("Close");
  await ren.sees("Sentence 1 of 4");
  await ren.tap("Play");
  await waitsForLight(ren, "Dear Ren.");
}

export async function keepsMeaningsApartThatComeLate(stage: Stage) {
  const ren = await openLetter(stage);
  const path = "/compat/api/word/translate/enhanced";
  const late = await holdAnswer(ren, "POST", path);
  await ren.tapWord("late");
  await ren.sees("Translating...");
  await ren.tap("Close");
  await ren.tapWord("cold");
  await ren.sees(/冷/);
  late.letGo();
  await ren.page.waitForTimeout(500);
  await ren.seesNo(/[晚迟]/);
  await ren.tap("Close");
  await ren.tapWord("late");
  await ren.sees(/[晚迟]/);
  await ren.tap("Close");

  await stage.control("POST", "faults", { path, status: 503, times: 1 });
  await ren.tapWord("again");
  await ren.sees("Translation failed");
  await ren.tap("OK");
  await ren.tap("Close");
  await ren.tapWord("again");
  await ren.sees(/再/);
}

/** The learner's own articles: one that the server has written, and the letter. */
function ownArticles(stage: Stage) {
  const { own, first: written } = demoArticles(stage);
  const letter = { ...written, id: 9999, title: "A letter", content: LETTER };
  own.push(letter);
  return { written: written.id, letter: letter.id };
}

export async function hasOwnArticlesTranslated(stage: Stage) {
  const { written, letter } = ownArticles(stage);
  const mei = await stage.open({ as: "demo" });
  await mei.open("Reading", { articleId: written });
  await mei.tap(/^Translate into/);
  await mei.finds("Hide translation");
  await mei.sees(/，.*。$/);
  await mei.tap("Back");

  await mei.open("Reading", { articleId: letter });
  await mei.tap(/^Translate into/);
  await mei.sees("This server has no translator for texts of your own.");
}

export async function findsTheWordsOfATextThatWasEdited(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await mei.open("Reading", { articleId: ownArticles(stage).letter });
  await mei.sees("Learning Words (2)");
  await mei.tap("More actions");
  await mei.tap("Edit");
  await mei.type("Article content...", "The harbour was empty.");
  await mei.tap("Save");
  await mei.sees("Learning Words (1)");
}

export async function isCreditedWithListeningOnce(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await mei.open("Reading", { articleId: ownArticles(stage).letter });
  await mei.tap("Listen mode");
  await waitsForLight(mei, "Then it came!");
  await mei.finds("Play");
  await mei.tap("Back");
  await mei.tap("Back");
  await mei.finds("Today");
  const reports = await stage.callsTo("article/v1/listen");
  if (reports !== 1) throw new Error(`The server heard of it ${reports} times.`);
}

export async function readsOnWhenTheServerDoesNot(stage: Stage) {
  await stage.control("POST", "faults", {
    path: "/compat/api/vocabulary/article-learning-words",
    status: 500,
  });
  const reader = "/api/front/article/v1/reader/curated-4";
  await stage.control("POST", "faults", { path: `${reader}/read-plan`, status: 500, times: 1 });
  const ren = await stage.open({ as: "demo" });
  await ren.open("Reading", { articleId: "curated-4" });
  // Whoever only reads hears nothing of it, and whoever listens has it prepared once more.
  await ren.tap("Listen mode");
  await waitsForLight(
    ren,
    "Ask for a cup of tea almost anywhere in the world, and you will hear one of two words.",
  );
  await ren.tap("Exit listen mode");

  await ren.loseNetwork();
  await ren.tap("Favorites");
  await ren.page.waitForTimeout(3500);
  await ren.seesNo("Error");
  await ren.regainNetwork();

  // Nobody knows which words are being learned, so none is taken for known.
  await ren.sees(/a ship or a camel/);
  await ren.tap("Complete Reading");
  await ren.tap("OK");
  await ren.finds("Today");
  await ren.until("finish the article", async () => (await stage.callsTo("recommend/mark-read")) === 1);
  await ren.page.waitForTimeout(500);
  if (await stage.callsTo("word/add")) throw new Error("Words were taken for known.");
}

export async function countsWhatWasReadWithoutANetwork(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await mei.open("Reading", { articleId: "curated-4" });
  await mei.sees(/a ship or a camel/);
  await mei.loseNetwork();
  await mei.tap("Complete Reading");
  await mei.tap("OK");
  await mei.finds("Today");
  await mei.page.waitForTimeout(1000);
  await mei.regainNetwork();
  const isTold = async () =>
    (await stage.callsTo("recommend/mark-read")) === 1 && (await stage.callsTo("word/add")) === 1;
  await mei.until("have the article and its words counted", isTold);
}

export async function looksAWordUpWithoutAFinger(stage: Stage) {
  const mei = await stage.open({ as: "demo", at: DAY });
  await mei.open("Reading", { title: "Letters", content: "Dear ferry, the harbour waits." });
  await mei.sees("harbour");
  const { keyboard } = mei.page;
  const focused = () => mei.page.evaluate(() => document.activeElement?.textContent);
  await mei.until("reach the text", async () => {
    await keyboard.press("Tab");
    return (await focused()) === "Dear";
  });
  await keyboard.press("ArrowRight");
  if ((await focused()) !== "ferry") throw new Error(`The arrow led to ${await focused()}, not to ferry.`);
  await keyboard.press("Enter");
  await mei.sees("Context Meaning");
  await keyboard.press("Escape");
  await mei.until("be back at the word", async () => (await focused()) === "ferry");
}
