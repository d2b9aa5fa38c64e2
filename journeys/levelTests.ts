import { answersWords } from "./support/answersWords";
import type { Person } from "./support/person";
import type { Situation, Stage } from "./support/stage";

const PATH = "/api/front/assessment/v1";

async function opensTest(stage: Stage, test: string, situation: Situation = {}) {
  const mei = await stage.open({ as: "demo", ...situation });
  await mei.open("AssessmentHub");
  await mei.tap(`Retest: ${test}`);
  return mei;
}

export async function learnsTheWordsThatATestFound(stage: Stage) {
  const mei = await opensTest(stage, "Vocabulary");
  await mei.tap("Start the test");

  // The server takes the last answers, but the network goes before it can say so.
  let isLost = false;
  await mei.page.route(`**${PATH}/vocab/submit`, async (route) => {
    const response = await route.fetch();
    if (isLost || !(await response.json()).done) return route.fulfill({ response });
    isLost = true;
    await route.abort();
  });
  await answersWords(mei, 3);
  await mei.tap("Retry");
  await mei.sees("Your vocabulary profile");

  const learning = mei.page.getByRole("checkbox");
  const found = await learning.allInnerTexts();
  const [left = "", wanted = ""] = found.slice(-2);
  await mei.tap(left);
  await mei.finds(left, { checked: false });
  await mei.tap("Done");
  await mei.sees("All set");
  await mei.sees(/^\d+ added to learning$/);
  await mei.tap("View wordbook");
  await mei.sees(wanted);
  await mei.seesNo(left);
}

/** Does nothing until a text shows, second after second. */
async function letsTimePass({ page }: Person, text: string) {
  while (!(await page.getByText(text, { exact: true }).isVisible())) await page.clock.runFor(1000);
}

export async function readsUntilTheTimeIsUp(stage: Stage) {
  const mei = await opensTest(stage, "Reading", { at: "2027-03-03T08:00:00Z" });
  await mei.tap("Start the test");
  await mei.sees("Gap fill · part 1");
  await mei.finds("Submit this part", { disabled: true });
  await mei.page.keyboard.type("ning");
  await mei.page.keyboard.press("Enter");
  await mei.page.keyboard.type("ked");
  await mei.sees("2 / 12 filled");
  // The keyboard leaves half of the screen, and every gap is typed with its sentence in sight.
  await mei.page.setViewportSize({ width: 390, height: 480 });
  const emptyGaps = mei.page.getByRole("button", { name: /＿$/ });
  for (let gap = 3; gap <= 12; gap += 1) {
    await mei.page.keyboard.press("Enter");
    await mei.until(`see gap ${gap}`, async () => {
      const { y = 0, height = 0 } = (await emptyGaps.nth(gap - 3).boundingBox()) ?? {};
      const bar = await mei.page.getByLabel("Previous gap").boundingBox();
      return y >= 56 + 48 && y + height <= (bar?.y ?? 0);
    });
  }
  await mei.page.setViewportSize({ width: 390, height: 844 });

  await letsTimePass(mei, "Gap fill · part 2");
  await mei.sees("0 / 12 filled");
  await letsTimePass(mei, "Passage");
  await letsTimePass(mei, "0 / 4");
  await letsTimePass(mei, "Your reading profile");
  await mei.tap("Back to tests");
  await mei.finds("Retest: Reading");
}
