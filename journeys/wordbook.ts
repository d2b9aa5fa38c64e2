/*
 * Journeys through the wordbook: learning a ready-made list, marking words as learned from several
 * pages, and arranging the books. Most begin at the opened wordbook, change something by tapping,
 * and then look for the change in another place, often in the counts on the tabs. Those counts are
 * read from labels such as "Learning: 5", so their wording is part of what is tested. Reordering
 * needs a real drag, which is sent to the browser as single touch events.
 */
import type { Person } from "./support/person";
import type { Stage } from "./support/stage";

async function openWordbook(stage: Stage): Promise<Person> {
  const mei = await stage.open({ as: "demo" });
  await mei.tap("Me");
  // Its tab has the same name.
  await mei.page.getByRole("button", { name: "Wordbook", exact: true }).tap();
  // A count that does not start with 0 shows that the words have arrived, so later steps do not
  // act on an empty list.
  await mei.finds(/^Learning: [1-9]/);
  return mei;
}

/** The words on show, from the top. */
async function words({ page }: Person): Promise<string[]> {
  // The rows are known by the difficulty in their accessible name. The word itself is the first
  // line of a row's text.
  const rows = page.getByRole("button", { name: /Difficulty: \d\/5/ });
  return (await rows.allInnerTexts()).map((text) => text.split("\n")[0] ?? "");
}

export async function learnsALexiconSortsAndEditsIt(stage: Stage) {
  const mei = await openWordbook(stage);
  await mei.tap(/^Select Wordbook/);
  await mei.tap(/^School Bells/);
  await mei.sees("Learning not enabled yet");
  await mei.tap("Enable learning");
  await mei.tap("New Words Per Day −5");
  await mei.tap("Enable learning");
  await mei.finds("Learning: 5");

  await mei.tap("Sort by");
  await mei.tap("Z-A");
  await mei.until("see the words from Z to A", async () => {
    const shown = await words(mei);
    // The length guards against a list that is empty or half drawn, which could be in order by
    // chance. `toSorted` gives a new array, so the shown order stays as it was for the comparison.
    return shown.length === 5 && shown.join() === shown.toSorted((a, b) => b.localeCompare(a)).join();
  });
  // Read only once the order has settled, since the steps below need the same word throughout.
  const [first = ""] = await words(mei);

  await mei.tap("Edit");
  // The first attempt to mark the word fails and must leave the count at 5. The second one goes
  // through.
  await stage.control("POST", "faults", { path: "/compat/api/word/add", status: 503, times: 1 });
  await mei.tap(`Learned: ${first}`);
  await mei.sees("Update failed");
  await mei.tap("OK");
  await mei.finds("Learning: 5");
  await mei.tap(`Learned: ${first}`);
  await mei.finds("Learned: 1");
  // The list on show is still that of the words being learned, which the word has to leave. It
  // turns up again under Learned.
  await mei.seesNo(first);
  await mei.tap("Learned: 1");
  await mei.sees(first);

  // Only from wordbooks of one's own can words be taken.
  await mei.tap(/^Select Wordbook/);
  await mei.tap(/^Grandma's Kitchen/);
  await mei.tap(/^New: /);
  await mei.tap("Delete: broth");
  await mei.sees("Are you sure you want to delete this word?");
  await mei.tap("Delete");
  await mei.seesNo("broth");
}

export async function learnsAWordWhereItWasMet(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  const article = "The Orchestra You Can Eat";
  await mei.tap("Wordbook");
  await mei.tap("Look up, translate, or find the words");
  await mei.type("Look up, translate, or find the words", "celery");
  await mei.page.keyboard.press("Enter");
  await mei.sees("From your reading");
  await mei.tap(/View in wordbook/);
  const learned = mei.page.getByRole("tab", { name: /^Learned: [1-9]/ });
  // From "Learned: 12" this takes 12. The journey then expects 13 after the first word and 14
  // after the second, whatever number the demo account starts with.
  const before = Number((await learned.getAttribute("aria-label"))?.split(" ")[1]);

  // In the article, as the word's page and the wordbook know at once.
  await mei.tap(/^celery/);
  await mei.tap(article);
  await mei.tap("Mark as Learned: celery");
  // Of the article's words one is still to be learned. Once "crack" is marked too, the whole
  // heading has to go.
  await mei.sees("Learning Words (1)");
  await mei.goBack();
  await mei.sees("Learned");
  await mei.seesNo("Mark as Learned");
  await mei.goBack();
  await mei.finds(`Learned: ${before + 1}`);

  // On the word's page, as the article knows.
  await mei.tap(/^crack/);
  await mei.tap("Mark as Learned");
  await mei.tap(article);
  // The article's text must be there first, or the missing heading would prove nothing.
  await mei.sees(/hold out a bowl/);
  await mei.seesNo(/^Learning Words/);
  await mei.goBack();
  await mei.goBack();
  await mei.tap(`Learned: ${before + 2}`);
  await mei.finds(/^celery/);
  await mei.finds(/^crack/);
}

export async function arrangesWordbooks(stage: Stage) {
  const mei = await openWordbook(stage);
  await mei.tap("Manage wordbooks");
  await mei.tap("At the Office");
  await mei.type("New Words Per Day", "15");
  await mei.tap(/^At the Office: /);
  await mei.tap("Red");
  await mei.tap("At the Office");
  await drag(mei, "Reorder: At the Office", -2);
  await mei.tap("Add Curious Minds");
  await mei.finds("Curious Minds");
  await mei.tap("Close");

  // What was changed has been kept, in the new order.
  await mei.finds("Manage wordbooks", { disabled: false });
  await mei.tap("Manage wordbooks");
  // Matches the handles of all rows, so their labels, read in one go, give the order of the books.
  const rows = mei.page.getByLabel(/^Reorder: /);
  await mei.until("see the new order", async () => {
    const names = await rows.evaluateAll((all) => all.map((one) => one.getAttribute("aria-label")));
    return names[0] === "Reorder: At the Office" && names.at(-1) === "Reorder: Curious Minds";
  });
  await mei.finds("At the Office: Red");
  await mei.tap("At the Office");
  await mei.finds("New Words Per Day", { value: "15" });
}

/** Holds the handle of a row and moves it over some others. */
async function drag({ page }: Person, handle: string, rows: number) {
  await page.waitForTimeout(500);
  // The defaults stand in where the handle has no box on the page.
  const { x = 0, y = 0, height = 0 } = (await page.getByLabel(handle).boundingBox()) ?? {};
  // Playwright's own touchscreen can only tap, so the drag goes through Chromium's DevTools
  // protocol.
  const touch = await page.context().newCDPSession(page);
  // The finger stays 10 pixels inside the handle's left edge, at half its height, and moves up or
  // down only.
  const at = (distance: number) => ({ touchPoints: [{ x: x + 10, y: y + height / 2 + distance }] });
  await touch.send("Input.dispatchTouchEvent", { type: "touchStart", ...at(0) });
  // The finger rests before it moves, so that the row is held and the list not scrolled.
  await page.waitForTimeout(400);
  for (let step = 1; step <= 8; step += 1) {
    // A row counts as 66 pixels. For two rows up that makes -132 in eight steps of -16.5, enough
    // for the app to follow the finger.
    await touch.send("Input.dispatchTouchEvent", { type: "touchMove", ...at((rows * 66 * step) / 8) });
  }
  // Let go at full speed, the browser takes it for a fling, and the next tap for the finger that stops it.
  await page.waitForTimeout(200);
  await touch.send("Input.dispatchTouchEvent", { type: "touchMove", ...at(rows * 66) });
  await touch.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });
  await touch.detach();
}
