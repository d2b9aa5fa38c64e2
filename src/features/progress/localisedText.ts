import { optional, type Read, text, UnreadableAnswerError } from "@/data/answer";
import { isRecord } from "@/services/isRecord";

/** One text by locale tag: "en-US", "en", "zh-CN" … */
export type LocalisedText = Record<string, string>;

/** Absent when the server sent none. */
export const localisedText: Read<LocalisedText | undefined> = optional((value) => {
  if (!isRecord(value)) throw new UnreadableAnswerError("a text by locale", value);
  return Object.fromEntries(Object.entries(value).map(([locale, words]) => [locale, text(words)]));
});

/** The English name; in a map without one the Chinese, else whatever comes first. */
export function resolveEnglishText(names: LocalisedText | null | undefined, fallback = ""): string {
  if (!names) return fallback;
  const [first] = Object.values(names);
  const name = names["en-US"] || names.en || names["en-GB"] || names["zh-CN"] || first || fallback;
  return name.trim() || fallback;
}
