import type { LexiconWordExamples } from "@/features/words/lexiconTypes";
import type { WordDetailExampleSources, WordEncounter, WordExample } from "@/features/words/types";

export interface SearchExample {
  sentence: string;
  translation: string;
  /** Where the sentence comes from; only those of lexicons say it. */
  sourceLabel: string;
}

/** A wordbook that holds the word. */
export interface LexiconExampleGroup {
  id: number;
  name: string;
  color: string;
  /** What the word means there, if it is something of its own. */
  meaning: string;
  examples: SearchExample[];
}

const MOST_LEXICONS = 3;
const MOST_EXAMPLES = 2;

export const contextsToShow = (encounters: WordEncounter[]) =>
  encounters.filter(({ context }) => context.trim()).slice(0, MOST_EXAMPLES);

/** The first ones count, also where one of them lacks its sentence. */
export const aiExamplesToShow = (examples: WordExample[]): SearchExample[] =>
  examples
    .slice(0, MOST_EXAMPLES)
    .filter(({ sentence }) => sentence)
    .map((example) => ({ ...readExample(example), sourceLabel: "" }));

/** The wordbooks that have the word, the one in use first, each with a sentence; a single one has room for two. */
export async function gatherLexicons(
  matched: WordDetailExampleSources["matched_system_lexicons"],
  askExamples: (lexiconId: number) => Promise<LexiconWordExamples>,
): Promise<LexiconExampleGroup[]> {
  const shown = [...matched]
    .sort((a, b) => Number(b.is_current_context) - Number(a.is_current_context) || a.priority - b.priority)
    .slice(0, MOST_LEXICONS);
  const cap = shown.length === 1 ? MOST_EXAMPLES : 1;
  const groups: LexiconExampleGroup[] = [];
  for (const lexicon of shown) {
    const answer = await askExamples(lexicon.lexicon_id).catch(() => null);
    groups.push({
      id: lexicon.lexicon_id,
      name: lexicon.display_name || lexicon.name,
      color: lexicon.color,
      meaning: lexicon.meaning_override.trim(),
      examples: (answer?.examples ?? []).slice(0, cap).map(readExample),
    });
  }
  return groups;
}

const readExample = (example: WordExample): SearchExample => ({
  sentence: example.sentence,
  translation: example.sentence_translation,
  sourceLabel: example.provenance_label || example.source_name,
});
