import { lines, speakerOf } from "./scripts";

export interface Wording {
  tutor: string;
  learner: string;
  /** what the learner has said so far, by name */
  picked: Record<string, string>;
  /** which of the tutor's lines came last, by name */
  used: Record<string, number>;
  /** on the learner's clock */
  hour?: number;
}

const DAY_PARTS = { Night: 5, Morning: 12, Afternoon: 18, Evening: 22 };

const partOfDay = (hour = 12) => Object.entries(DAY_PARTS).find(([, end]) => hour < end)?.[0] ?? "Night";

/** One of the tutor's lines for a moment, never the same twice running. Some moments have their own at some hours. */
export function lineFor(wording: Wording, name: string): string {
  const own = lines().tutors[speakerOf(wording.tutor)] ?? {};
  const atThisHour = name + partOfDay(wording.hour);
  const moment = own[atThisHour] ? atThisHour : name;
  const known = own[moment] ?? [];
  const next = ((wording.used[moment] ?? -1) + 1) % Math.max(1, known.length);
  wording.used[moment] = next;
  return fill(wording, known[next] ?? "");
}

/** An English voice has no way with Chinese names, nor with "user 5678". */
const CAN_BE_SAID = /^[\p{Script=Latin}\p{M}\s.'’-]+$/u;

const FILLED = "\u0001";

/** Puts in what stands in braces: `{drink}`, `{drink|tea}`, `{, name}`, `{good}`. */
export function fill(wording: Wording, text: string): string {
  return text
    .replace(/\{([^}|]*)(?:\|([^}]*))?\}/g, (_whole, name: string, standIn = "", at: number) => {
      if (name === ", name") return CAN_BE_SAID.test(wording.learner) ? `, ${wording.learner}` : "";
      if (lines().tutors[speakerOf(wording.tutor)]?.[name]) return lineFor(wording, name);
      const value = wording.picked[name] ?? standIn;
      const begins = /(^|[.!?]["”]?\s+)$/.test(text.slice(0, at));
      return FILLED + (begins ? value.charAt(0).toUpperCase() + value.slice(1) : value);
    })
    .replace(new RegExp(`\\b([Aa]) ${FILLED}(?=[aeiou])`, "g"), "$1n ")
    .replaceAll(FILLED, "");
}
