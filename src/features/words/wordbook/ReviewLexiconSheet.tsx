/*
 * Hosts a bottom sheet that works in two ways: as a list from which a lexicon can be opened, or as
 * one lexicon alone when an initial id is given. The opened lexicon sits in state and decides what
 * is drawn: its figures for today if it is enrolled, otherwise a form that confirms with a daily
 * limit. Switching and enrolling are handed to the owner, together with a mode that tells how the
 * lexicon was reached.
 */
import { useLayoutEffect, useRef, useState } from "react";
import { StyleSheet } from "react-native";
import { NewLexicon } from "@/features/words/wordbook/manage/NewLexicon";
import type { Translator } from "@/i18n/messages";
import { LAYOUT_MAX_WIDTHS, useDeviceClass } from "@/theme/deviceClass";
import { useTheme } from "@/theme/ThemeProvider";
import { BottomSheet } from "@/ui/sheets/BottomSheet";
import { Covered } from "@/ui/sheets/Covered";
import { LexiconToday } from "./LexiconToday";
import { ReviewLexiconList } from "./ReviewLexiconList";
import { NEW_WORDS, type ReviewLexiconEntry } from "./reviewLexicon";
import type { EnrollMode } from "./useEnrollLexicon";

interface ReviewLexiconSheetProps {
  visible: boolean;
  entries: ReviewLexiconEntry[];
  /** The lexicon whose enrolment is under way. */
  loadingId: number | null;
  /** Shows this lexicon alone instead of the list. */
  initialDetailEntryId: number | null;
  /** What the button of that lexicon does. */
  detailIntent?: Extract<EnrollMode, "start" | "activate">;
  onClose: () => void;
  onSwitch: (entry: ReviewLexiconEntry) => void;
  /**
   * The mode is "add" from a row's button in the list, "enable" from a lexicon opened out of the
   * list, and the detail intent when the lexicon is shown alone.
   */
  onAdd: (entry: ReviewLexiconEntry, dailyLimit: number, mode: EnrollMode) => void;
  t: Translator;
}

/** Picks what to review, and turns the learning of a lexicon on. */
export function ReviewLexiconSheet({
  visible,
  entries,
  loadingId,
  initialDetailEntryId,
  detailIntent = "start",
  onClose,
  onSwitch,
  onAdd,
  t,
}: ReviewLexiconSheetProps) {
  const { colors } = useTheme();
  const { isPhone } = useDeviceClass();
  /** As it was when it was opened. */
  const [detail, setDetail] = useState<ReviewLexiconEntry | null>(null);
  // The id already opened from the prop. Without it, each new entries array would run the effect
  // again and replace the lexicon on show with a newer copy.
  const openedBySheet = useRef<number | null>(null);
  const showsOne = initialDetailEntryId !== null;

  // A layout effect, so that the lexicon is in place before the sheet is painted. Hiding the sheet
  // clears both the state and the ref, which lets the same id open afresh next time.
  useLayoutEffect(() => {
    if (!visible) {
      openedBySheet.current = null;
      setDetail(null);
      return;
    }
    if (initialDetailEntryId === null || openedBySheet.current === initialDetailEntryId) return;
    const entry = entries.find(({ id }) => id === initialDetailEntryId);
    // The entries may arrive later than the id. The ref is still untouched here, so the effect
    // tries again when they change.
    if (!entry) return;
    openedBySheet.current = entry.id;
    setDetail(entry);
  }, [visible, initialDetailEntryId, entries]);

  // A lexicon that is shown alone stays until its owner hides the sheet: the owner may have to wait.
  const closeDetail = () => (showsOne ? onClose() : setDetail(null));

  // Out of the list, the lexicon closes first and the list returns, where the row can show the
  // loading id. Shown alone, it stays open and its own form gets the loading flag.
  function handleEnroll(entry: ReviewLexiconEntry, dailyLimit: number) {
    if (!showsOne) setDetail(null);
    onAdd(entry, dailyLimit, showsOne ? detailIntent : "enable");
  }

  function handleSwitch(entry: ReviewLexiconEntry) {
    closeDetail();
    onSwitch(entry);
  }

  // While a lexicon opened from the list is on show, a request to close the sheet leads back to
  // the list, and only the next one reaches the owner.
  return (
    <BottomSheet
      visible={visible}
      onClose={detail ? closeDetail : onClose}
      label={detail?.name ?? t("core_select_wordbook")}
      animateClose={false}
      maxHeightRatio={isPhone ? 0.82 : 0.7}
      maxWidth={detail ? LAYOUT_MAX_WIDTHS.sheetNarrow : LAYOUT_MAX_WIDTHS.generic}
      backgroundColor={detail ? colors.surface : colors.background}
    >
      {showsOne ? null : (
        <Covered when={detail !== null} style={detail ? styles.behind : styles.list}>
          <ReviewLexiconList
            entries={entries}
            loadingId={loadingId}
            onOpen={setDetail}
            onAdd={(entry) => onAdd(entry, NEW_WORDS.usual, "add")}
            onClose={onClose}
            t={t}
          />
        </Covered>
      )}
      {detail?.enrolled ? (
        <LexiconToday entry={detail} onSwitch={() => handleSwitch(detail)} onClose={closeDetail} t={t} />
      ) : null}
      {detail && !detail.enrolled ? (
        <NewLexicon
          key={detail.id}
          entry={detail}
          confirmLabel={t(
            showsOne && detailIntent === "start"
              ? "daily_learning_sheet_confirm_setup"
              : "daily_learning_sheet_confirm_enable",
          )}
          isLoading={loadingId === detail.id}
          onConfirm={(dailyLimit) => handleEnroll(detail, dailyLimit)}
          onClose={closeDetail}
          t={t}
        />
      ) : null}
    </BottomSheet>
  );
}

/**
 * The covered list is positioned absolutely, so it no longer counts towards the height of the
 * content.
 */
const styles = StyleSheet.create({
  list: { flexShrink: 1 },
  // Gone from sight, and still scrolled to where it was.
  behind: { ...StyleSheet.absoluteFill, opacity: 0, pointerEvents: "none" },
});
