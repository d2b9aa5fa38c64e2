import { useEffect, useState } from "react";
import { getApiClientCachedSettingsSnapshot } from "@/data/http";
import {
  loadCachedUserSettings,
  subscribeCachedUserSettings,
  type UserSettings,
} from "@/services/userSettings";

/** The space that the learner works in; 0 when there is none. */
export function resolveLearningSpaceIdFromSettings(settings: UserSettings | null | undefined): number {
  return Number(
    settings?.resolvedLearningSpaceId ||
      settings?.activeLearningSpaceId ||
      settings?.currentLearningSpaceId ||
      settings?.currentLearningSpace?.id ||
      0,
  );
}

export const getResolvedLearningSpaceId = (): number =>
  resolveLearningSpaceIdFromSettings(getApiClientCachedSettingsSnapshot());

/** Follows every switch, for data that belongs to one space. */
export function useLearningSpaceId(): number {
  const [id, setId] = useState(getResolvedLearningSpaceId);
  useEffect(() => {
    let isShown = true;
    const follow = (settings: UserSettings | null) => {
      if (isShown) setId(resolveLearningSpaceIdFromSettings(settings));
    };
    loadCachedUserSettings().then(follow);
    const unsubscribe = subscribeCachedUserSettings(follow);
    return () => {
      isShown = false;
      unsubscribe();
    };
  }, []);
  return id;
}
