import { StackActions, useNavigation } from "@react-navigation/native";
import { useRef, useState } from "react";
import { accountMark } from "@/data/signedInAccount";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import { tellFinished } from "./finishedArticles";
import type { ShownArticle } from "./shownArticle";

/** Earlier versions of the app kept one answer here for all accounts. */
const SHARED_KEY = "selvano_complete_reading_dismiss_count";
const ownKey = () => `${SHARED_KEY}:${accountMark()}`;

async function isCompleteReadingDismissed(): Promise<boolean> {
  const key = ownKey();
  try {
    const shared = await keyValueStore.getItem(SHARED_KEY);
    if (shared) {
      // Nobody knows whose it is; it is not for a second one.
      await keyValueStore.setItem(key, shared);
      await keyValueStore.removeItem(SHARED_KEY);
    }
    const count = await keyValueStore.getItem(key);
    return count !== null && count !== "0";
  } catch {
    return false;
  }
}

const setCompleteReadingDismissed = () => keyValueStore.setItem(ownKey(), "1").catch(() => {});

/** Ends the reading of a text: it counts as read, and the words that were left alone as familiar. */
export function useCompleteReading({ ref }: ShownArticle, findFamiliarWords: () => string[]) {
  const navigation = useNavigation();
  const [isAsking, setIsAsking] = useState(false);
  const hasStarted = useRef(false);

  function executeCompleteReading() {
    if (hasStarted.current) return;
    hasStarted.current = true;
    tellFinished({ ref, familiarWords: findFamiliarWords() });
    navigation.dispatch(StackActions.popToTop());
  }

  function answer(isConfirmed: boolean, isLastTime: boolean) {
    setIsAsking(false);
    if (isLastTime) void setCompleteReadingDismissed();
    if (isConfirmed) executeCompleteReading();
  }

  return {
    isAsking,
    async handleCompleteReading() {
      if (await isCompleteReadingDismissed()) executeCompleteReading();
      else setIsAsking(true);
    },
    handleCancelComplete: (isLastTime: boolean) => answer(false, isLastTime),
    handleConfirmComplete: (isLastTime: boolean) => answer(true, isLastTime),
    close: () => setIsAsking(false),
  };
}
