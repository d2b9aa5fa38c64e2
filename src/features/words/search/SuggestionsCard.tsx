import { Fragment } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { WORD_STATUS_LABELS } from "@/features/words/types";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Tag } from "@/ui/controls/Tag";
import { Text } from "@/ui/controls/Text";
import type { WordSuggestion } from "./api";
import { Divider, ResultCard } from "./ResultCard";

interface SuggestionsCardProps {
  suggestions: WordSuggestion[];
  onChoose: (word: string) => void;
}

/** The words that somebody may be about to type, or has mistyped. */
export function SuggestionsCard({ suggestions, onChoose }: SuggestionsCardProps) {
  const { t } = useMobileCoreI18n();
  return (
    <ResultCard>
      {suggestions.map(({ word, wordId, matchType, userStatus, cefrBand, definition }, index) => (
        <Fragment key={wordId || word}>
          {index > 0 ? <Divider /> : null}
          <AnalyticsPressable
            accessibilityRole="button"
            onPress={() => onChoose(word)}
            style={dimsWhenPressed(styles.suggestion)}
          >
            <View style={styles.line}>
              <View style={styles.name}>
                <Text weight="bold" style={styles.word}>
                  {word}
                </Text>
                {matchType === "fuzzy" ? (
                  <Text size="xs" weight="bold" color="warningText">
                    {t("search_suggest_fuzzy_tag")}
                  </Text>
                ) : null}
              </View>
              {userStatus ? (
                <Tag
                  label={t(WORD_STATUS_LABELS[userStatus])}
                  tone={userStatus === "learning" ? "accent" : "neutral"}
                />
              ) : null}
              {cefrBand ? <Tag label={cefrBand.toUpperCase()} /> : null}
            </View>
            {definition ? (
              <Text size="sm" color="textSecondary" numberOfLines={1}>
                {definition}
              </Text>
            ) : null}
          </AnalyticsPressable>
        </Fragment>
      ))}
    </ResultCard>
  );
}

const styles = StyleSheet.create({
  suggestion: { minHeight: 44, justifyContent: "center", gap: 3 },
  line: { flexDirection: "row", alignItems: "center", gap: 6 },
  name: { flex: 1, flexDirection: "row", flexWrap: "wrap", alignItems: "baseline", columnGap: 8 },
  word: { fontSize: 17 },
});
