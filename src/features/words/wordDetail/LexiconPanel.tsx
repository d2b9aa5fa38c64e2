import Quote from "lucide-react-native/icons/quote";
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { DetailSection } from "./DetailSection";
import { ExampleList } from "./ExampleList";
import type { LexiconExamplePanel } from "./useExampleSources";
import type { Reader } from "./useReader";

interface LexiconPanelProps {
  panel: LexiconExamplePanel;
  word: string;
  showsTranslations: boolean;
  reader: Reader;
}

/** The sentences that a wordbook has for the word. */
export function LexiconPanel({ panel, ...list }: LexiconPanelProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const { lexicon, presentation, examples } = panel;
  const title =
    presentation?.examples_section_title ||
    `${lexicon.display_name || lexicon.name} · ${t("word_detail_system_examples")}`;
  const stats = presentation?.stats ?? [];
  return (
    <DetailSection
      icon={Quote}
      title={title}
      beside={stats.map(({ key, label, text }) => (
        <View key={key} style={styles.stat}>
          <Text size="xs" weight="semibold" color="warningText">{`${label}: ${text}`}</Text>
        </View>
      ))}
    >
      <ExampleList {...list} examples={examples} idPrefix={`sys-${lexicon.lexicon_id}-`} />
    </DetailSection>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    stat: {
      paddingHorizontal: 8,
      paddingVertical: 3,
      borderRadius: radius.full,
      backgroundColor: colors.warningSubtle,
    },
  });
