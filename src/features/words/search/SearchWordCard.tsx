import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { fittingSize } from "@/features/words/fittingSize";
import { PhoneticDisplay } from "@/features/words/PhoneticDisplay";
import { WORD_STATUS_LABELS } from "@/features/words/types";
import { WordDefinition } from "@/features/words/WordDefinition";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useWindowSize } from "@/platform/windowSize";
import type { ThemeColors } from "@/theme/colors";
import { LAYOUT_MAX_WIDTHS } from "@/theme/deviceClass";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Skeleton } from "@/ui/controls/Skeleton";
import { Tag } from "@/ui/controls/Tag";
import { Text } from "@/ui/controls/Text";
import { AddToWordbook } from "./AddToWordbook";
import type { WordLookupResult } from "./api";
import { ResultCard } from "./ResultCard";
import { type SearchVoice, SpeakButton } from "./SpokenSentence";
import { useOpenWordbook } from "./useOpenWordbook";
import { useWordSources } from "./useWordSources";
import { WordContexts } from "./WordContexts";

interface SearchWordCardProps {
  result: WordLookupResult;
  voice: SearchVoice;
}

/** From so many letters on a word is written smaller. */
const LONG = 12;
/** What the card needs for its edges and the speaker. */
const BESIDE_WORD = 130;

/** What the app knows of a word that was looked up. */
export function SearchWordCard({ result, voice }: SearchWordCardProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const sources = useWordSources(result);
  const openWordbook = useOpenWordbook();
  const { width, fontScale } = useWindowSize();
  const { word, phonetics, cefrBand, definition, userWord } = result;
  const room = (Math.min(width, LAYOUT_MAX_WIDTHS.generic) - BESIDE_WORD) / fontScale;
  const fontSize = fittingSize(word, word.length >= LONG ? 28 : 36, room);

  return (
    <ResultCard>
      <View style={styles.top}>
        <Text
          weight="extrabold"
          accessibilityRole="header"
          style={[styles.word, { fontSize, lineHeight: fontSize + 10 }]}
        >
          {word}
        </Text>
        <SpeakButton text={word} source="word" voice={voice} size={48} filled />
      </View>
      <View style={styles.sound}>
        <PhoneticDisplay phonetics={phonetics} showToggle />
        {cefrBand ? <Tag label={`CEFR ${cefrBand.toUpperCase()}`} /> : null}
      </View>
      {userWord ? (
        <AnalyticsPressable
          accessibilityRole="link"
          onPress={() => openWordbook(sources?.isOwn ?? true, sources?.holders ?? [])}
          style={dimsWhenPressed(styles.record)}
        >
          <View style={styles.status}>
            <Text size="sm" weight="bold" color="onAccent">
              {t(WORD_STATUS_LABELS[userWord.status])}
            </Text>
          </View>
          <View style={styles.counts}>
            <Text size="sm">
              {t("search_record_counts", { q: userWord.queryCount, a: userWord.appearanceCount })}
            </Text>
            <Text size="sm" weight="bold" color="accentDark">
              {t("search_view_in_wordbook")}
            </Text>
          </View>
        </AnalyticsPressable>
      ) : null}
      {definition ? <WordDefinition definition={definition} emphasis compact /> : null}
      {sources ? (
        <WordContexts {...sources} word={word} definition={definition} voice={voice} />
      ) : (
        <View style={styles.waiting}>
          <Skeleton height={18} />
          <Skeleton height={18} width="60%" />
          <Skeleton height={14} width="80%" />
        </View>
      )}
      {userWord ? null : <AddToWordbook word={word} />}
    </ResultCard>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    top: { flexDirection: "row", alignItems: "flex-start", gap: 12 },
    word: { flex: 1, minWidth: 0 },
    sound: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", gap: 10, marginTop: -6 },
    record: {
      minHeight: 60,
      flexDirection: "row",
      alignItems: "center",
      gap: 12,
      paddingHorizontal: 14,
      paddingVertical: 10,
      borderRadius: radius.lg,
      backgroundColor: colors.accentSubtle,
    },
    status: {
      paddingHorizontal: 10,
      paddingVertical: 5,
      borderRadius: radius.full,
      backgroundColor: colors.accentSurface,
    },
    counts: { flex: 1, gap: 2 },
    waiting: { minHeight: 150, gap: 12, paddingTop: 14 },
  });
