import type { Person } from "./person";

/** From its first word to the last, and back to Home. */
export async function readsAnArticle(mei: Person, id: number, lastWord: string) {
  await mei.open("Reading", { articleId: `curated-${id}` });
  await mei.sees(lastWord);
  // Past the words that she learns in it.
  await mei.swipe([0.5, 0.8], [0.5, 0.2]);
  await mei.tap("Complete Reading");
  await mei.tap("OK");
  // Back on Home, a celebration may lie over everything at once.
  await mei.seesNo("Complete Reading");
}
