import { useQuery, useQueryClient } from "@tanstack/react-query";
import { useLearningSpaceId } from "@/data/learningSpaceId";
import { queryKeys } from "@/data/queryKeys";
import { updateUserSettings } from "@/data/userApi";
import { inTime, systemClock } from "@/platform/clock";
import { withFailureReport } from "@/services/diagnostics/withFailureReport";
import { createSerialQueue } from "@/services/serialQueue";
import { saveCachedUserSettings, type UserSettings } from "@/services/userSettings";
import {
  getReviewExamplePrefs,
  type ReviewExamplePrefs,
  type ReviewExamplePrefsUpdate,
  saveReviewExamplePrefs,
} from "./api";

// An older order never arrives after a newer one.
const inOrder = createSerialQueue();
const LONGEST_WAIT_MS = 6000;

/** For whoever has cards written: their examples should come from where the learner has just chosen. */
export const untilExamplesAreSaved = () =>
  inTime(
    systemClock,
    LONGEST_WAIT_MS,
    inOrder(() => {}),
    "slow",
  ).catch(() => {});

/** Asked for anew by everybody who looks at them. */
export function useReviewExamplePrefs(lexiconId: number | null, enabled: boolean) {
  return useQuery({
    queryKey: queryKeys.lexicons.exampleSources(lexiconId ?? 0, useLearningSpaceId()),
    queryFn: async () => {
      // The answer knows what is still being saved.
      await inOrder(() => {});
      return getReviewExamplePrefs(lexiconId);
    },
    staleTime: 0,
    // The lists stay as they are while the learner looks at them.
    refetchOnWindowFocus: false,
    refetchOnReconnect: false,
    enabled,
  });
}

const SAVE = {
  category: "api",
  errorCode: "REVIEW_PREFS_SAVE_FAILED",
  operation: "review_prefs_save",
  screen: "ReviewModeSetup",
} as const;

/** The learner sees the change at once. A failure goes to the log: the next answer of the server puts it right. */
const reportReviewPrefsSaveFailure = (
  component: "settings" | "example_mode" | "example_order",
  save: () => Promise<unknown>,
) => withFailureReport({ ...SAVE, context: { component } }, save).catch(() => {});

export function useReviewSetupSaves(lexiconId: number | null) {
  const queryClient = useQueryClient();
  const key = queryKeys.lexicons.exampleSources(lexiconId ?? 0, useLearningSpaceId());

  function saveExamples(update: ReviewExamplePrefsUpdate, shown: Partial<ReviewExamplePrefs>) {
    // An answer from before would bring back what was just changed.
    void queryClient.cancelQueries({ queryKey: key });
    const updatedAt = queryClient.getQueryState(key)?.dataUpdatedAt;
    queryClient.setQueryData<ReviewExamplePrefs>(key, (known) => known && { ...known, ...shown }, {
      updatedAt,
    });
    const component = update.order ? "example_order" : "example_mode";
    void reportReviewPrefsSaveFailure(component, () => inOrder(() => saveReviewExamplePrefs(update)));
  }

  function saveSettings(settings: UserSettings) {
    void saveCachedUserSettings(settings);
    void reportReviewPrefsSaveFailure("settings", () => updateUserSettings(settings));
  }

  return { saveExamples, saveSettings };
}
