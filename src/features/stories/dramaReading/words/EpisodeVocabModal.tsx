import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import type { ReadingEpisodeStub, ReadingShow } from "@/features/stories/dramaReading/api";
import { LexiconDropdown } from "@/features/stories/dramaReading/LexiconDropdown";
import type { AppLocale } from "@/i18n/locales";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { spacing } from "@/theme/tokens";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { ErrorState } from "@/ui/ErrorState";
import { BottomSheet } from "@/ui/sheets/BottomSheet";
import { SheetHeader } from "./SheetHeader";
import { useEpisodeWords } from "./useEpisodeWords";
import { VocabRow } from "./VocabRow";

interface EpisodeVocabModalProps {
  episode: ReadingEpisodeStub;
  show: ReadingShow;
  locale: AppLocale;
  initialLexicon?: string;
  visible: boolean;
  onClose: () => void;
  onDismiss: () => void;
}

/** The words of an episode, before it is opened. */
export function EpisodeVocabModal({ visible, onClose, onDismiss, ...content }: EpisodeVocabModalProps) {
  const { code, title } = content.episode;
  return (
    <BottomSheet
      visible={visible}
      label={`${code} · ${title}`}
      showHandle={false}
      onClose={onClose}
      onDismiss={onDismiss}
    >
      <Content {...content} onClose={onClose} />
    </BottomSheet>
  );
}

function Content({
  episode,
  show,
  locale,
  initialLexicon,
  onClose,
}: Omit<EpisodeVocabModalProps, "visible" | "onDismiss">) {
  const { t } = useMobileCoreI18n();
  const {
    lexicons,
    lexicon,
    setLexicon,
    words = [],
    isLoading,
    hasFailed,
    retry,
  } = useEpisodeWords(episode.id, locale, initialLexicon);
  const [opened, setOpened] = useState<ReadonlySet<string>>(new Set());

  function toggle(key: string) {
    const next = new Set(opened);
    if (!next.delete(key)) next.add(key);
    setOpened(next);
  }

  return (
    <>
      <SheetHeader onClose={onClose}>
        <Text size="lg" weight="bold" accessibilityRole="header" numberOfLines={1} style={styles.title}>
          {`${episode.code} · ${episode.title}`}
        </Text>
      </SheetHeader>
      <Text size="sm" color="textSecondary" lineFactor={1.4} style={styles.hint}>
        {t("drama_preview_modal_hint")}
      </Text>
      {lexicons.length > 1 ? (
        <View style={styles.lexicon}>
          <LexiconDropdown lexicons={lexicons} lexicon={lexicon} onSelect={setLexicon} showsCounts />
        </View>
      ) : null}
      <ScrollView style={styles.scroll} contentContainerStyle={styles.list}>
        {isLoading ? (
          <Spinner size="large" style={styles.empty} />
        ) : words.length === 0 && hasFailed ? (
          <ErrorState title={t("drama_load_error")} retryLabel={t("drama_retry")} onRetry={retry} />
        ) : words.length === 0 ? (
          <View style={styles.empty}>
            <Text weight="semibold" align="center">
              {t("drama_vocab_empty")}
            </Text>
            <Text size="sm" color="textSecondary" align="center" lineFactor={1.45}>
              {t("drama_vocab_empty_sub")}
            </Text>
          </View>
        ) : (
          <>
            <Text size="xs" color="textSecondary">
              {`${t("drama_vocab_count", { count: words.length })} · ${t("drama_click_hint")}`}
            </Text>
            {words.map((entry) => {
              const key = entry.word.toLowerCase();
              return (
                <VocabRow
                  key={key}
                  entry={entry}
                  place={{ show, episode }}
                  isOpen={opened.has(key)}
                  onToggle={() => toggle(key)}
                />
              );
            })}
          </>
        )}
      </ScrollView>
    </>
  );
}

const styles = StyleSheet.create({
  title: { lineHeight: 44 },
  hint: { paddingHorizontal: spacing.lg },
  lexicon: { paddingTop: spacing.md, paddingHorizontal: spacing.lg },
  // Its height does not change when the words come.
  scroll: { flexGrow: 0, flexShrink: 1, height: 460 },
  list: { flexGrow: 1, gap: 10, padding: spacing.md },
  empty: { flex: 1, justifyContent: "center", gap: 6, padding: spacing.lg },
});
