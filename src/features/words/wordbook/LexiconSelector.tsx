/*
 * Shows the name of the current lexicon as a button, with a second button for arranging the
 * lexicons, and hosts the three sheets reached from here. What is on show comes from `selection`;
 * picking and enrolling are left to their hooks, while saving the arrangement happens here. After
 * an enrolment or a saved arrangement the parent is asked to fetch its words again.
 */
import ChevronDown from "lucide-react-native/icons/chevron-down";
import Settings2 from "lucide-react-native/icons/settings-2";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { showFailure } from "@/data/showFailure";
import { MY_WORDBOOK_CODE } from "@/features/words/lexiconKind";
import { useUpdateUserLexiconsMutation } from "@/features/words/lexiconQueries";
import type { UserLexiconUpdate } from "@/features/words/lexiconTypes";
import { WordbookManageSheet } from "@/features/words/wordbook/manage/WordbookManageSheet";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { whenIdle } from "@/platform/whenIdle";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Spinner } from "@/ui/controls/Spinner";
import { useIsOpen } from "@/ui/useIsOpen";
import { useLatest } from "@/ui/useLatest";
import { getLexiconDisplayName } from "./activeLexiconChoice";
import { LexiconBottomSheet } from "./LexiconBottomSheet";
import { ReviewLexiconSheet } from "./ReviewLexiconSheet";
import type { ReviewLexiconEntry } from "./reviewLexicon";
import { SideButton } from "./SideButton";
import { useEnrollLexicon } from "./useEnrollLexicon";
import { pickerSections, useLexiconPicker } from "./useLexiconPicker";
import type { LexiconSelection } from "./useLexiconSelection";

/**
 * The parent owns `isEnabling`: the enrolment sheet stays up until `onEnablingEnd` has set it back
 * to false.
 */
interface LexiconSelectorProps {
  selection: LexiconSelection;
  /** The sheet that turns the learning of the shown lexicon on. */
  isEnabling: boolean;
  onEnablingEnd: () => void;
  /** Fetches the shown words and their counts again. */
  refreshWords: () => void;
}

/** Names the lexicon on show; from here one goes to another, arranges them, or begins to learn this one. */
export function LexiconSelector({
  selection,
  isEnabling,
  onEnablingEnd,
  refreshWords,
}: LexiconSelectorProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { t, locale } = useMobileCoreI18n();
  const { active, activeEntry, context, enabled, addable, myWordbook, isLoading, refetchConfigs } = selection;
  // Takes the same `selection` as the sections of the sheet below, so the ids offered there and
  // those it picks from have one source.
  const picker = useLexiconPicker(selection);
  const { mutateAsync: updateLexicons } = useUpdateUserLexiconsMutation();
  const [isManaging, setIsManaging] = useState(false);
  const [isSaving, setIsSaving] = useState(false);
  const isOpen = useIsOpen();
  // Whoever switches the shown lexicon off sees the words of another one afterwards.
  const refreshShown = useLatest(refreshWords);
  const { enroll, loadingId: enrollingId } = useEnrollLexicon({
    resolveFallbackIdentity: () => ({
      code: context.lexiconCode,
      isPlatformLexicon: context.isPlatformLexicon,
    }),
    // Closes the sheet by way of the parent first, then fetches the words, whose learning has just
    // begun.
    onActivated() {
      onEnablingEnd();
      refreshWords();
    },
  });

  // Saves the arrangement, reads the configurations back and then refreshes the words. The order
  // matters: a read before the update has finished could bring the old arrangement. If the update
  // fails, the catch skips both later steps.
  async function handleApply(updates: UserLexiconUpdate[]) {
    setIsSaving(true);
    try {
      await updateLexicons(updates);
      // The sheet begins with these the next time.
      await refetchConfigs({ cancelRefetch: false });
      // Checked after the waiting, since the learner may have left by now. The refresh is put off
      // until the app is idle, and the ref is read at that moment, so it calls the newest
      // `refreshWords` and not the one from when the saving began.
      if (isOpen.current) whenIdle(() => refreshShown.current());
    } catch (failure) {
      // Nobody is left to tell once the page is gone.
      if (isOpen.current) {
        showFailure(t("voice_profile_save_error"), failure, t("core_update_failed_generic"));
      }
    }
    // Reached after success and failure alike, as the catch does not throw again; without it the
    // manage button would stay disabled.
    setIsSaving(false);
  }

  // With no enabled lexicon there is nothing to arrange, and during a save a second one must not
  // be started from here.
  const canManage = enabled.length > 0 && !isSaving;
  // The enrolment sheet takes a list, so the lexicon on show is wrapped as its one entry, or none
  // without an active one. The colour falls back from the learner's own to the default of the
  // lexicon and then to the accent; `||` lets an empty text fall through as well. Count and
  // description may be undefined, as `activeEntry` can be missing.
  const pending: ReviewLexiconEntry[] = active
    ? [
        {
          id: active.lexicon_id,
          name: getLexiconDisplayName(active),
          color: active.color || activeEntry?.default_color || colors.accent,
          enrolled: false,
          isPending: true,
          selected: true,
          dailyNewWordLimit: active.daily_new_word_limit,
          wordCount: activeEntry?.word_count,
          description: activeEntry?.description,
        },
      ]
    : [];

  // The enabled lexicons are copied before sorting, because `sort` works in place and would
  // reorder the array inside `selection`; priority 1 comes before 2. Among the available ones just
  // the learner's own wordbook carries `before`, its earlier configuration. The enrolment sheet
  // opens straight at the details of the active lexicon. Its `onClose` does nothing while
  // `enrollingId` is set, so it cannot be dismissed in the middle of an enrolment.
  return (
    <View style={styles.row}>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={`${t("core_select_wordbook")}: ${context.lexiconName || t("core_my_wordbook")}`}
        onPress={picker.open}
        style={dimsWhenPressed(styles.selector)}
      >
        <View style={[styles.dot, { backgroundColor: context.lexiconColor }]} />
        <ControlText numberOfLines={2} style={styles.name}>
          {context.lexiconName || t("core_my_wordbook")}
        </ControlText>
        {isLoading ? <Spinner /> : <ChevronDown size={20} color={colors.textSecondary} />}
      </AnalyticsPressable>
      <SideButton
        icon={Settings2}
        label={t("core_wb_manage_title")}
        disabled={!canManage}
        onPress={() => setIsManaging(true)}
      />

      <LexiconBottomSheet
        visible={picker.visible}
        title={t("core_select_wordbook")}
        closeLabel={t("settings_close")}
        sections={pickerSections(selection, t, colors)}
        loadingId={picker.loadingId}
        onClose={picker.close}
        onSelect={({ id }) => picker.pick(id)}
      />
      <WordbookManageSheet
        visible={isManaging}
        locale={locale}
        enabled={[...enabled].sort((a, b) => a.priority - b.priority)}
        available={addable.map((entry) => ({
          id: entry.id,
          name: getLexiconDisplayName(entry),
          color: entry.default_color || colors.accent,
          before: entry.code === MY_WORDBOOK_CODE ? myWordbook : undefined,
        }))}
        saving={isSaving}
        onClose={() => setIsManaging(false)}
        onApply={handleApply}
      />
      <ReviewLexiconSheet
        visible={isEnabling}
        entries={pending}
        loadingId={enrollingId}
        initialDetailEntryId={active?.lexicon_id ?? null}
        detailIntent="activate"
        onClose={() => enrollingId === null && onEnablingEnd()}
        onSwitch={onEnablingEnd}
        onAdd={({ id, name, color }, dailyLimit, mode) =>
          enroll({ lexiconId: id, name, color, dailyLimit, mode })
        }
        t={t}
      />
    </View>
  );
}

/**
 * The name takes the width that is left, so a long one wraps to two lines without pushing out the
 * arrow, and the button grows from its minimum height.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    row: { flexDirection: "row", gap: 10 },
    selector: {
      flex: 1,
      minHeight: 52,
      flexDirection: "row",
      alignItems: "center",
      gap: 12,
      paddingHorizontal: spacing.md,
      borderRadius: 18,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: colors.border,
      backgroundColor: colors.surface,
    },
    dot: { width: 12, height: 12, borderRadius: 6 },
    name: {
      flex: 1,
      fontSize: 17,
      fontWeight: typography.fontWeight.bold,
      color: colors.textPrimary,
    },
  });
