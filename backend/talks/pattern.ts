import { plainWord, wordsOf } from "./spokenWords";

/** What can be said: `(a | b)`, `[left out or not]`, `<list>` from the lists of a script, `...` for any words or none. */
export type Pattern =
  | { kind: "word"; word: string; plain: string[] }
  | { kind: "row"; parts: Pattern[] }
  | { kind: "choice"; options: Pattern[] }
  | { kind: "list"; name: string }
  | { kind: "any" };

/** What may stand for a list, each with what is made of it. */
export type Lists = Record<string, Record<string, string>>;

export function readPattern(source: string): Pattern {
  const tokens = source.toLowerCase().match(/\.\.\.|<\w+>|[()[\]|]|[^\s()[\]|<>]+/g) ?? [];
  let at = 0;

  function readChoice(): Pattern {
    const options = [readRow()];
    while (tokens[at] === "|") {
      at += 1;
      options.push(readRow());
    }
    const [only] = options;
    return options.length === 1 && only ? only : { kind: "choice", options };
  }

  function readRow(): Pattern {
    const parts: Pattern[] = [];
    while (at < tokens.length && !/^[|)\]]$/.test(tokens[at] ?? "")) parts.push(readPart());
    const [only] = parts;
    return parts.length === 1 && only ? only : { kind: "row", parts };
  }

  function readPart(): Pattern {
    const token = tokens[at] ?? "";
    at += 1;
    if (token === "...") return { kind: "any" };
    if (token.startsWith("<"))
      return { kind: "list", name: source.match(new RegExp(token, "i"))?.[0].slice(1, -1) ?? "" };
    if (token !== "(" && token !== "[") return wordPattern(token);
    const inner = readChoice();
    at += 1;
    return token === "(" ? inner : { kind: "choice", options: [inner, { kind: "row", parts: [] }] };
  }

  const pattern = readChoice();
  if (at < tokens.length) throw new Error(`"${source}" cannot be read beyond "${tokens[at]}".`);
  return pattern;
}

function wordPattern(token: string): Pattern {
  const parts = wordsOf(token).map((word): Pattern => ({ kind: "word", word, plain: plainWord(word) }));
  const [only] = parts;
  return parts.length === 1 && only ? only : { kind: "row", parts };
}

/** What was picked out of a text by the names of lists. */
export type Picked = Record<string, string>;

/** Undefined when the whole text does not fit. What has only `isBegun` may go on. */
export function matchPattern(
  pattern: Pattern,
  words: string[],
  lists: Lists,
  isBegun = false,
): Picked | undefined {
  const isOut = (at: number) => isBegun && at >= words.length;
  type Then = (at: number, picked: Picked) => Picked | undefined;

  /** Tries each way in which a part fits, until the rest fits, too. */
  function match(part: Pattern, at: number, picked: Picked, then: Then): Picked | undefined {
    if (isOut(at)) return picked;
    if (part.kind === "row") return matchRow(part.parts, 0, at, picked, then);
    const follows = (said: string[]) =>
      said.every((word, index) => words[at + index] === word || isOut(at + index));
    if (part.kind === "word") return follows(part.plain) ? then(at + part.plain.length, picked) : undefined;
    if (part.kind === "choice") {
      for (const option of part.options) {
        const found = match(option, at, picked, then);
        if (found) return found;
      }
    } else if (part.kind === "any") {
      for (let end = at; end <= words.length; end += 1) {
        const found = then(end, picked);
        if (found) return found;
      }
    } else {
      for (const [said, value] of valuesOf(lists, part.name).get(words[at] ?? "") ?? []) {
        const found = follows(said) && then(at + said.length, { ...picked, [part.name]: value });
        if (found) return found;
      }
    }
    return undefined;
  }

  const matchRow = (
    parts: Pattern[],
    place: number,
    at: number,
    picked: Picked,
    then: Then,
  ): Picked | undefined => {
    const part = parts[place];
    if (!part) return then(at, picked);
    return match(part, at, picked, (end, found) => matchRow(parts, place + 1, end, found, then));
  };

  return match(pattern, 0, {}, (end, picked) => (end === words.length || isOut(end) ? picked : undefined));
}

type Values = Map<string, [said: string[], value: string][]>;

const plainLists = new WeakMap<Record<string, string>, Values>();

/** By their first word, the longest first: "green tea" is more than "tea". */
function valuesOf(lists: Lists, name: string): Values {
  const list = lists[name];
  if (!list) throw new Error(`There is no list "${name}".`);
  const known = plainLists.get(list);
  if (known) return known;
  const values: Values = new Map();
  const rows = Object.entries(list)
    .map(([said, value]): [string[], string] => [wordsOf(said).flatMap(plainWord), value])
    .sort(([one], [other]) => other.length - one.length);
  for (const row of rows) {
    const [first = ""] = row[0];
    values.set(first, [...(values.get(first) ?? []), row]);
  }
  plainLists.set(list, values);
  return values;
}

export const hasAny = (pattern: Pattern): boolean =>
  pattern.kind === "any" ||
  (pattern.kind === "row" && pattern.parts.some(hasAny)) ||
  (pattern.kind === "choice" && pattern.options.some(hasAny));

/** The words that a pattern names. */
export function wordsIn(pattern: Pattern, lists: Lists): string[] {
  if (pattern.kind === "word") return [pattern.word];
  if (pattern.kind === "row") return pattern.parts.flatMap((part) => wordsIn(part, lists));
  if (pattern.kind === "choice") return pattern.options.flatMap((part) => wordsIn(part, lists));
  return pattern.kind === "list" ? Object.keys(lists[pattern.name] ?? {}).flatMap(wordsOf) : [];
}

/** For the recogniser: the same pattern as a rule of its grammar. */
export function grammarOf(pattern: Pattern, lists: Lists): string {
  if (pattern.kind === "any") return "[<some>]";
  if (pattern.kind === "word") {
    const long = pattern.plain.join(" ");
    return long === pattern.word ? long : `(${pattern.word} | ${long})`;
  }
  if (pattern.kind === "list") {
    return `(${Object.keys(lists[pattern.name] ?? {})
      .map((said) => wordsOf(said).join(" "))
      .join(" | ")})`;
  }
  if (pattern.kind === "row") return pattern.parts.map((part) => grammarOf(part, lists)).join(" ");
  const options = pattern.options.map((part) => grammarOf(part, lists));
  const spoken = options.filter(Boolean).join(" | ");
  return options.includes("") ? `[${spoken}]` : `(${spoken})`;
}
