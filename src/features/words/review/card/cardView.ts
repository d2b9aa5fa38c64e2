import type { ReviewExample } from "@/features/words/reviewWord";

/** What a card falls back to when there is no example is never shown. */
export const hasShowableExample = (
  example?: ReviewExample,
): example is ReviewExample & { sentence: string } =>
  Boolean(example?.sentence) && example?.source !== "fallback";

/** Where the example comes from, for those that come from somewhere. */
export function getReviewExampleSourceText(example: ReviewExample, systemLabel: string): string {
  const { source, provenance_label, source_name } = example;
  if (source === "fallback") return "";
  return provenance_label || source_name || (source === "platform" ? systemLabel : "");
}

/** The first part of "The Last Ferry — Stories" is enough at first. */
export function splitSourceLabel(full: string): { head: string; full: string; hasMore: boolean } {
  const [, head] = /^(.+?)\s+[—–-]\s/.exec(full) ?? [];
  return { head: head?.trim() ?? full, full, hasMore: head !== undefined };
}
