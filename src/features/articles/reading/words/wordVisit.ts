import type { EncounterInput, WordTranslation } from "@/features/words/types";
import type { AddStatus } from "@/features/words/WordLookupCard";
import type { Clock } from "@/platform/clock";

/** What the reader has done with one word while the text is open. */
interface VisitedWord {
  isLoading: boolean;
  answer: WordTranslation | null;
  encounter?: EncounterInput;
  addStatus: AddStatus;
  /** Added, and not marked as learned since. */
  isMarked: boolean;
  markState: MarkState;
  wasLearned: boolean;
}

export type MarkState = "idle" | "loading" | "mastered";

/** Words are in lower case throughout. */
export interface WordVisit {
  /** whose card is open */
  selected: string | null;
  words: ReadonlyMap<string, VisitedWord>;
}

export interface WordVisitServices {
  describeEncounter(word: string, context: string): EncounterInput;
  translate(word: string, encounter: EncounterInput): Promise<WordTranslation>;
  add(word: string, encounter: EncounterInput | undefined): Promise<void>;
  markLearned(word: string): Promise<void>;
  /** Never fails. */
  addsByItself(word: string): Promise<boolean>;
  /** With its meaning. */
  added(word: string, meaning: string): void;
  /** A learned word has said goodbye and leaves the list. */
  leaves(word: string): void;
  failed(what: "lookUp" | "add" | "mark", error: unknown): void;
  clock: Clock;
}

const ADDED_CARD_MS = 420;
const LEARNED_CARD_MS = 720;

const UNTOUCHED: VisitedWord = {
  isLoading: false,
  answer: null,
  addStatus: "idle",
  isMarked: false,
  markState: "idle",
  wasLearned: false,
};
export const NOTHING_VISITED: WordVisit = { selected: null, words: new Map() };

export const visitedWord = ({ words }: WordVisit, word: string | null) => words.get(word ?? "") ?? UNTOUCHED;

/** Looks up words and keeps them. Everything that is known belongs to its word, so a late answer finds its place. */
export function createWordVisit(services: WordVisitServices, changed: (visit: WordVisit) => void) {
  let visit = NOTHING_VISITED;

  function show(change: Partial<WordVisit>) {
    visit = { ...visit, ...change };
    changed(visit);
  }

  const wordOf = (word: string) => visitedWord(visit, word);
  const note = (word: string, change: Partial<VisitedWord>) =>
    show({ words: new Map(visit.words).set(word, { ...wordOf(word), ...change }) });

  /** The card opens before anything else is done. */
  async function lookUp(word: string, findContext: () => string) {
    show({ selected: word });
    const { answer, isLoading } = wordOf(word);
    if (answer || isLoading) return;
    note(word, { isLoading: true });
    try {
      const encounter = services.describeEncounter(word, findContext());
      note(word, { encounter });
      const found = await services.translate(word, encounter);
      const { context_meaning = "" } = found;
      note(word, { isLoading: false, answer: found, encounter: { ...encounter, context_meaning } });
      if (found.is_word !== false && (await services.addsByItself(word))) await add(word, true);
    } catch (error) {
      note(word, { isLoading: false });
      // Whoever has closed the card no longer waits for it.
      if (visit.selected === word) services.failed("lookUp", error);
    }
  }

  async function add(word: string, byItself = false) {
    if (wordOf(word).addStatus !== "idle") return;
    note(word, { addStatus: "loading" });
    try {
      await services.add(word, wordOf(word).encounter);
    } catch (error) {
      note(word, { addStatus: "idle" });
      if (!byItself) services.failed("add", error);
      return;
    }
    note(word, { addStatus: "added", isMarked: true });
    const { answer } = wordOf(word);
    services.added(word, answer?.translate || answer?.definition || "");
    if (byItself) return;
    services.clock.after(ADDED_CARD_MS, () => {
      if (visit.selected === word) show({ selected: null });
    });
  }

  return {
    /** What the visit needs may change while the text is open. */
    provide(newer: WordVisitServices) {
      services = newer;
    },
    lookUp,
    async handleAddLearning() {
      if (visit.selected) await add(visit.selected);
    },
    close: () => show({ selected: null }),
    /** The word as it stands in the list. */
    async handleMarkMastered(listed: string) {
      const word = listed.toLowerCase();
      if (wordOf(word).markState !== "idle") return;
      note(word, { markState: "loading" });
      try {
        await services.markLearned(listed);
      } catch (error) {
        note(word, { markState: "idle" });
        return services.failed("mark", error);
      }
      // Its card offers to learn it again, also when it was only added during this visit.
      note(word, { markState: "mastered", addStatus: "idle", isMarked: false, wasLearned: true });
      services.clock.after(LEARNED_CARD_MS, () => {
        services.leaves(word);
        note(word, { markState: "idle" });
      });
    },
  };
}

/** Words that the reader has kept or learned, or is about to: finishing the text leaves them as they are. */
export function touchedWords({ words }: WordVisit): Set<string> {
  const isTouched = ({ addStatus, wasLearned, markState }: VisitedWord) =>
    wasLearned || addStatus !== "idle" || markState !== "idle";
  return new Set([...words].filter(([, word]) => isTouched(word)).map(([word]) => word));
}
