import type { Person } from "./person";

/** Types something, reads how the answer begins, and does not wait for the rest. */
export async function typesInChat(person: Person, words: string, answer: RegExp) {
  await person.type("Type a message...", words);
  await person.tap("Send");
  await person.sees(answer);
  await person.tap(/Tap to interrupt$/);
  await person.seesNo("Tap to interrupt");
}
