/**
 * A new item pushes the others on, so that the last of one page comes again as the first of the next: it stays where
 * it was, as it is now.
 */
export const withoutRepeats = <T extends { id: unknown }>(items: T[]): T[] => [
  ...new Map(items.map((item) => [item.id, item])).values(),
];
