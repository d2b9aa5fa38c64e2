import { useFocusEffect } from "@react-navigation/native";
import { useCallback } from "react";
import { isFeatureEnabled, toLabFeatureFlagMap, useFeatureFlagsQuery } from "@/data/featureFlags";
import { useCachedSettings } from "@/data/useCachedSettings";
import { getUserSettings } from "@/data/userApi";

/** Whether the learner has yet to go through the guide: here it is offered also to those who skipped it. */
export function useGuideInvitation(isLoggedIn: boolean): boolean {
  const flags = useFeatureFlagsQuery();
  const settings = useCachedSettings();
  const isKnown = Object.keys(settings).length > 0;

  // The answer comes by way of the cached settings.
  useFocusEffect(
    useCallback(() => {
      if (isLoggedIn) getUserSettings().catch(() => {});
    }, [isLoggedIn]),
  );

  return (
    isFeatureEnabled(toLabFeatureFlagMap(flags.data), "guide") &&
    isKnown &&
    settings.guideStatus !== "done" &&
    (settings.learningLanguage || "en") === "en"
  );
}
