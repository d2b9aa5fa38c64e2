/*
 * Keeps the wordbooks that are switched on as state and mirrors each change to storage. The state
 * starts with the learner's own words and is replaced once the stored choice has been read.
 * Changes by the reader go through one function, which updates the screen first and then writes,
 * without waiting for the write or reporting its failure.
 */
import { useEffect, useState } from "react";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import { MY_WORDS } from "./wordbooks";

const STORAGE_KEY = "selvano_reading_wordbooks";
const AT_FIRST = [MY_WORDS];

/** Earlier versions kept one choice for everybody; whoever reads it first inherits it. */
async function readChoice(key: string): Promise<string[]> {
  const inherited = await keyValueStore.getItem(STORAGE_KEY);
  if (inherited !== null) {
    // A choice already stored under the newer key wins over the inherited one. The copy is awaited
    // before the old entry is removed, so a failed write does not lose it.
    if ((await keyValueStore.getItem(key)) === null) await keyValueStore.setItem(key, inherited);
    await keyValueStore.removeItem(STORAGE_KEY);
  }
  const stored: unknown = JSON.parse((await keyValueStore.getItem(key)) ?? "[]");
  return Array.isArray(stored) && stored.length > 0 ? stored.map(String) : AT_FIRST;
}

/** The wordbooks whose words light up in the text, remembered for each learner and language. */
export function useVisibleWordbooks(userId: string | undefined, learningLanguage: string | undefined) {
  const [visible, setVisible] = useState<readonly string[]>(AT_FIRST);
  const key = userId && learningLanguage ? `${STORAGE_KEY}:${userId}:${learningLanguage}` : "";

  useEffect(() => {
    if (!key) return;
    // When the key changes during a read, the late answer for the earlier learner or language must
    // not replace the choice shown now.
    let isCurrent = true;
    const show = (choice: string[]) => {
      if (isCurrent) setVisible(choice);
    };
    readChoice(key).then(show, () => show(AT_FIRST));
    return () => {
      isCurrent = false;
    };
  }, [key]);

  function choose(choice: readonly string[]) {
    setVisible(choice);
    if (key) keyValueStore.setItem(key, JSON.stringify(choice)).catch(() => {});
  }
  return {
    visible: new Set(visible),
    toggle: (wordbook: string) =>
      choose(visible.includes(wordbook) ? visible.filter((one) => one !== wordbook) : [...visible, wordbook]),
    showMyWords() {
      if (!visible.includes(MY_WORDS)) choose([...visible, MY_WORDS]);
    },
  };
}
