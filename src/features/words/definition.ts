import type { WordTranslation } from "./types";

export interface DefinitionLine {
  /** "n.", "adj.", or empty */
  pos: string;
  meanings: string[];
}

const TAG = "(?:n|v|adj|adv|pron|prep|conj|num|vt|vi|art|aux|int|interj|abbr)";
const BEFORE_TAG = new RegExp(`\\s+(?=${TAG}\\.\\s)`, "i");
const TAGGED = new RegExp(`^(${TAG}\\.)(.*)$`, "i");
const BARE_TAG = new RegExp(`^${TAG}$`, "i");

/** Each is replaced throughout before the next one is looked for. */
const ENTITIES: [entity: string, character: string][] = [
  ["&lt;", "<"],
  ["&gt;", ">"],
  ["&amp;", "&"],
  ["&quot;", '"'],
  ["&#39;", "'"],
  ["&apos;", "'"],
];

/** Reads lines such as "n. bank; shore v. to rely": a part of speech, then its meanings. */
export function parseDefinition(definition: string | null | undefined): DefinitionLine[] {
  const text = ENTITIES.reduce(
    (decoded, [entity, character]) => decoded.replaceAll(entity, character),
    definition ?? "",
  );
  return text
    .split("\n")
    .flatMap((line) => line.trim().split(BEFORE_TAG))
    .filter((piece) => !BARE_TAG.test(piece))
    .map((piece) => {
      const [, pos = "", meanings = piece] = TAGGED.exec(piece) ?? [];
      return { pos, meanings: meanings.split(/[;；]/).map(trim).filter(Boolean) };
    })
    .filter(({ meanings }) => meanings.length > 0);
}

const trim = (text: string) => text.trim();

/** Chinese has a wide sign between meanings. */
export const joinMeanings = (meanings: string[]): string =>
  meanings.join(/\p{Script=Han}/u.test(meanings.join("")) ? "；" : "; ");

/** A meaning may come in sections, each below a line such as "===Basic Meaning===". */
const SECTION_HEADER = /^\s*===.+?===\s*/m;
const NEXT_SECTION = /\n\s*===.+?===/;

export const withoutFirstHeader = (text: string) => text.trim().replace(SECTION_HEADER, "").trim();

/** The first section of the answer; empty when it has no meaning for the word. */
export function basicMeaning(answer: Pick<WordTranslation, "translate" | "definition"> | null): string {
  const text = withoutFirstHeader(answer?.translate?.trim() || answer?.definition || "");
  const [first = ""] = text.split(NEXT_SECTION);
  return first.trim();
}

export const contextMeaning = (answer: WordTranslation | null): string =>
  withoutFirstHeader(answer?.context_meaning ?? "");
