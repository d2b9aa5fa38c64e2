import { ScrollView, StyleSheet } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useTextToSpeech } from "@/audio/tts/useTextToSpeech";
import type { MessageKey } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { PageContainer } from "@/ui/PageContainer";
import { Screen } from "@/ui/Screen";
import { HistoryCard } from "./HistoryCard";
import type { SearchIntent } from "./intent";
import { SearchField } from "./SearchField";
import { SearchResult } from "./SearchResult";
import { SuggestionsCard } from "./SuggestionsCard";
import { useSearch } from "./useSearch";
import { useSearchHistory } from "./useSearchHistory";

/** What the search key is going to do. A word needs no hint: its suggestions come by themselves. */
const HINTS: Partial<Record<SearchIntent, MessageKey>> = {
  native_word: "search_press_enter_candidates",
  native_sentence: "search_press_enter_expressions",
  phrase: "search_press_enter_translate",
  sentence: "search_press_enter_translate",
  passage: "search_press_enter_translate",
};

/** A dictionary that takes a word, a sentence or Chinese alike. */
export function SearchScreen() {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const { bottom } = useSafeAreaInsets();
  const voice = useTextToSpeech("sentence");
  const { text, intent, result, suggestions, lastLookup, search } = useSearch();
  const isBlank = text.trim() === "";
  const history = useSearchHistory(isBlank);
  const hint = result.kind === "idle" && intent ? HINTS[intent] : undefined;
  const isSuggesting =
    intent === "word" && suggestions.length > 0 && (!lastLookup || result.kind === "notFound");

  return (
    <Screen background="surface" bleed={["bottom"]}>
      <SearchField text={text} onEdit={search.edit} onSubmit={() => void search.submit()} />
      <ScrollView
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode="on-drag"
        style={{ backgroundColor: colors.background }}
      >
        <PageContainer inset style={[styles.results, { paddingBottom: spacing.lg + bottom }]}>
          {hint ? (
            <Text size="sm" color="textSecondary" align="center">
              {t(hint)}
            </Text>
          ) : null}
          <SearchResult result={result} search={search} voice={voice} />
          {isSuggesting ? (
            <SuggestionsCard
              suggestions={suggestions}
              onChoose={(word) => void search.submitWordLookup(word)}
            />
          ) : null}
          {isBlank ? (
            <HistoryCard
              history={history}
              onOpen={(entry) => void search.reopen(entry.intent as SearchIntent, entry.query)}
            />
          ) : null}
        </PageContainer>
      </ScrollView>
    </Screen>
  );
}

const styles = StyleSheet.create({ results: { gap: 12, paddingTop: spacing.md } });
