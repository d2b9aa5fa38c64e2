import { useNavigation } from "@react-navigation/native";
import ExternalLink from "lucide-react-native/icons/external-link";
import Link from "lucide-react-native/icons/link";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { WordEncounter } from "@/features/words/types";
import { formatDay } from "@/i18n/dates";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { showAlert } from "@/platform/alerts";
import { openUrl } from "@/platform/outside/links";
import { parseCorpusHref, parseReaderHref } from "@/services/articleRef";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { encounterHost } from "./encounters";
import { Note } from "./Note";
import { SentenceWithWord } from "./SentenceWithWord";
import { SpeakButton } from "./SpeakButton";
import type { Reader } from "./useReader";

interface EncounterCardProps {
  encounter: WordEncounter;
  word: string;
  id: string;
  reader: Reader;
}

/** A sentence in which the learner met the word, and the way back to its source. */
export function EncounterCard({ encounter, word, id, reader }: EncounterCardProps) {
  const { t, locale } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { handleOpenEncounterSource, openExternalUrl } = useSources();
  const { context, context_meaning, source_kind, source_href, origin_url, domain, created_at } = encounter;
  const title =
    encounter.title ||
    (source_kind === "assessment" && t("word_source_assessment")) ||
    (source_kind === "dictionary" && t("word_source_dictionary")) ||
    "";
  const date = formatDay(created_at, locale);

  const source = (
    <>
      <View style={styles.source}>
        <Text weight="bold" numberOfLines={1} style={styles.title}>
          {title}
        </Text>
        <View style={styles.facts}>
          {source_kind === "external" && domain ? (
            <Text size="xs" color="textSecondary" style={styles.domain}>
              {domain}
            </Text>
          ) : null}
          <Text size="xs" color="textSecondary">
            {date}
          </Text>
        </View>
      </View>
      {source_href ? <ExternalLink size={17} color={colors.textSecondary} /> : null}
    </>
  );

  return (
    <View style={styles.card}>
      {source_href ? (
        <AnalyticsPressable
          accessibilityRole="link"
          accessibilityLabel={title || domain || source_href}
          onPress={() => void handleOpenEncounterSource(encounter)}
          style={dimsWhenPressed(styles.head)}
        >
          {source}
        </AnalyticsPressable>
      ) : (
        <View style={styles.head}>{source}</View>
      )}
      {source_kind === "read_later" && origin_url ? (
        <AnalyticsPressable
          accessibilityRole="link"
          hitSlop={8}
          onPress={() => void openExternalUrl(origin_url)}
          style={dimsWhenPressed(styles.origin)}
        >
          <Link size={13} color={colors.textSecondary} />
          <Text size="xs" color="textSecondary" numberOfLines={1} style={styles.host}>
            {encounterHost(origin_url) || origin_url}
          </Text>
        </AnalyticsPressable>
      ) : null}
      <View style={styles.line}>
        <SentenceWithWord sentence={`“${context}”`} word={word} style={styles.context} />
        <SpeakButton id={id} text={context} reader={reader} />
      </View>
      {context_meaning ? <Note label={t("context_modal_context_meaning")}>{context_meaning}</Note> : null}
    </View>
  );
}

function useSources() {
  const { navigate, isFocused } = useNavigation();
  const { t } = useMobileCoreI18n();

  async function openExternalUrl(url: string) {
    try {
      // What a page has left behind may be more than a web address.
      if (!/^https?:\/\//i.test(url.trim())) throw new Error("This is no web address.");
      await openUrl(url.trim());
    } catch {
      if (isFocused()) showAlert(t("core_error"), t("core_operation_failed"));
    }
  }

  async function handleOpenEncounterSource({ source_href, title }: WordEncounter) {
    const articleId = parseReaderHref(source_href);
    const show = parseCorpusHref(source_href);
    if (articleId) navigate("Reading", { articleId, title });
    else if (show) {
      const { surface, slug, episodeId } = show;
      navigate(surface === "speaking" ? "Speaking" : "DramaReading", { slug, episodeId });
    } else await openExternalUrl(source_href);
  }

  return { handleOpenEncounterSource, openExternalUrl };
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: { gap: 10, padding: 14, borderRadius: radius.lg, backgroundColor: colors.surfaceSunken },
    head: { minHeight: 40, flexDirection: "row", alignItems: "center", gap: spacing.sm },
    source: { flex: 1, gap: 2 },
    title: { fontSize: 15 },
    facts: { flexDirection: "row", alignItems: "center", gap: 6 },
    domain: {
      paddingHorizontal: 6,
      paddingVertical: 1,
      overflow: "hidden",
      borderRadius: radius.xs,
      backgroundColor: colors.controlFillPressed,
    },
    origin: { flexDirection: "row", alignItems: "center", gap: 5 },
    host: { flexShrink: 1 },
    line: { flexDirection: "row", alignItems: "flex-start", gap: 12 },
    context: { flex: 1, fontSize: 16, lineHeight: 25, fontStyle: "italic", color: colors.textPrimary },
  });
