/*
 * Holds the state of the sheet for switching lexicons and builds its two sections. A lexicon that
 * is already on is activated straight away; another is first switched on at the server, then
 * looked up in the refetched settings and activated from there. Both parts take the result of
 * useLexiconSelection, and the lexicon ids in the rows are what pick expects.
 */
import { useState } from "react";
import { MY_WORDBOOK_CODE } from "@/features/words/lexiconKind";
import { useUpdateUserLexiconsMutation } from "@/features/words/lexiconQueries";
import type { UserLexiconConfig } from "@/features/words/lexiconTypes";
import type { Translator } from "@/i18n/messages";
import type { ThemeColors } from "@/theme/colors";
import { useIsOpen } from "@/ui/useIsOpen";
import { getLexiconDisplayName } from "./activeLexiconChoice";
import type { LexiconSheetSection } from "./LexiconBottomSheet";
import type { LexiconSelection } from "./useLexiconSelection";

/** Switches to another lexicon. One that the learner does not have yet is added on the way. */
export function useLexiconPicker({ enabled, activate, refetchConfigs }: LexiconSelection) {
  const { mutateAsync: updateLexicons } = useUpdateUserLexiconsMutation();
  const [visible, setVisible] = useState(false);
  const [loadingId, setLoadingId] = useState<number | null>(null);
  const isOpen = useIsOpen();

  // Closes the sheet in either case; without a config the shown lexicon stays as it is.
  function switchTo(config: UserLexiconConfig | undefined) {
    setVisible(false);
    if (config) activate(config);
  }

  async function pick(id: number) {
    const isPicked = (config: UserLexiconConfig) => config.lexicon_id === id;
    const own = enabled.find(isPicked);
    if (own) return switchTo(own);
    setLoadingId(id);
    try {
      await updateLexicons([{ lexicon_id: id, enabled: true, highlight_enabled: true }]);
      // A refetch that fails gives back a result rather than throwing, so data may be the older
      // list or missing. If the lexicon is not on in it, the sheet just closes. With cancelRefetch
      // off, a fetch under way is joined, not started over.
      const { data = [] } = await refetchConfigs({ cancelRefetch: false });
      // The next account has lexicons of its own. Where the answer did not come, the lexicon may still be off.
      if (isOpen.current) switchTo(data.find((config) => config.enabled && isPicked(config)));
    } catch (failure) {
      // A failed update leaves the sheet open and the shown lexicon unchanged.
      console.warn("[Wordbook] Failed to enable lexicon", failure);
    }
    setLoadingId(null);
  }

  return { visible, loadingId, open: () => setVisible(true), close: () => setVisible(false), pick };
}

/** The learner's lexicons with how they stand today, and those that can be added. */
export function pickerSections(
  { enabled, addable, active, reviewOptions }: LexiconSelection,
  t: Translator,
  colors: ThemeColors,
): LexiconSheetSection[] {
  const today = (config: UserLexiconConfig) => {
    const option = reviewOptions.find(({ lexicon_id }) => lexicon_id === config.lexicon_id);
    if (option) {
      return `${t("core_due")}: ${option.today_due_count} · ${t("core_target")}: ${option.today_required_count}`;
    }
    // Only the learner's own wordbook goes without a note when it has no review option.
    return config.code === MY_WORDBOOK_CODE ? undefined : t("core_wordbook_not_in_review");
  };
  // Takes the place of an empty list. It stands for no lexicon, hence the -1 and the disabled
  // mark.
  const none = {
    id: -1,
    name: t("core_no_more_wordbooks"),
    color: colors.textSecondary,
    disabled: true,
  };
  // The selected row is found by identity, which works because active is taken out of enabled
  // itself.
  return [
    {
      items: enabled.map((config) => ({
        id: config.lexicon_id,
        name: getLexiconDisplayName(config),
        color: config.color || colors.accent,
        selected: config === active,
        subtitle: today(config),
      })),
    },
    {
      title: t("core_add_more_wordbooks"),
      items:
        addable.length === 0
          ? [none]
          : addable.map((entry) => ({
              id: entry.id,
              name: getLexiconDisplayName(entry),
              color: entry.default_color || colors.accent,
              subtitle: entry.description,
              actionLabel: t("wordbook_add"),
            })),
    },
  ];
}
