import { useQuery } from "@tanstack/react-query";
import { getApiClientCachedSettingsSnapshot } from "@/data/http";
import { getResolvedLearningSpaceId } from "@/data/learningSpaceId";
import { isTransientNetworkError } from "@/data/queryClient";
import { showFailure } from "@/data/showFailure";
import { getUserSettings } from "@/data/userApi";
import {
  activateLearningSpace,
  createLearningSpace,
  listLearningSpaces,
  onLearningSpaceSwitch,
} from "@/features/me/learningSpaces/learningSpaces";
import { withFailureReport } from "@/services/diagnostics/withFailureReport";
import { useOneAtATime } from "@/ui/useOneAtATime";
import type { SettingsForm } from "./useSettings";

const SPACE_ACTION = {
  category: "api",
  errorCode: "LEARNING_SPACE_ACTION_FAILED",
  operation: "learning_space_action",
  screen: "MeSettings",
};

/** Without an answer the server may have done it all the same. */
async function hasLeftSpace(formerId: number): Promise<boolean> {
  await getUserSettings().catch(() => {});
  const spaceId = getResolvedLearningSpaceId();
  if (spaceId === formerId) return false;
  onLearningSpaceSwitch(spaceId);
  return true;
}

/** The account's learning spaces on the settings screen. */
export function useLearningSpaces(form: SettingsForm) {
  const { settings, texts, receive, loadSettings } = form;
  const { t } = texts;
  const {
    data,
    isLoadingError,
    isFetching,
    refetch: loadSpaces,
  } = useQuery({
    queryKey: ["learningSpaces"],
    queryFn: listLearningSpaces,
    enabled: false,
    meta: { automaticError: false },
  });
  const [isActing, act] = useOneAtATime();
  const languages = data?.availableLearningLanguages ?? [];
  const current = settings.currentLearningSpace;
  // The settings are the first to know that the current one is explained in another language now.
  const spaces = (data?.spaces ?? []).map((space) =>
    space.id === current?.id ? { ...space, supportLocale: current.supportLocale } : space,
  );
  const isSelectable = (language: string) =>
    languages.some(({ learningLanguage, selectable }) => selectable && learningLanguage === language);
  const currentId = settings.currentLearningSpaceId || settings.resolvedLearningSpaceId || current?.id;

  const refreshSettingsAndSpaces = () => Promise.all([loadSpaces(), loadSettings()]);

  const handleLearningSpaceAction = (action: () => Promise<unknown>) =>
    act(async () => {
      const formerId = getResolvedLearningSpaceId();
      try {
        await withFailureReport(SPACE_ACTION, action);
      } catch (error) {
        if (!isTransientNetworkError(error) || !(await hasLeftSpace(formerId))) {
          return showFailure(t("core_action_failed"), error, t("core_learning_space_action_failed"));
        }
      }
      receive(getApiClientCachedSettingsSnapshot() ?? {});
      await refreshSettingsAndSpaces();
    });

  async function handleLocaleChange(key: "uiLocale" | "supportLocale", value: string) {
    const isSaved = await form.handleLocaleChange(key, value);
    // A space is explained in another language now, or the learner has come to another one.
    if (isSaved && key === "supportLocale") await loadSpaces();
  }

  function handleSpaceChange(value: string) {
    const space = spaces.find(({ id }) => id === Number(value));
    if (!space || space.id === currentId || !isSelectable(space.learningLanguage)) return;
    handleLearningSpaceAction(() => activateLearningSpace(space.id));
  }

  function addSpace(learningLanguage: string) {
    const supportLocale = settings.defaultSupportLocale || settings.supportLocale;
    handleLearningSpaceAction(() => createLearningSpace({ learningLanguage, supportLocale }));
  }

  return {
    spaces,
    languages,
    isSelectable,
    currentId,
    hasFailed: isLoadingError,
    isActing,
    isBusy: isFetching || isActing,
    refreshSettingsAndSpaces,
    handleLocaleChange,
    handleSpaceChange,
    addSpace,
  };
}
