import { useFocusEffect, useNavigation } from "@react-navigation/native";
import { useMutation } from "@tanstack/react-query";
import { useCallback, useRef, useState } from "react";
import { isFeatureEnabled, toLabFeatureFlagMap, useFeatureFlagsQuery } from "@/data/featureFlags";
import { getApiClientCachedSettingsSnapshot } from "@/data/http";
import { getUserSettings } from "@/data/userApi";
import { skipGuide } from "@/features/levelTests/assessment/api";
import { usePlanHistoryList } from "@/features/tutors/queries";
import { type GuideEntryForm, GuideEntryStrip } from "./GuideEntryStrip";

/** The way into the guide, for as long as the learner has neither gone through it nor skipped it. */
export function useGuideEntry(personaKey: string): (form: GuideEntryForm) => React.ReactNode {
  const { navigate } = useNavigation();
  const [settings, setSettings] = useState(() => getApiClientCachedSettingsSnapshot() ?? {});
  const skips = useRef(0);
  const flags = useFeatureFlagsQuery();
  const plans = usePlanHistoryList(personaKey, { enabled: personaKey !== "" });

  useFocusEffect(
    useCallback(() => {
      let isFocused = true;
      const skipsBefore = skips.current;
      getUserSettings().then(
        (answer) => {
          // What was asked for before a skip does not know of it.
          if (isFocused && skips.current === skipsBefore) setSettings(answer);
        },
        () => {},
      );
      return () => {
        isFocused = false;
      };
    }, []),
  );

  const skip = useMutation({
    mutationFn: skipGuide,
    onSuccess: () => {
      skips.current += 1;
      setSettings((known) => ({ ...known, guideStatus: "skipped" }));
    },
  });

  const isWanted =
    isFeatureEnabled(toLabFeatureFlagMap(flags.data), "guide") &&
    settings.guideStatus === "pending" &&
    (settings.learningLanguage || "en") === "en";
  const hasPlan = plans.data?.plans.some(({ status }) => status === "active");
  return (form) =>
    isWanted ? (
      <GuideEntryStrip
        form={form}
        variant={hasPlan ? "hasPlan" : "meet"}
        onOpen={() => navigate("Guide")}
        onSkip={() => skip.mutate()}
        skipping={skip.isPending}
      />
    ) : null;
}
