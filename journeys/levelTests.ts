import { readContent } from "../backend/library";
import type { Person } from "./support/person";
import type { Stage } from "./support/stage";

const PATH = "/api/front/assessment/v1";
const words: { word: string; difficulty: number }[] = JSON.parse(readContent("tests", "words.json"));

const shot = async (p: Person, name: string) => {
  if (process.env.SHOTS) await p.page.screenshot({ path: `/tmp/shots/${name}.png` });
};

async function goesToTest(stage: Stage, test: string, situation: object = {}) {
  const mei = await stage.open({ as: "demo", ...situation });
  await mei.open("AssessmentHub");
  await mei.tap(new RegExp(`^(Start|Retest|开始|重测|再测一次|重新测试): ${test}$`));
  return mei;
}

/** Answers word after word, as somebody who knows those up to a difficulty and falls for one made-up word. */
async function answersWords(mei: Person, level: number) {
  const { page } = mei;
  const know = page.getByRole("button", { name: "Know", exact: true });
  const asked = new Set<string>();
  let isFooled = false;
  const isOver = async () => (await page.getByText(/^(Your vocabulary profile|Retry)$/).count()) > 0;
  while (!(await isOver())) {
    const word = (await page.getByRole("heading").allInnerTexts()).at(-1) ?? "";
    if (asked.has(word) || !(await know.isVisible())) {
      await page.waitForTimeout(20);
      continue;
    }
    asked.add(word);
    const real = words.find((one) => one.word === word);
    const saysKnown = real ? real.difficulty < level : !isFooled;
    if (asked.size === 3) await shot(mei, "asked");
    await mei.tap(saysKnown ? "Know" : "Don't know");
    await page.waitForTimeout(process.env.SHOTS ? 250 : 0);
    if (!real && saysKnown) {
      isFooled = true;
      await mei.sees(/^Gotcha/);
      await shot(mei, "fooled");
    }
    if (asked.size === 4) await shot(mei, "revealed");
    if (asked.size === 9) await shot(mei, "revealed2");
    await mei.tap(real && saysKnown ? "Got it right — next" : "Next");
  }
  return asked;
}

export async function learnsTheWordsThatATestFound(stage: Stage) {
  const mei = await goesToTest(stage, "Vocabulary");
  await mei.sees("History");
  await shot(mei, "intro");
  await mei.tap("Start the test");

  // The server takes the last answers, but the network goes before it can say so.
  let isLost = false;
  await mei.page.route(`**${PATH}/vocab/submit`, async (route) => {
    const response = await route.fetch();
    if (isLost || !(await response.json()).done) return route.fulfill({ response });
    isLost = true;
    await route.abort();
  });
  await answersWords(mei, 3.4);
  await shot(mei, "retry");
  await mei.tap("Retry");
  await mei.sees("Your vocabulary profile");
  await mei.page.waitForTimeout(process.env.SHOTS ? 1500 : 0);
  await shot(mei, "report");
  await mei.swipe([0.5, 0.8], [0.5, 0.1]);
  await mei.page.waitForTimeout(process.env.SHOTS ? 1500 : 0);
  await shot(mei, "report2");
}

export async function readsUntilTheTimeIsUp(stage: Stage) {
  const mei = await goesToTest(stage, "Reading", { at: "2027-03-03T08:00:00Z" });
  await shot(mei, "rintro");
  await mei.tap("Start the test");
  await mei.sees(/^Gap fill/);
  await shot(mei, "gaps");
}
