/*
 * Runs a review start from the learner's press to the open session, and tells of failures. A press
 * may first bring up the setup, in which case the start is kept aside until the learner confirms
 * and is dropped if they close it. The starter does the work with the server; this hook supplies
 * its requests, navigation and alerts. Meanwhile cards may be preloaded, and these are thrown away
 * when the setup changes where examples come from.
 */
import { useNavigation } from "@react-navigation/native";
import { useEffect, useRef, useState } from "react";
import { useStore } from "zustand";
import { showFailure } from "@/data/showFailure";
import { getReviewContentStatus, releaseNewWords } from "@/features/words/lexiconApi";
import { startReview } from "@/features/words/review/reviewOutbox";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { showAlert } from "@/platform/alerts";
import { systemClock } from "@/platform/clock";
import {
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "@/services/diagnostics/automaticErrorReporting";
import { useLatest } from "@/ui/useLatest";
import { displayName, type ReviewHomeOption } from "./homeOptions";
import { untilExamplesAreSaved } from "./queries";
import { createReviewStarter, type StartFailure } from "./reviewStarter";

interface ReviewStartOptions {
  /** The learner has chosen how cards behave. */
  isSetupSeen: boolean;
  refetchOptions: () => unknown;
}

/** With new words first, or as it is. */
type StartWay = "release" | "start";

/** Starts a review; before the first one the learner chooses how its cards behave. */
export function useReviewStart({ isSetupSeen, refetchOptions }: ReviewStartOptions) {
  const { t } = useMobileCoreI18n();
  const { navigate, isFocused } = useNavigation();
  const [isSetupShown, setIsSetupShown] = useState(false);
  /** What the learner wanted when the setup came in between. */
  const held = useRef<(() => void) | null>(null);

  // The starter is built once, so its callbacks would otherwise keep the texts and the refetch of
  // the first render.
  const latest = useLatest({ t, refetchOptions });
  // The initializer runs once per mount, which keeps one starter, with its preload and its running
  // state, across renders.
  const [starter] = useState(() =>
    createReviewStarter(
      {
        // Cards are written with the examples the server knows at that moment, so a save still
        // under way has to end first.
        async startContent(lexiconId) {
          await untilExamplesAreSaved();
          return startReview(lexiconId);
        },
        getStatus: getReviewContentStatus,
        releaseWords: releaseNewWords,
        nameOf: (option) => displayName(option, latest.current.t),
        // Whoever has gone elsewhere meanwhile is not called away.
        open: (params) => isFocused() && navigate("ReviewSession", params),
        onNothing: () =>
          isFocused() && showAlert(latest.current.t("core_error"), latest.current.t("core_no_review_today")),
        onReleased: () => latest.current.refetchOptions(),
      },
      systemClock,
    ),
  );
  // Returned as the effect's cleanup, `stop` runs on unmount.
  useEffect(() => starter.stop, [starter]);
  const isStarting = useStore(starter.isStarting);

  async function run(way: StartWay, option: ReviewHomeOption) {
    // Taken before the first await, so the report carries the context in which the start was made
    // and not that of the later failure.
    const reporting = captureAutomaticErrorContext();
    try {
      await (way === "release"
        ? starter.releaseAndStartReview(option)
        : starter.startReviewForOption(option));
    } catch (failure) {
      // The cast checks nothing: whatever the starter rejects with must carry `stage` and `cause`,
      // since the report and the choice of alert rest on them.
      const { stage, cause } = failure as StartFailure;
      const isRelease = stage === "release_failed";
      void reportAutomaticError({
        ...reporting,
        ...(isRelease ? RELEASE_FAILURE : { ...START_FAILURE, context: { state: stage } }),
        category: "learning",
        screen: "ReviewHome",
        error: cause,
        finalFailure: true,
      });
      // The failure has been reported by now; leaving the screen spares the learner the alert, not
      // the report.
      if (!isFocused()) return;
      if (stage === "generation_failed") {
        showAlert(t("core_error"), (cause as Error).message || t("core_please_try_again_later"));
      } else {
        showFailure(
          t("core_error"),
          cause,
          t(isRelease ? "core_action_failed" : "core_failed_to_update_settings"),
        );
      }
    }
  }

  function runAfterReviewSetup(way: StartWay, option: ReviewHomeOption, preloads = false) {
    // A further press while a start is running is ignored, before it can touch the preload or the
    // held action.
    if (starter.isStarting.getState()) return;
    // Preloading begins ahead of the setup, so cards are written while the learner chooses. Its
    // failure stays silent here. Without preloading, an earlier preload is dropped so that it
    // cannot serve this start.
    if (preloads) void starter.preloadReviewContent(option.lexicon_id).catch(() => {});
    else starter.resetReviewPreload();
    // Keeps way and option together, so that confirming later starts just what was pressed.
    const action = () => void run(way, option);
    if (isSetupSeen) return action();
    held.current = action;
    setIsSetupShown(true);
  }

  return {
    isStarting,
    runAfterReviewSetup,
    resetReviewPreload: starter.resetReviewPreload,
    setup: {
      visible: isSetupShown,
      show: () => setIsSetupShown(true),
      onClose() {
        held.current = null;
        setIsSetupShown(false);
      },
      // The reset has to come before the action, which might otherwise take up the old cards. The
      // held action is cleared before it is called and so runs once. If the setup was opened
      // through `show` with nothing held, confirming merely closes it.
      onConfirm(hasOtherExamples: boolean) {
        // The cards that were written meanwhile have the examples of before.
        if (hasOtherExamples) starter.resetReviewPreload();
        const action = held.current;
        held.current = null;
        setIsSetupShown(false);
        action?.();
      },
    },
  };
}

const START_FAILURE = { errorCode: "REVIEW_START_FAILED", operation: "review_start" };
const RELEASE_FAILURE = { errorCode: "REVIEW_RELEASE_START_FAILED", operation: "review_release_start" };
