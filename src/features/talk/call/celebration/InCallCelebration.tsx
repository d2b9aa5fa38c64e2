import { useEffect, useState } from "react";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { getXpLedger } from "@/features/progress/api";
import { useCelebrationStore } from "@/features/progress/celebrations/celebrationStore";
import {
  celebrationHaptic,
  claimCelebrationWeight,
  claimOnce,
  claimSessionOnce,
  emitCelebration,
  measureCelebrationBoard,
  releaseInCallHaptics,
} from "@/features/progress/celebrations/service";
import { getCelebrationSettings, useCelebrationSettings } from "@/features/progress/celebrations/settings";
import { fetchPlanHistoryList } from "@/features/tutors/api";
import { useLearningPlanStore } from "@/features/tutors/planStore";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { systemClock } from "@/platform/clock";
import { windowSize } from "@/platform/windowSize";
import { useLatest } from "@/ui/useLatest";
import { bannerTexts } from "./bannerTexts";
import { CelebrationBanner, type CelebrationBannerSpec } from "./CelebrationBanner";
import { type CelebrationPreview, createInCallCelebration } from "./createInCallCelebration";

/** Celebrates what is mastered while the call is on the screen. It draws nothing but its banner. */
export function InCallCelebration({ preview }: { preview?: CelebrationPreview }) {
  const { t, locale } = useMobileCoreI18n();
  const { top } = useSafeAreaInsets();
  const { mode, reduceMotion } = useCelebrationSettings();
  const [banner, setBanner] = useState<CelebrationBannerSpec>();
  const latest = useLatest({ t, locale, top });

  useEffect(() => {
    const store = useCelebrationStore.getState();
    const celebration = createInCallCelebration(
      {
        clock: systemClock,
        settings: getCelebrationSettings,
        claimSessionOnce,
        claimOnce,
        claimWeight: claimCelebrationWeight,
        haptic: celebrationHaptic,
        measureBoard: measureCelebrationBoard,
        emit: emitCelebration,
        readXpLedger: async (pageSize) => (await getXpLedger({ page: 1, pageSize })).items,
        async countLifetimeLessons() {
          const { plans } = await fetchPlanHistoryList();
          return plans.reduce((sum, { doneLessons }) => sum + doneLessons, 0);
        },
        store,
        window() {
          const { width, height } = windowSize();
          return { height, fallback: { x: width / 2, y: latest.current.top + 150 } };
        },
        showBanner: (news) =>
          setBanner((shown) => ({
            ...bannerTexts(news, latest.current.t, latest.current.locale),
            id: (shown?.id ?? 0) + 1,
          })),
        preview,
      },
      useLearningPlanStore.getState(),
    );
    const unsubscribe = useLearningPlanStore.subscribe(celebration.follow);
    return () => {
      celebration.end();
      unsubscribe();
      store.endCallSession();
      if (!preview) releaseInCallHaptics();
    };
  }, [preview, latest]);

  if (!banner || mode !== "ui") return null;
  return (
    <CelebrationBanner
      spec={banner}
      top={top + 6}
      reduceMotion={reduceMotion}
      onDone={() => setBanner(undefined)}
    />
  );
}
