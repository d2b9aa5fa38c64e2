/*
 * Runs the card of one tapped word: it opens at once as loading, fills in when the translation
 * arrives, and can save the word by a press or by itself. Both ways of saving go through `keep`,
 * which also remembers the word as added. An answer may arrive after the card was closed or moved
 * on to another word, so changes after a wait go through `update`, which compares the word first.
 */
import { useNavigation } from "@react-navigation/native";
import { useRef, useState } from "react";
import { showFailure } from "@/data/showFailure";
import { useCachedSettings } from "@/data/useCachedSettings";
import { translateWord } from "@/features/words/api";
import { useAddWordsMutation } from "@/features/words/queries";
import type { EncounterInput, WordTranslation } from "@/features/words/types";
import type { AddStatus } from "@/features/words/WordLookupCard";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";

interface TappedWord {
  /** as it was tapped */
  word: string;
  answer: WordTranslation | null;
  isLoading: boolean;
  addStatus: AddStatus;
}

const NONE: TappedWord = { word: "", answer: null, isLoading: false, addStatus: "idle" };

const describeEncounter = (word: string, context: string): EncounterInput => ({
  word,
  context,
  url: "",
  domain: "mobile",
  title: "Voice Practice",
  timestamp: new Date().toISOString(),
});

/** A word of a reply that the learner looks up, and may keep. */
export function useTappedWord(learningWords: ReadonlySet<string>) {
  const { t } = useMobileCoreI18n();
  const navigation = useNavigation();
  const { autoAddOnArticleClick: addsByItself = false } = useCachedSettings();
  const { mutateAsync: addWords } = useAddWordsMutation();
  const [tapped, setTapped] = useState(NONE);
  const [added, setAdded] = useState<ReadonlySet<string>>(new Set());
  // The same card as the state, but readable after an await, where `tapped` would still hold the
  // value from the render that began the call.
  const latest = useRef(NONE);

  const show = (next: TappedWord) => {
    latest.current = next;
    setTapped(next);
  };
  /** Only for the word whose card is still open. */
  const update = (key: string, change: Partial<TappedWord>) => {
    if (latest.current.word.toLowerCase() === key) show({ ...latest.current, ...change });
  };
  const tellFailure = (title: string, error: unknown) => {
    if (navigation.isFocused()) showFailure(title, error, t("core_unknown"));
  };

  async function keep(key: string, encounter: EncounterInput) {
    await addWords({ words: [key], status: "learning", encounters: [encounter] });
    // A new set, not a changed one, so that React sees the difference and draws again.
    setAdded((words) => new Set([...words, key]));
    update(key, { addStatus: "added" });
  }

  async function lookUp(word: string, context: string) {
    const key = word.toLowerCase();
    // `added` covers the words saved here that `learningWords` may not contain yet.
    const isKnown = learningWords.has(key) || added.has(key);
    show({ word, answer: null, isLoading: true, addStatus: isKnown ? "added" : "idle" });
    const encounter = describeEncounter(key, context);
    try {
      const answer = await translateWord(word, context, undefined, encounter);
      update(key, { answer, isLoading: false });
      // Only an explicit false holds the word back; an answer without `is_word` is saved.
      if (addsByItself && !isKnown && answer.is_word !== false) {
        // The failure ends here: in the outer catch it would wipe a good answer and be told as a
        // failed translation.
        await keep(key, { ...encounter, context_meaning: answer.context_meaning ?? "" }).catch(() => {});
      }
    } catch (error) {
      if (latest.current.word !== word) return;
      update(key, { answer: null, isLoading: false });
      tellFailure(t("core_translation_failed"), error);
    }
  }

  async function add() {
    const { word, answer, addStatus } = latest.current;
    // The status leaves "idle" before the request goes out, so a second press finds it "loading"
    // and does nothing.
    if (!word || addStatus !== "idle") return;
    const key = word.toLowerCase();
    update(key, { addStatus: "loading" });
    try {
      await keep(key, { ...describeEncounter(key, ""), context_meaning: answer?.context_meaning ?? "" });
      // While this was saving, another word may have been tapped, and its card must stay open.
      if (latest.current.word === word) show(NONE);
    } catch (error) {
      update(key, { addStatus: "idle" });
      tellFailure(t("core_add_failed"), error);
    }
  }

  return {
    tapped,
    isLearning: learningWords.has(tapped.word.toLowerCase()),
    lookUp: (word: string, context: string) => void lookUp(word, context),
    add: () => void add(),
    close: () => show(NONE),
  };
}
