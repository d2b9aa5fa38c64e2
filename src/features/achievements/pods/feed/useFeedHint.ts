import { useEffect, useState } from "react";
import { accountMark } from "@/data/signedInAccount";
import { keyValueStore } from "@/platform/storage/keyValueStore";

const hintKey = () => `selvano.podFeedHintDismissed:${accountMark()}`;

/** What the feed tells of its members is explained once to each of them. */
export function useFeedHint() {
  const [isShown, setIsShown] = useState(false);
  useEffect(() => {
    keyValueStore.getItem(hintKey()).then(
      (dismissed) => setIsShown(dismissed !== "1"),
      () => {},
    );
  }, []);
  function dismiss() {
    setIsShown(false);
    keyValueStore.setItem(hintKey(), "1").catch(() => {});
  }
  return [isShown, dismiss] as const;
}
