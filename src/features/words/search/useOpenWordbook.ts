/*
 * Chooses an enabled wordbook for a word, makes it the active lexicon and then goes to the
 * Wordbook screen. The hook gathers the configs, the catalog and the accent colour; the function
 * it returns does the choosing when called.
 */
import { useNavigation } from "@react-navigation/native";
import { useActiveLexiconStore } from "@/features/words/activeLexicon";
import { MY_WORDBOOK_CODE } from "@/features/words/lexiconKind";
import { useLexiconCatalog, useUserLexicons } from "@/features/words/lexiconQueries";
import { buildActiveLexiconFromConfig } from "@/features/words/wordbook/activeLexiconChoice";
import { useTheme } from "@/theme/ThemeProvider";

/** Opens the wordbook that has a word: the learner's own, else the first of the others. */
export function useOpenWordbook() {
  const { navigate } = useNavigation();
  const { colors } = useTheme();
  const { data: configs = [] } = useUserLexicons();
  const { data: catalog = [] } = useLexiconCatalog();
  const setActiveLexicon = useActiveLexiconStore((store) => store.setActiveLexicon);

  return (isOwn: boolean, holders: number[]) => {
    // Filtering keeps the order of the configs, and that order decides, not the order of holders:
    // with configs 7, 3 and holders [3, 7], wordbook 7 is opened.
    const enabled = configs.filter((config) => config.enabled);
    // The learner's own can be switched off, too.
    const holder =
      (isOwn && enabled.find(({ code }) => code === MY_WORDBOOK_CODE)) ||
      enabled.find(({ lexicon_id }) => holders.includes(lexicon_id));
    // Without an enabled holder the active lexicon stays as it is, and the screen opens all the
    // same.
    if (holder) {
      const entry = catalog.find(({ id }) => id === holder.lexicon_id);
      setActiveLexicon(buildActiveLexiconFromConfig(holder, entry, colors.accent));
    }
    navigate("Wordbook");
  };
}
