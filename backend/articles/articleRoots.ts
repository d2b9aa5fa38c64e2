import { rootsOf } from "../dictionary/wordInSentence";
import type { Article } from "../library";

const rootsOfArticles = new Map<number, Set<string>>();

/** The words of an article as dictionaries list them. To find them out takes a moment, so it is done once. */
export function rootsIn({ id, content }: Article): Set<string> {
  const roots = rootsOfArticles.get(id) ?? rootsOf(content);
  rootsOfArticles.set(id, roots);
  return roots;
}
