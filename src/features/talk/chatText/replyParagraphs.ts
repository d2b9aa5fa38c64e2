import { isSentenceEnd } from "@/features/articles/reading/sentences";

/** In UTF-16 units, the end being the first one after it. */
export interface ParagraphRange {
  start: number;
  end: number;
}

const PARAGRAPH_SENTENCES = 2;
/** A sentence that makes the paragraph this wide ends it. */
const FULL_WIDTH = 100;
/** Past it a comma does, too. */
const OVERFULL_WIDTH = 160;

const CLOSERS = new Map(
  ['""', "''", "“”", "‘’", "()", "[]", "{}", "（）", "「」", "『』", "《》", "【】"].map((pair) => [
    pair.charAt(0),
    pair.charAt(1),
  ]),
);
const QUOTE_CLOSERS = "\"'”’」』";
const TERMINALS = "。！？!?．.";
const COMMAS = ",，;；";

const FENCE = /[ \t]*(`{3,}|~{3,})/y;
const BLOCK_LINE = /[ \t]*(?:#{1,6}\s|>|[-+*]\s|\d+[.)]\s|\|)| {4}|\t/y;
const PARAGRAPH_OPENER = /\s*[\p{Lu}\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}\p{Script=Hangul}]/uy;
const LINK = /(?:https?:\/\/|www\.)[^\s<>“”"'()[\]{}`]+/y;

const isWordCharacter = (character = "") => /[\p{L}\p{N}]/u.test(character);
const isSpace = (character = "") => /\s/.test(character);
const isDigit = (character = "") => /[0-9]/.test(character);

function matchAt(pattern: RegExp, text: string, index: number): RegExpExecArray | null {
  pattern.lastIndex = index;
  return pattern.exec(text);
}

/** A backslash takes away the meaning of what follows. */
export function isEscaped(text: string, index: number): boolean {
  let slashes = 0;
  while (text[index - 1 - slashes] === "\\") slashes += 1;
  return slashes % 2 === 1;
}

function runAt(text: string, index: number): string {
  let end = index + 1;
  while (text[end] === text[index]) end += 1;
  return text.slice(index, end);
}

/**
 * Cuts a long reply into short blocks, without changing it. Only plain text is cut, after sentences that belong
 * together; lists, code, quotations, brackets and links stay whole.
 */
export function getAssistantParagraphRanges(text: string): ParagraphRange[] {
  const ranges: ParagraphRange[] = [];
  let start = 0;
  let width = 0;
  let sentences = 0;
  let isBreakPending = false;
  /** what open quotes, brackets and marks of emphasis wait for */
  const expected: string[] = [];
  let codeSpan = "";
  let fence = "";

  const count = (index: number) => {
    width += text.charCodeAt(index) <= 255 ? 1 : 2;
  };
  const beginAnew = () => {
    width = 0;
    sentences = 0;
    isBreakPending = false;
  };
  const endSentence = (isNew: boolean) => {
    if (isNew) sentences += 1;
    if (sentences >= PARAGRAPH_SENTENCES || width >= FULL_WIDTH) isBreakPending = true;
  };

  function followFence(marker: string) {
    if (!fence) fence = marker;
    else if (marker[0] === fence[0] && marker.length >= fence.length) fence = "";
  }

  /** Takes in one character, or a run that belongs together; gives the place after it. */
  function read(index: number): number {
    const character = text.charAt(index);
    const [before, after] = [text[index - 1], text[index + 1]];
    const next = index + 1;
    count(index);
    if (isEscaped(text, index)) return next;
    if (character === "`") {
      const run = runAt(text, index);
      if (!codeSpan) codeSpan = run;
      else if (run === codeSpan) codeSpan = "";
      return index + run.length;
    }
    if (codeSpan) return next;
    if (before === undefined || isSpace(before) || before === "(" || before === "[") {
      const link = matchAt(LINK, text, index)?.[0].replace(/[.,;!?。！？]+$/, "");
      if (link) {
        width += link.length - 1;
        return index + link.length;
      }
    }
    const isInWord = isWordCharacter(before) && isWordCharacter(after);
    if ("'’".includes(character) && isInWord) return next;
    if (character === expected.at(-1)) {
      expected.pop();
      const endsSentence =
        expected.length === 0 &&
        QUOTE_CLOSERS.includes(character) &&
        isSentenceEnd(text.slice(0, index), index - 1) &&
        matchAt(PARAGRAPH_OPENER, text, next) !== null;
      if (endsSentence) endSentence(true);
      return next;
    }
    const closer = CLOSERS.get(character);
    if (closer) {
      const isMark = character === "'" && (isWordCharacter(before) || after === undefined || isSpace(after));
      if (!isMark) expected.push(closer);
      return next;
    }
    if ("*~".includes(character) || (character === "_" && !isInWord)) {
      const run = runAt(text, index);
      if (run === expected.at(-1)) expected.pop();
      else expected.push(run);
      return index + run.length;
    }
    if (expected.length > 0) return next;
    if (isSentenceEnd(text, index)) endSentence(before === undefined || !TERMINALS.includes(before));
    else if (width >= OVERFULL_WIDTH && COMMAS.includes(character) && !(isDigit(before) && isDigit(after))) {
      isBreakPending = true;
    }
    return next;
  }

  let index = 0;
  while (index < text.length) {
    if (index === 0 || text[index - 1] === "\n") {
      const marker = matchAt(FENCE, text, index)?.[1];
      if (fence || marker || matchAt(BLOCK_LINE, text, index)) {
        if (marker) followFence(marker);
        beginAnew();
        const lineEnd = text.indexOf("\n", index);
        index = lineEnd < 0 ? text.length : lineEnd + 1;
        continue;
      }
    }
    const character = text.charAt(index);
    if (isBreakPending && !isSpace(character) && !TERMINALS.includes(character)) {
      ranges.push({ start, end: index });
      start = index;
      beginAnew();
    }
    if (character === "\n" || character === "\r") {
      beginAnew();
      index += 1;
    } else index = read(index);
  }
  if (text) ranges.push({ start, end: text.length });
  return ranges;
}

/** The same reply with an empty line between its paragraphs. */
export const inParagraphs = (text: string): string =>
  getAssistantParagraphRanges(text)
    .map(({ start, end }) => text.slice(start, end))
    .join("\n\n");
