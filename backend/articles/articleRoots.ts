import { readTerms } from "../dictionary/wordInSentence";
import type { Article } from "../library";

const rootsOfArticles = new Map<number, Set<string>>();

/**
 * The words of an article as dictionaries list them, without names and numbers. To find them out takes a moment, so it
 * is done once.
 */
export function rootsIn({ id, content }: Article): Set<string> {
  const known = rootsOfArticles.get(id);
  if (known) return known;
  const words = readTerms(content).filter(({ isName, root }) => !isName && /^[\p{L}-]+$/u.test(root));
  const roots = new Set(words.map(({ root }) => root));
  rootsOfArticles.set(id, roots);
  return roots;
}
