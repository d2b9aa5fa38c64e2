import type { ExpressSentence } from "./api";

/** The sentences by the number of their paragraph, the lowest first; within one they keep their order. */
export function groupByParagraph(sentences: ExpressSentence[]): ExpressSentence[][] {
  const groups = new Map<number, ExpressSentence[]>();
  for (const sentence of sentences) {
    groups.set(sentence.paragraph, [...(groups.get(sentence.paragraph) ?? []), sentence]);
  }
  return [...groups].sort(([one], [other]) => one - other).map(([, group]) => group);
}
