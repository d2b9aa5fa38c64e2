import { sentenceRanges } from "@/features/articles/reading/sentences";
import type { Bilingual } from "../bilingual";
import { allArticles, once, paragraphsOf } from "../library";

/** A short sentence of an article. */
export interface Line {
  articleId: number;
  title: Bilingual;
  /** the slug of the article's album */
  album: string;
  /** The Chinese is known where both paragraphs have as many sentences. */
  text: Bilingual;
}

const LONGEST = 140;

const sentencesOf = (text: string) =>
  sentenceRanges(text).map(({ start, end }) => text.slice(start, end).trim());

const wordsOf = (text: string) => text.toLowerCase().split(/[^\p{L}\d'-]+/u);

const linesByWord = once(() => {
  const found = new Map<string, Line[]>();
  for (const { id, title, chineseTitle, content, chinese, album, takenDown } of allArticles()) {
    if (takenDown) continue;
    const translated = paragraphsOf(chinese).map(sentencesOf);
    paragraphsOf(content).forEach((paragraph, place) => {
      const sentences = sentencesOf(paragraph);
      const inChinese = translated[place]?.length === sentences.length ? translated[place] : [];
      sentences.forEach((english, index) => {
        if (english.length > LONGEST || english.includes("\n")) return;
        const text = { english, chinese: inChinese[index] ?? "" };
        const line = { articleId: id, title: { english: title, chinese: chineseTitle }, album, text };
        for (const word of new Set(wordsOf(english))) found.set(word, [...(found.get(word) ?? []), line]);
      });
    });
  }
  return found;
});

export const allLines = () => [...linesByWord().values()].flatMap((lines) => lines.map(({ text }) => text));

/** Where a word can be read in the articles, in whatever regular form. */
export function linesWith(word: string): Line[] {
  const stem = word.toLowerCase().replace(/e$/, "");
  const forms = ["", "s", "es", "ed", "ing"].flatMap((ending) => [
    word.toLowerCase() + ending,
    stem + ending,
  ]);
  return [...new Set([...new Set(forms)].flatMap((form) => linesByWord().get(form) ?? []))];
}
