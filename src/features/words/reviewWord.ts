import { anyRecord, flag, listOf, number, optional, type Read, record, required, text } from "@/data/answer";
import { isRecord } from "@/services/isRecord";
import { readPhonetics, readStoredMeaning } from "./types";

/** The sentence of a review card. A later version may bring no more than its translation. */
export interface ReviewExample {
  sentence?: string;
  sentence_translation?: string;
  context_meaning?: string;
  /** "pending" while the translation is being written */
  render_status?: string;
  /** "ai", "platform", "fallback" or another */
  source?: string;
  provenance_label?: string;
  source_name?: string;
  /** It came as a record of its own; only such a one is read aloud in place of the word. */
  isSpoken: boolean;
}

type ExampleField = Exclude<keyof ReviewExample, "isSpoken">;

/** How servers name the fields of an example, in a record of its own and flat on the card. The first that is a text counts. */
const OWN_NAMES: Record<ExampleField, string[]> = {
  sentence: ["sentence"],
  sentence_translation: ["sentence_translation", "sentenceTranslation"],
  context_meaning: ["context_meaning", "contextMeaning"],
  render_status: ["render_status", "exampleRenderStatus"],
  source: ["source", "example_source", "exampleSource"],
  provenance_label: ["provenance_label", "provenanceLabel"],
  source_name: ["source_name", "exampleSourceName"],
};
const FLAT_NAMES: Record<ExampleField, string[]> = {
  ...OWN_NAMES,
  render_status: ["example_render_status", "exampleRenderStatus"],
  source: ["example_source", "exampleSource"],
  source_name: ["example_source_name", "exampleSourceName"],
};

/** Only the fields that were sent are there, so that a later version completes an earlier one. */
function readFields(from: unknown, names: Record<ExampleField, string[]>): Omit<ReviewExample, "isSpoken"> {
  const sent = isRecord(from) ? from : {};
  const found = Object.entries(names).flatMap(([field, keys]) => {
    const key = keys.find((one) => typeof sent[one] === "string");
    const read = field === "context_meaning" ? readStoredMeaning : text;
    return key ? [[field, read(sent[key])]] : [];
  });
  return Object.fromEntries(found);
}

/** The example of a card: a record, a plain sentence, or flat on the card. */
export function normalizeExample(example: unknown, card: unknown): ReviewExample | undefined {
  if (typeof example === "string") return { sentence: example, isSpoken: false };
  const own = readFields(example, OWN_NAMES);
  if (own.sentence !== undefined) return { ...own, isSpoken: true };
  const flat = readFields(card, FLAT_NAMES);
  if (flat.sentence !== undefined) return { ...flat, isSpoken: false };
  // The meaning on the card is the card's own, too.
  const { context_meaning, ...others } = flat;
  const rest = { ...others, ...own };
  return Object.keys(rest).length > 0 ? { ...rest, isSpoken: false } : undefined;
}

export type ReviewContext = ReturnType<typeof readReviewContext>;
const readReviewContext = record({
  encounter_id: optional(number),
  context: optional(text),
  context_meaning: optional(readStoredMeaning),
  title: optional(text),
  domain: optional(text),
  url: optional(text),
});

export type FurtherExample = ReturnType<typeof readFurtherExample>;
const readFurtherExample = record({
  sentence: required(text),
  sentence_translation: optional(text),
  context_meaning: optional(readStoredMeaning),
  is_ai: optional(flag),
  provenance_label: optional(text),
  source_name: optional(text),
});

const readCard = record({
  id: text,
  word: required(text),
  definition: optional(text),
  phonetics: optional(readPhonetics),
  streak: optional(number),
  /** the meaning of the word in the example */
  context_meaning: optional(readStoredMeaning),
  /** where the learner first met the word */
  original_context: optional(readReviewContext),
  /** every sentence in which the learner met it; a look-up in the dictionary has none */
  personal_contexts: (value) => listOf(readReviewContext)(value).filter(({ context }) => context),
  more_examples: listOf(readFurtherExample),
  platform_examples: listOf(readFurtherExample),
});

/** A review card. */
export type ReviewWord = ReturnType<typeof readCard> & { example?: ReviewExample };
export const readReviewWord: Read<ReviewWord> = (value) => ({
  ...readCard(value),
  example: normalizeExample(anyRecord(value).example, value),
});
