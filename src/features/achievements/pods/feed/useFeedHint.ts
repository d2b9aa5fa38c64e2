import { useState } from "react";
import { accountMark } from "@/data/signedInAccount";
import { storedFlag, useStoredChoice } from "@/data/storedChoice";

/** What the feed tells of its members is explained once to each of them. */
export function useFeedHint() {
  const [flag] = useState(() => storedFlag(`selvano.podFeedHintDismissed:${accountMark()}`));
  const [isDismissed, setIsDismissed] = useStoredChoice(flag);
  return [isDismissed === false, () => setIsDismissed(true)] as const;
}
