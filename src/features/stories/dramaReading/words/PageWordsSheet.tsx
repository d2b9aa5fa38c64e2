import { useState } from "react";
import { StyleSheet } from "react-native";
import type { ReadingVocabEntry } from "@/features/stories/dramaReading/api";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { ErrorState } from "@/ui/ErrorState";
import { BottomSheet } from "@/ui/sheets/BottomSheet";
import { SheetScroll } from "@/ui/sheets/SheetScroll";
import { SheetHeader } from "./SheetHeader";
import { VocabRow } from "./VocabRow";
import type { EpisodeOfShow } from "./vocabulary";

interface PageWordsSheetProps {
  visible: boolean;
  words: ReadingVocabEntry[];
  /** The episode has words, if not on this page. */
  hasVocabulary: boolean;
  /** The words did not come. */
  onRetry?: () => void;
  /** Whether the rows are opened; each can still be opened and closed by itself. */
  showsDefinitions: boolean;
  place: EpisodeOfShow;
  onClose: () => void;
}

/** The words of the page that is being read. */
export function PageWordsSheet({
  visible,
  words,
  hasVocabulary,
  onRetry,
  showsDefinitions,
  place,
  onClose,
}: PageWordsSheetProps) {
  const { t } = useMobileCoreI18n();
  return (
    <BottomSheet visible={visible} label={t("drama_vocab_title")} onClose={onClose}>
      <SheetHeader onClose={onClose}>
        <Text size="lg" weight="bold" accessibilityRole="header" style={styles.title}>
          {t("drama_vocab_title")}
        </Text>
      </SheetHeader>
      <SheetScroll contentContainerStyle={styles.list}>
        {onRetry && !hasVocabulary ? (
          <ErrorState title={t("drama_load_error")} retryLabel={t("drama_retry")} onRetry={onRetry} />
        ) : words.length === 0 ? (
          <Text color="textSecondary" align="center" style={styles.empty}>
            {t(hasVocabulary ? "drama_vocab_empty_page" : "drama_vocab_empty")}
          </Text>
        ) : (
          words.map((entry) => (
            <VocabPanelRow
              key={entry.word.toLowerCase()}
              entry={entry}
              place={place}
              showsDefinitions={showsDefinitions}
            />
          ))
        )}
      </SheetScroll>
    </BottomSheet>
  );
}

interface VocabPanelRowProps {
  entry: ReadingVocabEntry;
  place: EpisodeOfShow;
  showsDefinitions: boolean;
}

function VocabPanelRow({ entry, place, showsDefinitions }: VocabPanelRowProps) {
  const [isOpen, setIsOpen] = useState(showsDefinitions);
  const [followed, setFollowed] = useState(showsDefinitions);
  if (followed !== showsDefinitions) {
    setFollowed(showsDefinitions);
    setIsOpen(showsDefinitions);
  }
  return <VocabRow entry={entry} place={place} isOpen={isOpen} onToggle={() => setIsOpen(!isOpen)} />;
}

const styles = StyleSheet.create({
  title: { lineHeight: 44 },
  list: { gap: 10, paddingTop: spacing.sm, paddingHorizontal: spacing.md },
  empty: { paddingVertical: spacing.xl },
});
