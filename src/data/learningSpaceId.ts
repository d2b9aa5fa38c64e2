import type { UserSettings } from "@/services/userSettings";
import { getApiClientCachedSettingsSnapshot } from "./http";
import { useCachedSettings } from "./useCachedSettings";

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
export const useLearningSpaceId = (): number => resolveLearningSpaceIdFromSettings(useCachedSettings());
