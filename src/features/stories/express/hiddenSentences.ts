/*
 * Keeps, per text, the indices of the covered sentences. The hook reads the stored list, drops
 * what the text does not have, shows the rest and writes it back; a toggle then changes the state
 * first and the storage after it. Storage failures are only logged.
 */
import { useEffect, useState } from "react";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import type { ExpressMaterial } from "./api";

const keyOf = (id: ExpressMaterial["id"]) => `selvano:express:hidden:${id}`;

/** Nobody waits for it. */
export function forgetHiddenSentences(id: ExpressMaterial["id"]): void {
  keyValueStore
    .removeItem(keyOf(id))
    .catch((error) => console.warn("[express] cleanup hiddenIndices failed", error));
}

async function readHidden({ id, sentences }: ExpressMaterial): Promise<number[]> {
  try {
    const stored: unknown = JSON.parse((await keyValueStore.getItem(keyOf(id))) || "[]");
    const known = sentences.map(({ index }) => index);
    // The comparison is strict, so [2, 9, "1"] for sentences 1 and 2 leaves [2].
    return Array.isArray(stored) ? stored.filter((index) => known.includes(index)) : [];
  } catch (error) {
    console.warn("[express] restore hiddenIndices failed", error);
    return [];
  }
}

function storeHidden(id: ExpressMaterial["id"], hidden: number[]) {
  keyValueStore
    .setItem(keyOf(id), JSON.stringify(hidden))
    .catch((error) => console.warn("[express] persist hiddenIndices failed", error));
}

/** The sentences whose text the learner has covered, kept for the next visit. */
export function useHiddenSentences(material: ExpressMaterial) {
  const { id, sentences } = material;
  const [hidden, setHidden] = useState<number[]>([]);
  const [restored, setRestored] = useState<ExpressMaterial["id"]>();

  // A visit changes the material, but not its sentences.
  useEffect(() => {
    // A read that ends after the text has changed or the screen has closed must not replace the
    // newer state.
    let isCurrent = true;
    void readHidden(material).then((kept) => {
      if (!isCurrent) return;
      setHidden(kept);
      setRestored(id);
      storeHidden(id, kept);
    });
    return () => {
      isCurrent = false;
    };
  }, [id, sentences]);

  // Until this text's own list is read, the state may still be that of the text before.
  return {
    hidden: restored === id ? hidden : [],
    toggle(index: number) {
      const next = hidden.includes(index) ? hidden.filter((one) => one !== index) : [...hidden, index];
      setHidden(next);
      // Writing earlier would replace a stored list that nobody has read yet.
      if (restored === id) storeHidden(id, next);
    },
  };
}
