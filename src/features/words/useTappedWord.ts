import { useNavigation } from "@react-navigation/native";
import { useRef, useState } from "react";
import { showFailure } from "@/data/showFailure";
import { useCachedSettings } from "@/data/useCachedSettings";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import {
  type AutomaticErrorReport,
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "@/services/diagnostics/automaticErrorReporting";
import { useIsOpen } from "@/ui/useIsOpen";
import { isStudied, translateWord } from "./api";
import { useAddWordsMutation } from "./queries";
import type { EncounterInput, WordTranslation } from "./types";
import type { AddStatus } from "./WordLookupCard";

interface TappedWord {
  /** as it was tapped */
  word: string;
  /** the sentence around it */
  context: string;
  answer: WordTranslation | null;
  isLoading: boolean;
  addStatus: AddStatus;
  /** Tells one tap from the next, also on the same word. */
  tap: number;
}

const NONE: TappedWord = {
  word: "",
  context: "",
  answer: null,
  isLoading: false,
  addStatus: "idle",
  tap: 0,
};

interface Place {
  /** under which the learner will remember it */
  title: string;
  /** the words that are known already, in lower case */
  knownWords: ReadonlySet<string>;
  /** Without it a failed look-up is shown, and not reported. */
  report?: Pick<AutomaticErrorReport, "category" | "errorCode" | "operation" | "screen">;
}

/** A word of a text that the learner looks up, and may keep. */
export function useTappedWord({ title, knownWords, report }: Place) {
  const { t } = useMobileCoreI18n();
  const navigation = useNavigation();
  const { autoAddOnArticleClick: addsByItself = false } = useCachedSettings();
  const { mutateAsync: addWords } = useAddWordsMutation();
  const [tapped, setTapped] = useState(NONE);
  const [added, setAdded] = useState<ReadonlySet<string>>(new Set());
  const latest = useRef(NONE);
  const isOpen = useIsOpen();

  const show = (next: Omit<TappedWord, "tap">) => {
    latest.current = { ...next, tap: latest.current.tap + 1 };
    setTapped(latest.current);
    return latest.current.tap;
  };
  /** Only while the card of that tap is open. */
  const update = (tap: number, change: Partial<TappedWord>) => {
    if (latest.current.tap !== tap) return;
    latest.current = { ...latest.current, ...change };
    setTapped(latest.current);
  };
  const tellFailure = (headline: string, error: unknown) => {
    if (navigation.isFocused()) showFailure(headline, error, t("core_please_try_again_later"));
  };
  const describeEncounter = (word: string, context: string): EncounterInput => ({
    word,
    context,
    url: "",
    domain: "mobile",
    title,
    timestamp: new Date().toISOString(),
  });

  async function keep(tap: number, word: string, encounter: EncounterInput) {
    await addWords({ words: [word], status: "learning", encounters: [encounter] });
    setAdded((words) => new Set([...words, word]));
    update(tap, { addStatus: "added" });
  }

  async function keepIfNew(tap: number, word: string, encounter: EncounterInput) {
    // Whoever has left the text by now is not given its words.
    if (!(await isStudied(word)) && isOpen.current) await keep(tap, word, encounter);
  }

  async function lookUp(word: string, context: string) {
    const key = word.toLowerCase();
    const isKnown = knownWords.has(key) || added.has(key);
    const addStatus = isKnown ? "added" : "idle";
    const tap = show({ word, context, answer: null, isLoading: true, addStatus });
    const encounter = describeEncounter(key, context);
    const reportingContext = captureAutomaticErrorContext();
    try {
      const answer = await translateWord(word, context, undefined, encounter);
      update(tap, { answer, isLoading: false });
      if (addsByItself && !isKnown && answer.is_word !== false) {
        const met = { ...encounter, context_meaning: answer.context_meaning ?? "" };
        await keepIfNew(tap, key, met).catch(() => {});
      }
    } catch (error) {
      if (report && isOpen.current) {
        void reportAutomaticError({ ...reportingContext, ...report, error, finalFailure: true });
      }
      if (latest.current.tap !== tap) return;
      update(tap, { answer: null, isLoading: false });
      tellFailure(t("core_translation_failed"), error);
    }
  }

  async function add() {
    const { word, answer, addStatus, tap } = latest.current;
    if (!word || addStatus !== "idle") return;
    const key = word.toLowerCase();
    update(tap, { addStatus: "loading" });
    try {
      await keep(tap, key, { ...describeEncounter(key, ""), context_meaning: answer?.context_meaning ?? "" });
      if (latest.current.tap === tap) show(NONE);
    } catch (error) {
      update(tap, { addStatus: "idle" });
      tellFailure(t("core_add_failed"), error);
    }
  }

  return {
    /** in lower case, since the text was opened */
    added,
    lookUp: (word: string, context: string) => void lookUp(word, context),
    /** for `TranslationModal` */
    card: {
      visible: tapped.word !== "",
      word: tapped.word,
      data: tapped.answer,
      loading: tapped.isLoading,
      isAlreadyLearning: knownWords.has(tapped.word.toLowerCase()),
      addStatus: tapped.addStatus,
      onAdd: () => void add(),
      onRetry: () => void lookUp(tapped.word, tapped.context),
      onClose: () => void show(NONE),
    },
  };
}
