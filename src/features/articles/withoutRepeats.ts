/**
 * A new article pushes the others on, so that the last of one page comes again as the first of the next: it stays
 * where it was, as it is now.
 */
export const withoutRepeats = <T extends { id: unknown }>(articles: T[]): T[] => [
  ...new Map(articles.map((article) => [article.id, article])).values(),
];
