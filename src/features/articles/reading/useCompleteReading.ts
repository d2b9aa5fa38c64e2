import { StackActions, useNavigation } from "@react-navigation/native";
import { useRef, useState } from "react";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import { tellFinished } from "./finishedArticles";
import type { ShownArticle } from "./shownArticle";

const STORAGE_KEY = "selvano_complete_reading_dismiss_count";

async function isCompleteReadingDismissed(): Promise<boolean> {
  const count = await keyValueStore.getItem(STORAGE_KEY).catch(() => null);
  return count !== null && count !== "0";
}

const setCompleteReadingDismissed = () => keyValueStore.setItem(STORAGE_KEY, "1").catch(() => {});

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
