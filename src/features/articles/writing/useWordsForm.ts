/*
 * Keeps the state of the form for an article around words: the pool to draw from, the words
 * selected and the writing choices. Words and settings load independently on opening, and either
 * may arrive first.
 */
import { useEffect, useState } from "react";
import { pickWordsFromPool } from "@/features/words/articleWords";
import { loadCachedUserSettings } from "@/services/userSettings";
import { type GenerateChoices, NO_CHOICES, savedChoices } from "./generateOptions";
import { isSelected, loadWordPool, type WordPool } from "./wordChoice";

/** What one article is to be written around, and how. It begins with a proposal and the choices of last time. */
export function useWordsForm() {
  const [pool, setPool] = useState<WordPool>();
  const [selected, setSelected] = useState<string[]>([]);
  const [choices, setChoices] = useState(NO_CHOICES);

  useEffect(() => {
    // Answers that come after the form has closed are dropped.
    let isOpen = true;
    // A failed load gives an empty pool, so the form does not wait for ever.
    loadWordPool()
      .catch(() => ({ own: [], fallback: [], selected: [] }))
      .then((words) => {
        if (!isOpen) return;
        setPool(words);
        setSelected(words.selected);
      });
    loadCachedUserSettings().then((settings) => {
      if (isOpen) setChoices((now) => ({ ...now, ...savedChoices(settings) }));
    });
    return () => {
      isOpen = false;
    };
  }, []);

  return {
    /** Absent while it is loaded. */
    pool,
    selected,
    choices,
    // Replaces the whole selection, and does nothing until the pool is there.
    draw: (count: number) => pool && setSelected(pickWordsFromPool(pool.own, pool.fallback, count)),
    add: (word: string) => setSelected((words) => (isSelected(words, word) ? words : [...words, word])),
    remove: (word: string) => setSelected((words) => words.filter((one) => one !== word)),
    choose: (change: Partial<GenerateChoices>) => setChoices((now) => ({ ...now, ...change })),
  };
}
