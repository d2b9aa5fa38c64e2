import BookOpen from "lucide-react-native/icons/book-open";
import { StyleSheet, View } from "react-native";
import type { ArticleLearningWords } from "@/features/words/types";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { LearningWordCard } from "./LearningWordCard";
import { isLearning } from "./wordbooks";
import { visitedWord, type WordVisit } from "./wordVisit";

interface LearningWordsSectionProps {
  learningWords: ArticleLearningWords | undefined;
  visit: WordVisit;
  freshWord: string | null;
  onMarkMastered: (word: string) => void;
}

/** The words of the text that the reader is learning. */
export function LearningWordsSection(props: LearningWordsSectionProps) {
  const { learningWords, visit, freshWord, onMarkMastered } = props;
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const words = learningWords?.words.filter(isLearning) ?? [];
  if (words.length === 0) return null;
  return (
    <View style={styles.section}>
      <View style={styles.title}>
        <BookOpen size={18} color={colors.accent} />
        <Text size="lg" weight="bold" accessibilityRole="header">
          {`${t("core_learning_words")} (${words.length})`}
        </Text>
      </View>
      {words.map(({ word, definition }) => (
        <LearningWordCard
          key={word}
          word={word}
          definition={definition}
          isFresh={word.toLowerCase() === freshWord}
          markState={visitedWord(visit, word.toLowerCase()).markState}
          onMarkMastered={onMarkMastered}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: spacing.sm, marginTop: spacing.lg },
  title: { flexDirection: "row", alignItems: "center", gap: spacing.sm, marginBottom: spacing.xs },
});
