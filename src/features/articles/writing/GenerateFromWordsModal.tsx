import Sparkles from "lucide-react-native/icons/sparkles";
import { ScrollView, StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { CloseButton } from "@/ui/controls/CloseButton";
import { keepFocus } from "@/ui/controls/keepFocus";
import { PrimaryBar } from "@/ui/controls/PrimaryBar";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { BottomSheet } from "@/ui/sheets/BottomSheet";
import { AdvancedOptions } from "./AdvancedOptions";
import { type GenerateOptions, optionsOf } from "./generateOptions";
import { RandomWords } from "./RandomWords";
import { SelectedWords } from "./SelectedWords";
import { useWordsForm } from "./useWordsForm";

interface GenerateFromWordsModalProps {
  visible: boolean;
  onClose: () => void;
  /** Called with one word at least. The host closes the sheet. */
  onGenerate: (words: string[], options: GenerateOptions) => void;
}

/** Puts together the words that an article is written around. Each opening starts afresh. */
export function GenerateFromWordsModal({ visible, onClose, onGenerate }: GenerateFromWordsModalProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  return (
    <BottomSheet
      visible={visible}
      onClose={onClose}
      label={t("core_generate_from_words")}
      backgroundColor={colors.surface}
      avoidKeyboard
      animateClose={false}
      maxHeightRatio={0.9}
    >
      <View style={styles.header}>
        <Sparkles size={20} color={colors.accent} />
        <Text size="lg" weight="bold" accessibilityRole="header" style={styles.title}>
          {t("core_generate_from_words")}
        </Text>
        <CloseButton onPress={onClose} />
      </View>
      <WordsForm onGenerate={onGenerate} />
    </BottomSheet>
  );
}

function WordsForm({ onGenerate }: Pick<GenerateFromWordsModalProps, "onGenerate">) {
  const { t } = useMobileCoreI18n();
  const { pool, selected, choices, draw, add, remove, choose } = useWordsForm();

  if (!pool) {
    return (
      <View style={styles.loading}>
        <Spinner />
        <Text size="sm" color="textSecondary">
          {t("core_loading_words")}
        </Text>
      </View>
    );
  }
  return (
    <View {...keepFocus} style={styles.form}>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        style={styles.body}
        contentContainerStyle={styles.sections}
      >
        <RandomWords pool={pool} onDraw={draw} />
        <SelectedWords words={selected} pool={pool} onAdd={add} onRemove={remove} />
        <AdvancedOptions choices={choices} onChange={choose} />
      </ScrollView>
      <View style={styles.footer}>
        <PrimaryBar
          title={t("core_generate_article_with_n_words", { count: selected.length })}
          icon={Sparkles}
          disabled={selected.length === 0}
          onPress={() => onGenerate(selected, optionsOf(choices))}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  header: {
    flexDirection: "row",
    alignItems: "center",
    gap: spacing.sm,
    paddingTop: spacing.sm,
    paddingLeft: spacing.lg,
    paddingRight: spacing.sm,
  },
  title: { flex: 1 },
  loading: { alignItems: "center", gap: spacing.md, paddingVertical: spacing.xxl },
  form: { flexShrink: 1 },
  body: { flexShrink: 1, flexGrow: 0 },
  sections: { gap: spacing.lg, paddingHorizontal: spacing.lg, paddingVertical: spacing.md },
  footer: { paddingTop: spacing.sm, paddingHorizontal: spacing.lg },
});
