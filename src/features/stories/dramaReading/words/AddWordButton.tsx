import { useQueryClient } from "@tanstack/react-query";
import Check from "lucide-react-native/icons/check";
import Plus from "lucide-react-native/icons/plus";
import { useState } from "react";
import { StyleSheet } from "react-native";
import { showFailure } from "@/data/showFailure";
import type { ReadingVocabEntry } from "@/features/stories/dramaReading/api";
import { addWordsWithEncounter } from "@/features/words/api";
import { refreshWords } from "@/features/words/wordCache";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { withFailureReport } from "@/services/diagnostics/withFailureReport";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { AppButton } from "@/ui/controls/AppButton";
import { useIsOpen } from "@/ui/useIsOpen";
import { useOneAtATime } from "@/ui/useOneAtATime";
import { addEncounter, type EpisodeOfShow } from "./vocabulary";

interface AddWordButtonProps {
  entry: ReadingVocabEntry;
  place: EpisodeOfShow;
}

/** Puts a word into the learner's wordbook, with the line in which it was met. */
export function AddWordButton({ entry, place }: AddWordButtonProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const queryClient = useQueryClient();
  const [isAdded, setIsAdded] = useState(false);
  const [isAdding, run] = useOneAtATime();
  const isOpen = useIsOpen();

  async function add() {
    const report = {
      category: "api",
      errorCode: "DRAMA_WORD_ADD_FAILED",
      operation: "drama_word_add",
      screen: "DramaReading",
      context: { episodeId: place.episode.id },
    };
    try {
      await withFailureReport(report, () =>
        addWordsWithEncounter([entry.word.toLowerCase()], "learning", [addEncounter(place, entry)]),
      );
      setIsAdded(true);
      refreshWords(queryClient);
    } catch (failure) {
      if (isOpen.current) showFailure(t("drama_word_add_failed"), failure);
    }
  }

  const Icon = isAdded ? Check : Plus;
  return (
    <AppButton
      title={t(isAdding ? "drama_word_adding" : isAdded ? "drama_word_added" : "drama_word_add")}
      accessibilityLabel={isAdding ? t("drama_word_add") : undefined}
      leftIcon={<Icon size={18} strokeWidth={2.5} color={colors.accentDark} />}
      disabled={isAdding || isAdded}
      onPress={() => run(add)}
      containerStyle={styles.body}
      textStyle={styles.text}
    />
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    body: { borderWidth: 1, borderColor: colors.accent, backgroundColor: colors.accentSubtle },
    text: { color: colors.accentDark },
  });
