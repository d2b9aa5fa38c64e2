import { useNavigation } from "@react-navigation/native";
import { useRef, useState } from "react";
import { showFailure } from "@/data/showFailure";
import { useActiveLexiconStore } from "@/features/words/activeLexicon";
import { releaseNewWords } from "@/features/words/lexiconApi";
import { buildMobileLexiconFlags } from "@/features/words/lexiconKind";
import {
  useLexiconCatalog,
  useReviewOptions,
  useUpdateUserLexiconsMutation,
  useUserLexicons,
} from "@/features/words/lexiconQueries";
import { startReview } from "@/features/words/review/reviewOutbox";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { showAlert } from "@/platform/alerts";
import {
  type AutomaticErrorContext,
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "@/services/diagnostics/automaticErrorReporting";
import { useTheme } from "@/theme/ThemeProvider";
import { useIsOpen } from "@/ui/useIsOpen";

/**
 * How far an enrolment goes: the words light up ("add"), they are learned too ("enable"), today's new ones come
 * ("activate"), and their review opens ("start").
 */
export type EnrollMode = "add" | "enable" | "activate" | "start";

interface Enrolment {
  lexiconId: number;
  name: string;
  color: string;
  /** New words a day. */
  dailyLimit: number;
  mode: EnrollMode;
}

interface LexiconIdentity {
  code: string;
  isPlatformLexicon: boolean;
}

interface EnrolmentHost {
  /** What the host knows of a lexicon that the server does not list for review. */
  resolveFallbackIdentity?: (lexiconId: number) => LexiconIdentity | undefined;
  /** "start" only, like the next one. */
  onSelectForSession?: (lexiconId: number) => void;
  onBeforeStartSession?: () => void;
  /** "activate" only: today's new words have come, if there are any. */
  onActivated?: () => void;
  /** "start" only: the review is ready, or the enrolment has failed. */
  onCloseSheet?: () => void;
}

/** Turns a lexicon on, and as much more as the mode says. One enrolment runs at a time. */
export function useEnrollLexicon(host: EnrolmentHost = {}) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const { navigate, isFocused } = useNavigation();
  const { mutateAsync: updateSettings } = useUpdateUserLexiconsMutation();
  const { refetch: refetchOptions } = useReviewOptions();
  const { refetch: refetchSettings } = useUserLexicons();
  const { refetch: refetchCatalog } = useLexiconCatalog();
  const [loadingId, setLoadingId] = useState<number | null>(null);
  const isRunning = useRef(false);
  const isOpen = useIsOpen();

  /** What the server knows of the lexicon now. */
  async function refresh(lexiconId: number) {
    // The update has already had them fetched where they are on show.
    const late = { cancelRefetch: false };
    const [options, settings, catalog] = await Promise.all([
      refetchOptions(late),
      refetchSettings(late),
      refetchCatalog(late),
    ]);
    return {
      option: options.data?.find(({ lexicon_id }) => lexicon_id === lexiconId),
      setting: settings.data?.find(({ lexicon_id }) => lexicon_id === lexiconId),
      entry: catalog.data?.find(({ id }) => id === lexiconId),
    };
  }

  async function enroll(enrolment: Enrolment): Promise<void> {
    if (isRunning.current) return;
    isRunning.current = true;
    const { lexiconId, mode } = enrolment;
    const fallback = host.resolveFallbackIdentity?.(lexiconId);
    const reporting = captureAutomaticErrorContext();
    setLoadingId(lexiconId);
    try {
      await updateSettings([settingsOf(enrolment)]);
      const known = await refresh(lexiconId);
      // Whoever has signed out meanwhile leaves nothing to the next account.
      if (!isOpen.current) return;
      if (mode === "activate") await activate(lexiconId, reporting);
      if (mode === "start") await start(enrolment, known, fallback, reporting);
    } catch (failure) {
      if (mode === "start") host.onCloseSheet?.();
      report(reporting, "LEXICON_ENROLL_START_FAILED", "lexicon_enroll_start", failure);
      if (isFocused()) showFailure(t("core_error"), failure, t("core_action_failed"));
    } finally {
      isRunning.current = false;
      setLoadingId(null);
    }
  }

  async function activate(lexiconId: number, reporting: AutomaticErrorContext) {
    const release = await releaseToday(lexiconId, reporting);
    host.onActivated?.();
    if (release.releasedCount === 0) explainNothingNew(release);
  }

  async function start(
    { lexiconId, name, color }: Enrolment,
    { option, setting, entry }: Awaited<ReturnType<typeof refresh>>,
    fallback: LexiconIdentity | undefined,
    reporting: AutomaticErrorContext,
  ) {
    host.onSelectForSession?.(lexiconId);
    let isPlatformLexicon = fallback?.isPlatformLexicon ?? false;
    if (option) {
      const { code } = option;
      const flags = buildMobileLexiconFlags({
        code,
        ownerType: entry?.owner_type,
        isSystem: entry?.is_system,
      });
      isPlatformLexicon = flags.isPlatformLexicon;
      useActiveLexiconStore.getState().setActiveLexicon({
        lexiconId,
        lexiconCode: code,
        lexiconName: option.name,
        color: setting?.color || color || colors.accent,
        lexiconOwnerType: flags.ownerType,
        usesLexiconWordList: flags.usesLexiconWordList,
        isPlatformLexicon,
      });
    }

    const release = await releaseToday(lexiconId, reporting);
    host.onBeforeStartSession?.();
    const task = await startReview(lexiconId);
    host.onCloseSheet?.();
    if (!task.total_words || task.total_words < 0) return explainNothingNew(release);
    // Whoever has gone elsewhere meanwhile is not called away.
    if (!isFocused()) return;
    navigate("ReviewSession", {
      taskId: task.task_id,
      sessionId: task.session_id,
      totalWords: task.total_words,
      batchSize: task.review_batch_size,
      triggerAt: task.review_batch_trigger_at,
      lexiconId,
      lexiconCode: option?.code || fallback?.code || "",
      lexiconName: name,
      lexiconColor: color || colors.accent,
      isPlatformLexicon,
      unreleasedCount: release.unreleasedCount,
      remainingCap: release.remainingCap,
    });
    void refetchOptions();
  }

  function explainNothingNew({ hasFailed, capReached }: Release) {
    if (!isFocused()) return;
    const reason = hasFailed ? "failed" : capReached ? "cap_reached" : "no_words";
    showAlert(t("core_error"), t(`review_start_learning_${reason}`));
  }

  return { enroll, loadingId };
}

interface Release {
  hasFailed: boolean;
  releasedCount: number;
  unreleasedCount: number;
  remainingCap: number;
  capReached: boolean;
}

/** The words that were learned before can be reviewed even when no new ones come. */
async function releaseToday(lexiconId: number, reporting: AutomaticErrorContext): Promise<Release> {
  try {
    const release = await releaseNewWords(lexiconId);
    return { ...release, hasFailed: false, remainingCap: Math.max(0, release.remainingCap) };
  } catch (failure) {
    report(reporting, "LEXICON_RELEASE_FAILED", "lexicon_release", failure);
    return { hasFailed: true, releasedCount: 0, unreleasedCount: 0, remainingCap: 0, capReached: false };
  }
}

const settingsOf = ({ lexiconId, dailyLimit, mode }: Enrolment) => ({
  lexicon_id: lexiconId,
  enabled: true,
  highlight_enabled: true,
  daily_new_word_limit: dailyLimit,
  ...(mode !== "add" && { review_enabled: true, checkin_enabled: true }),
});

const report = (
  reporting: AutomaticErrorContext,
  errorCode: string,
  operation: string,
  error: unknown,
): void =>
  void reportAutomaticError({
    ...reporting,
    category: "learning",
    errorCode,
    operation,
    screen: "LexiconEnroll",
    error,
    finalFailure: true,
  });
