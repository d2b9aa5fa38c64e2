import { useNavigation } from "@react-navigation/native";
import ArrowRight from "lucide-react-native/icons/arrow-right";
import BookOpen from "lucide-react-native/icons/book-open";
import { Fragment } from "react";
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { Tag } from "@/ui/controls/Tag";
import { Text } from "@/ui/controls/Text";
import type { SentenceExpression } from "./api";
import { styleLabel } from "./labels";
import { Divider, ResultCard } from "./ResultCard";
import { type SearchVoice, SpokenSentence } from "./SpokenSentence";

interface TranslationCardProps {
  query: string;
  text: string;
  passage: boolean;
  voice: SearchVoice;
}

/** What somebody has typed in English, in their own language. A long text can be read as an article. */
export function TranslationCard({ query, text, passage, voice }: TranslationCardProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const { navigate } = useNavigation();
  return (
    <ResultCard title={t("search_translation_title")}>
      <SpokenSentence sentence={query} voice={voice} />
      <Divider />
      <Text style={styles.translation}>{text}</Text>
      {passage ? (
        <AppButton
          title={t("search_passage_read_cta")}
          leftIcon={<BookOpen size={20} color={colors.textInverse} />}
          rightIcon={<ArrowRight size={18} color={colors.textInverse} />}
          onPress={() => navigate("Editing", { content: query })}
          containerStyle={styles.button}
        />
      ) : null}
    </ResultCard>
  );
}

interface ExpressionsCardProps {
  query: string;
  items: SentenceExpression[];
  voice: SearchVoice;
}

/** The ways to say a Chinese sentence in English. */
export function ExpressionsCard({ query, items, voice }: ExpressionsCardProps) {
  const { t } = useMobileCoreI18n();
  return (
    <ResultCard title={t("search_expressions_title", { query })}>
      {items.map(({ text, style, note }, index) => (
        <Fragment key={text}>
          {index > 0 ? <Divider /> : null}
          <View style={styles.expression}>
            <Tag label={t(styleLabel(style))} />
            <SpokenSentence sentence={text} translation={note} voice={voice} />
          </View>
        </Fragment>
      ))}
    </ResultCard>
  );
}

const styles = StyleSheet.create({
  translation: { fontSize: 17, lineHeight: 28 },
  button: { borderRadius: radius.full },
  expression: { alignItems: "flex-start", gap: 8 },
});
