/*
 * Holds the state behind the guide and moves it from goal to plan to done. Gaining focus loads
 * what the server knows. Submitting the profile brings back a suggested plan and a choice made
 * from it, and confirming sends that choice. Both go through send, which clears the old error,
 * runs one job at a time and turns a failure into a message. The screens get one object with this
 * state and the functions that change it.
 */
import { useFocusEffect } from "@react-navigation/native";
import { useQueryClient } from "@tanstack/react-query";
import { useCallback, useRef, useState } from "react";
import { failureMessage, refusalCode } from "@/data/failureMessage";
import { getApiClientCachedSettingsSnapshot } from "@/data/http";
import { queryKeys } from "@/data/queryKeys";
import { sendOnce } from "@/data/sendOnce";
import { getUserSettings } from "@/data/userApi";
import {
  confirmGuidePlan,
  getGuidePlanSuggestion,
  getGuideState,
  saveGuideProfile,
} from "@/features/levelTests/assessment/api";
import type { GuideConfirmResult, GuidePlanSuggestion } from "@/features/levelTests/assessment/guideTypes";
import { refreshProgress } from "@/features/progress/refreshProgress";
import { saveAboutMe, switchVoicePersona } from "@/features/tutors/api";
import { useActiveLexiconStore } from "@/features/words/activeLexicon";
import { getLexicons } from "@/features/words/lexiconApi";
import { normalizeLexiconOwnerType } from "@/features/words/lexiconKind";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import {
  type AutomaticErrorReport,
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "@/services/diagnostics/automaticErrorReporting";
import { useOneAtATime } from "@/ui/useOneAtATime";
import {
  type Bands,
  bandsFrom,
  isGoalComplete,
  type Learner,
  learnerFrom,
  NEW_LEARNER,
  profileOf,
  settingsLevel,
} from "./learner";
import { choiceFrom, confirmationOf, isCourseReady, type PlanChoice } from "./planChoice";
import { useCoach } from "./useCoach";

/** The wordbook of the plan is the one that the learner finds open from now on. */
async function workIn(lexiconId: number) {
  // The list is fetched for the name, code and colour that the store wants. An id that is not
  // found, such as 0 for no wordbook, leaves the open one as it is.
  const lexicon = (await getLexicons()).find(({ id }) => id === lexiconId);
  if (!lexicon) return;
  useActiveLexiconStore.getState().setActiveLexicon({
    lexiconId,
    lexiconCode: lexicon.code,
    lexiconName: lexicon.display_name || lexicon.name,
    color: lexicon.default_color,
    lexiconOwnerType: normalizeLexiconOwnerType(lexicon.owner_type),
  });
}

export type GuideStep = "goal" | "level" | "plan" | "done";

export type Guide = ReturnType<typeof useGuide>;

/** The way of a new learner through the guide: what they want, what they can, and the plan that follows from it. */
export function useGuide() {
  const { t } = useMobileCoreI18n();
  const queryClient = useQueryClient();
  // Read once on mounting, so the level stays the same and does not make the focus effect below
  // run again.
  const [startLevel] = useState(() => settingsLevel(getApiClientCachedSettingsSnapshot() ?? {}));
  const [status, setStatus] = useState(() => getApiClientCachedSettingsSnapshot()?.guideStatus ?? "");
  const [loading, setLoading] = useState<"loading" | "ready" | "failed">("loading");
  const [attempt, setAttempt] = useState(0);
  const [step, setStep] = useState<GuideStep>("goal");
  const [error, setError] = useState("");
  const [isBusy, run] = useOneAtATime();

  const [learner, setLearner] = useState<Learner>(NEW_LEARNER);
  /** From the first answer on, what is entered is the learner's. */
  const isFilledIn = useRef(false);
  // The intro as the server has it, kept apart from the edited one so that an unchanged text is
  // not sent again.
  const [savedIntro, setSavedIntro] = useState("");
  const [tested, setTested] = useState<Bands>({});

  const [plan, setPlan] = useState<GuidePlanSuggestion>();
  const [choice, setChoice] = useState<PlanChoice>();
  const [result, setResult] = useState<GuideConfirmResult>();
  const coach = useCoach();

  useFocusEffect(
    // Somebody who comes back may have taken a test.
    useCallback(() => {
      // Cleared when the screen loses focus or a new attempt begins, so a late answer cannot
      // overwrite newer state.
      let isWanted = true;
      setLoading("loading");
      getGuideState().then(
        (state) => {
          if (!isWanted) return;
          setStatus(state.guideStatus);
          setTested(bandsFrom(state, "test"));
          // Only the first load fills in the answers. Later ones refresh the status and the tested
          // levels, and leave the learner's edits alone.
          if (!isFilledIn.current) {
            isFilledIn.current = true;
            setLearner(learnerFrom(state, startLevel));
            setSavedIntro(state.selfIntro);
          }
          setLoading("ready");
        },
        () => {
          // What is filled in already stays on the screen.
          if (isWanted) setLoading(isFilledIn.current ? "ready" : "failed");
        },
      );
      return () => {
        isWanted = false;
      };
    }, [attempt, startLevel]),
  );

  type Operation = Pick<AutomaticErrorReport, "errorCode" | "operation" | "context">;

  /** Whoever has been through the guide before, perhaps on another device, reads that instead of an error. */
  function send(operation: Operation, work: () => Promise<void>) {
    run(async () => {
      setError("");
      // Taken before the work starts, so a report describes the moment of sending and not that of
      // the failure.
      const reportingContext = captureAutomaticErrorContext();
      try {
        await work();
      } catch (failure) {
        // A conflict is neither reported nor shown as an error: the status alone switches the
        // guide to already done.
        if (refusalCode(failure) === "CONFLICT") return setStatus("done");
        void reportAutomaticError({
          ...reportingContext,
          ...operation,
          category: "learning",
          screen: "Guide",
          error: failure,
          finalFailure: true,
        });
        setError(failureMessage(failure, t("assessment_error_generic")));
      }
    });
  }

  function submitProfile() {
    if (loading !== "ready" || !isGoalComplete(learner)) return;
    send({ errorCode: "GUIDE_PROFILE_SUBMIT_FAILED", operation: "guide_profile_submit" }, async () => {
      const selfIntro = learner.selfIntro.trim();
      // The intro goes first and is noted as saved at once. If saving the profile then fails, the
      // next try skips the intro.
      if (selfIntro !== savedIntro.trim()) {
        await saveAboutMe(selfIntro);
        setSavedIntro(selfIntro);
      }
      await saveGuideProfile(profileOf(learner));
      const suggested = await getGuidePlanSuggestion();
      setPlan(suggested);
      // A new submit replaces the choice with the fresh suggestion, and with it whatever the
      // learner had changed in the plan.
      setChoice(choiceFrom(suggested));
      setStep("plan");
    });
  }

  // Coming back to the screen sets loading again, so confirming waits until the state has been
  // read anew.
  const canConfirm = loading === "ready" && !coach.isPending && coach.key !== "";

  function confirmPlan({ withCourse } = { withCourse: true }) {
    // A missing topic holds back only the way with a course. The tutor's key is needed by both.
    if (!plan || !choice || !canConfirm || (withCourse && !isCourseReady(choice))) return;
    const operation = {
      errorCode: "GUIDE_PLAN_CONFIRM_FAILED",
      operation: "guide_plan_confirm",
      context: { state: withCourse ? "with_course" : "skip_course" },
    };
    const refreshTutors = () => void queryClient.invalidateQueries({ queryKey: queryKeys.voice.all });
    // Until the confirmation succeeds, a failure leaves the learner on the plan with the choice
    // intact. What follows it is not awaited, and its failures do not undo the step to done.
    send(operation, async () => {
      // The plan names its tutor as well, so nobody waits for the switch.
      if (withCourse && coach.isChosen) switchVoicePersona(coach.key).then(refreshTutors, () => {});
      const confirmation = confirmationOf(plan, choice, { personaKey: coach.key, withCourse });
      // The result also keeps isAlreadyDone false when a later load reports the status as done, so
      // the learner still sees the outcome.
      setResult(await sendOnce(confirmation, (headers) => confirmGuidePlan(confirmation, headers)));
      setStep("done");
      workIn(confirmation.lexiconId).catch(() => {});
      refreshTutors();
      void refreshProgress();
      void queryClient.invalidateQueries({ queryKey: queryKeys.lexicons.all });
      getUserSettings().catch(() => {});
    });
  }

  return {
    /** It was gone through before, and not just now. */
    isAlreadyDone: status === "done" && !result,
    loading,
    // A new count gives the focus effect a new callback, which makes it load again.
    retry: () => setAttempt((count) => count + 1),
    step,
    setStep,
    error,
    isBusy,
    learner,
    edit: (change: Partial<Learner>) => setLearner((known) => ({ ...known, ...change })),
    startLevel,
    tested,
    submitProfile,
    plan,
    choice,
    // Before a plan has arrived there is no choice to change, and it stays undefined.
    choose: (change: Partial<PlanChoice>) => setChoice((known) => known && { ...known, ...change }),
    coach,
    canConfirm,
    confirmPlan,
    result,
  };
}
