import { readContent } from "../../backend/library";
import type { Person } from "./person";

const words: { word: string; difficulty: number }[] = JSON.parse(readContent("tests", "words.json"));

/** Answers word after word, as somebody who knows those up to a difficulty. Gives those that were new to them. */
export async function answersWords(person: Person, level: number) {
  const { page } = person;
  const unknown: string[] = [];
  const button = (name: string) => page.getByRole("button", { name, exact: true });
  const outcome = page.getByText(/^(Your vocabulary profile|Retry)$/);
  const choice = button("Know").or(outcome).first();
  for (;;) {
    await choice.waitFor();
    if (await outcome.count()) return unknown;
    const word = (await page.getByRole("heading").allInnerTexts()).at(-1) ?? "";
    const isKnown = (words.find((one) => one.word === word)?.difficulty ?? 9) < level;
    await person.tap(isKnown ? "Know" : "Don't know");
    await person.tap(isKnown ? "Got it right — next" : "Next");
    if (!isKnown) unknown.push(word);
  }
}
