import Plus from "lucide-react-native/icons/plus";
import X from "lucide-react-native/icons/x";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { isFallbackWord } from "@/features/words/articleWords";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { hitSlopForSize } from "@/theme/touch";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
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
  const styles = useThemedStyles(createStyles);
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

function WordChip({ word, isOwn, onRemove }: { word: string; isOwn: boolean; onRemove: () => void }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <View style={[styles.word, !isOwn && styles.offered]}>
      <Text size="sm" weight="medium" color="accentDark">
        {word}
      </Text>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={`${t("express_words_remove")}: ${word}`}
        hitSlop={hitSlopForSize(20, 36)}
        onPress={onRemove}
        style={dimsWhenPressed(styles.remove)}
      >
        <X size={14} color={colors.accentDark} />
      </AnalyticsPressable>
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

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    section: { gap: spacing.sm },
    words: { flexDirection: "row", flexWrap: "wrap", gap: spacing.sm },
    word: {
      flexDirection: "row",
      alignItems: "center",
      gap: spacing.xs,
      minHeight: 36,
      paddingLeft: 14,
      paddingRight: spacing.sm,
      borderWidth: 1,
      borderColor: colors.accentSubtle,
      borderRadius: radius.full,
      backgroundColor: colors.accentSubtle,
    },
    offered: { borderStyle: "dashed", borderColor: colors.accent, backgroundColor: "transparent" },
    remove: { width: 20, height: 20, alignItems: "center", justifyContent: "center" },
  });
