/*
 * Lists the English candidates for a query, each leading on to a further search. Presses go
 * straight to the search machine passed in as `search`, and nothing is kept here. A single word is
 * looked up in the dictionary, while an expression goes to the AI as a phrase and also offers its
 * words one by one. The footer sends the original query again, this time as a sentence.
 */
import { Fragment } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, typography } from "@/theme/tokens";
import { hitSlopForSize } from "@/theme/touch";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Tag } from "@/ui/controls/Tag";
import { Text } from "@/ui/controls/Text";
import type { WordCandidate } from "./api";
import { candidateWords } from "./intent";
import { registerLabel } from "./labels";
import { Divider, ResultCard } from "./ResultCard";
import { type SearchVoice, SpeakButton } from "./SpokenSentence";
import type { createSearch } from "./searchMachine";

interface CandidatesCardProps {
  /**
   * Serves twice: in the card's title, and as the text the footer submits when the learner wanted
   * a sentence.
   */
  query: string;
  /**
   * `word` is the React key of its row, so two items must not share the same one.
   */
  items: WordCandidate[];
  /**
   * The type is taken from `createSearch` itself, through a type-only import, so this card follows
   * changes to the machine without loading it.
   */
  search: ReturnType<typeof createSearch>;
  voice: SearchVoice;
}

/** The English words for a Chinese one. */
export function CandidatesCard({ query, items, search, voice }: CandidatesCardProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  // A divider follows the last candidate as well, because the footer comes after it.
  return (
    <ResultCard title={t("search_candidates_title", { query })}>
      {items.map((candidate) => (
        <Fragment key={candidate.word}>
          <Candidate candidate={candidate} search={search} voice={voice} />
          <Divider />
        </Fragment>
      ))}
      <View style={styles.footer}>
        <Text size="sm" color="textSecondary">
          {t("search_candidates_hint")}
        </Text>
        <AnalyticsPressable
          accessibilityRole="button"
          onPress={() => void search.submitAiQuery("native_sentence", query)}
          style={dimsWhenPressed(styles.link)}
        >
          <ControlText style={styles.linkText}>{t("search_switch_to_sentence")}</ControlText>
        </AnalyticsPressable>
      </View>
    </ResultCard>
  );
}

/**
 * One candidate with its facts, its words and its example. Part of speech, register, nuance and
 * example may each be missing, and a translation is shown just where there is an example for it to
 * belong to.
 */
function Candidate({
  candidate,
  search,
  voice,
}: Pick<CandidatesCardProps, "search" | "voice"> & { candidate: WordCandidate }) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const { word, pos, register, nuance, example, exampleTranslation } = candidate;
  // If "give up" is split into "give" and "up", pressing the headword submits the whole as a
  // phrase, and two chips look up "give" or "up". A word with a single part, such as "travel", is
  // looked up directly and has no chips, which would merely repeat it.
  const parts = candidateWords(word);
  const isExpression = parts.length > 1;

  // The optional parts are chosen with `? : null` because an empty string before `&&` would itself
  // become a child of the View, where text does not belong.
  return (
    <View style={styles.candidate}>
      <View style={styles.head}>
        <View style={styles.facts}>
          <AnalyticsPressable
            accessibilityRole="button"
            hitSlop={{ top: 8, bottom: 8 }}
            onPress={() =>
              void (isExpression ? search.submitAiQuery("phrase", word) : search.submitWordLookup(word))
            }
            style={dimsWhenPressed()}
          >
            <ControlText style={styles.word}>{word}</ControlText>
          </AnalyticsPressable>
          {pos ? (
            <Text size="sm" color="textSecondary">
              {pos}
            </Text>
          ) : null}
          {register ? <Tag label={t(registerLabel(register))} /> : null}
        </View>
        <SpeakButton text={word} source="word" voice={voice} size={36} />
      </View>
      {isExpression ? (
        <View style={styles.parts}>
          {parts.map((part, place) => (
            <AnalyticsPressable
              // biome-ignore lint/suspicious/noArrayIndexKey: an expression may have a word twice
              key={place}
              accessibilityRole="button"
              hitSlop={hitSlopForSize(32)}
              onPress={() => void search.submitWordLookup(part)}
              style={dimsWhenPressed(styles.part)}
            >
              <ControlText style={styles.partText}>{part}</ControlText>
            </AnalyticsPressable>
          ))}
        </View>
      ) : null}
      {nuance ? <Text style={styles.nuance}>{nuance}</Text> : null}
      {example ? (
        // A translation that does not fit behind its example goes below it whole.
        <View style={styles.example}>
          <Text color="gray700" style={styles.sentence}>
            {example}
          </Text>
          {exampleTranslation ? (
            <Text size="sm" color="textSecondary" lineFactor={1.6}>
              {exampleTranslation}
            </Text>
          ) : null}
        </View>
      ) : null}
    </View>
  );
}

/**
 * Some sizes here belong to numbers in the markup and change with them: the minimum height 36 of
 * `facts` matches the speak button's size, and the 32 of `part` is what `hitSlopForSize` is given
 * to enlarge the touch area. In `example`, wrapping is what moves a long translation to its own
 * line. The footer's margin of -8 takes back some of the room that the link's 44 points of touch
 * height add at the bottom of the card.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    candidate: { gap: 6 },
    head: { flexDirection: "row", alignItems: "flex-start", gap: 12 },
    facts: {
      flex: 1,
      minHeight: 36,
      flexDirection: "row",
      flexWrap: "wrap",
      alignItems: "center",
      columnGap: 9,
    },
    word: {
      fontSize: typography.fontSize.lg,
      fontWeight: typography.fontWeight.bold,
      color: colors.accentDark,
    },
    parts: { flexDirection: "row", flexWrap: "wrap", gap: 8, paddingBottom: 2 },
    part: {
      minHeight: 32,
      justifyContent: "center",
      paddingHorizontal: 12,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.full,
    },
    partText: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.semibold,
      color: colors.textPrimary,
    },
    nuance: { fontSize: 15, lineHeight: 23 },
    example: { flexDirection: "row", flexWrap: "wrap", alignItems: "baseline", columnGap: 10 },
    sentence: { fontSize: 15, lineHeight: 23 },
    footer: { gap: 2, marginBottom: -8 },
    link: { minHeight: 44, alignSelf: "flex-start", justifyContent: "center" },
    linkText: {
      fontSize: typography.fontSize.md,
      fontWeight: typography.fontWeight.bold,
      color: colors.accentDark,
    },
  });
