import Plus from "lucide-react-native/icons/plus";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { isFallbackWord } from "@/features/words/articleWords";
import { WordChip } from "@/features/words/WordChip";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { IconTouchTarget } from "@/ui/controls/IconTouchTarget";
import { Text } from "@/ui/controls/Text";
import { TextField } from "@/ui/controls/TextField";
import type { WordPool } from "./wordChoice";

interface SelectedWordsProps {
  words: string[];
  pool: WordPool;
  onAdd: (word: string) => void;
  onRemove: (word: string) => void;
}

export function SelectedWords({ words, pool, onAdd, onRemove }: SelectedWordsProps) {
  const { t } = useMobileCoreI18n();
  return (
    <View style={styles.section}>
      <Text size="sm" weight="semibold">
        {t("core_selected_words", { count: words.length })}
      </Text>
      {words.length > 0 ? (
        <View style={styles.words}>
          {words.map((word) => (
            <WordChip
              key={word}
              word={word}
              isOwn={!isFallbackWord(word, pool.own, pool.fallback)}
              onRemove={() => onRemove(word)}
            />
          ))}
        </View>
      ) : (
        <Text size="sm" color="textSecondary">
          {t("core_no_words_selected")}
        </Text>
      )}
      <AddWord onAdd={onAdd} />
    </View>
  );
}

function AddWord({ onAdd }: Pick<SelectedWordsProps, "onAdd">) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const [text, setText] = useState("");
  const word = text.trim();

  function add() {
    if (!word) return;
    onAdd(word);
    setText("");
  }

  return (
    <TextField
      value={text}
      onChangeText={setText}
      placeholder={t("core_add_word_placeholder")}
      autoCapitalize="none"
      autoCorrect={false}
      returnKeyType="done"
      submitBehavior="submit"
      onSubmitEditing={add}
      right={
        <IconTouchTarget
          accessibilityLabel={t("express_words_add")}
          disabled={!word}
          onPress={add}
          style={{ marginRight: -spacing.sm, opacity: word ? 1 : 0.4 }}
        >
          <Plus size={20} color={colors.accent} />
        </IconTouchTarget>
      }
    />
  );
}

const styles = StyleSheet.create({
  section: { gap: spacing.sm },
  words: { flexDirection: "row", flexWrap: "wrap", gap: spacing.sm },
});
