import { useEffect, useEffectEvent, useState } from "react";
import { normalizeLanguageCode, toProficiencyBand } from "@/analytics/sanitize";
import { captureProductEvent } from "@/analytics/session";
import { getApiClientCachedSettingsSnapshot } from "@/data/http";
import { showFailure } from "@/data/showFailure";
import { getUserSettings, updateUserSettings } from "@/data/userApi";
import { getDeviceAppLocale, resolveOnboardingLocale } from "@/i18n/deviceLocale";
import type { MessageKey } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import {
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "@/services/diagnostics/automaticErrorReporting";
import { withFailureReport } from "@/services/diagnostics/withFailureReport";
import { saveCachedUserSettings } from "@/services/userSettings";
import type { SelectOption } from "@/ui/sheets/selectOption";
import { useOneAtATime } from "@/ui/useOneAtATime";
import { listLearningSpaces } from "./learningSpaces";
import { learningLanguageOptions, startingLanguage } from "./onboardingChoices";

const screen = "LearningSpaceOnboarding";
const LOADING = {
  category: "api",
  errorCode: "ONBOARDING_LOAD_FAILED",
  operation: "onboarding_load",
  screen,
};
const SAVING = { category: "api", errorCode: "ONBOARDING_SAVE_FAILED", operation: "onboarding_save", screen };

/** The first choices of a new learner: what to learn, from which language, and how much they know. */
export function useOnboarding(onCompleted: () => void) {
  const [status, setStatus] = useState<"loading" | "failed" | "ready">("loading");
  const [attempt, setAttempt] = useState(0);
  const [options, setOptions] = useState<SelectOption[]>([]);
  const [learningLanguage, setLearningLanguage] = useState("en");
  const [level, setLevel] = useState("");
  const [nativeLocale, setNativeLocale] = useState<string>(() =>
    resolveOnboardingLocale({ deviceLanguageTag: getDeviceAppLocale() }),
  );
  const [isSaving, run] = useOneAtATime();
  const texts = useMobileCoreI18n(nativeLocale);
  const { t } = texts;

  const complete = useEffectEvent(() => onCompleted());
  /** In the language chosen here, which the rest of the app does not know yet. */
  const tell = (title: MessageKey, error: unknown, fallback: MessageKey) =>
    showFailure(t(title), error, t(fallback), [{ text: t("core_ok") }]);
  const tellLoadFailure = useEffectEvent((error: unknown) =>
    tell("core_load_failed", error, "core_failed_to_load_onboarding"),
  );

  useEffect(() => {
    let isCurrent = true;
    const reportingContext = captureAutomaticErrorContext();
    setStatus("loading");
    // Whoever was led here has their settings already.
    Promise.all([getApiClientCachedSettingsSnapshot() ?? getUserSettings(), listLearningSpaces()])
      .then(([settings, spaces]) => {
        if (!isCurrent) return;
        if (settings.learningSpaceOnboardingCompleted !== false) return complete();
        const offered = learningLanguageOptions(spaces);
        setOptions(offered);
        setLearningLanguage(startingLanguage(settings, offered));
        setLevel(settings.proficiencyLevel || settings.englishLevel || "");
        setNativeLocale(
          resolveOnboardingLocale({
            deviceLanguageTag: getDeviceAppLocale(),
            nativeLocale: settings.nativeLocale,
            uiLocale: settings.uiLocale,
          }),
        );
        setStatus("ready");
      })
      .catch((error) => {
        if (!isCurrent) return;
        void reportAutomaticError({ ...reportingContext, ...LOADING, error, finalFailure: true });
        setStatus("failed");
        tellLoadFailure(error);
      });
    return () => {
      isCurrent = false;
    };
  }, [attempt]);

  const canStart =
    status === "ready" && options.some(({ value, disabled }) => value === learningLanguage && !disabled);

  async function save() {
    const answer = await updateUserSettings({
      nativeLocale,
      uiLocale: nativeLocale,
      defaultSupportLocale: nativeLocale,
      supportLocale: nativeLocale,
      learningLanguage,
      proficiencyLevel: level,
      learningSpaceOnboardingCompleted: true,
    });
    const currentLearningSpaceId =
      answer.currentLearningSpaceId || answer.currentLearningSpace?.id || answer.resolvedLearningSpaceId;
    await saveCachedUserSettings({ ...answer, currentLearningSpaceId });
  }

  function handleSubmit() {
    if (!canStart) return;
    run(async () => {
      try {
        await withFailureReport(SAVING, save);
      } catch (error) {
        return tell("core_update_failed", error, "core_failed_to_save_onboarding");
      }
      captureProductEvent({
        name: "onboarding_completed",
        properties: {
          learningLanguage: normalizeLanguageCode(learningLanguage),
          proficiencyBand: toProficiencyBand(level),
        },
      });
      onCompleted();
    });
  }

  return {
    status,
    texts,
    options,
    learningLanguage,
    nativeLocale,
    level,
    isSaving,
    canStart,
    setLearningLanguage,
    setNativeLocale,
    /** The chosen level is taken back by choosing it again. */
    toggleLevel: (chosen: string) => setLevel(chosen === level ? "" : chosen),
    retry: () => setAttempt((count) => count + 1),
    handleSubmit,
  };
}
