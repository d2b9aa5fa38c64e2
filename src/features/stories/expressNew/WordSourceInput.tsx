/*
 * Lets the learner gather words, typed one by one or drawn at random from their own, and orders a
 * text around them. The chosen list lives in WordSourceInput; AddWord holds just the word being
 * typed and hands it up, and RandomButton reflects how far the candidates have loaded. Both ways
 * of adding clear the error, and the submit reads the list together with the chosen tone. Typing
 * works without the candidates, so a slow query holds up nothing but the random button.
 */
import { useQuery } from "@tanstack/react-query";
import Plus from "lucide-react-native/icons/plus";
import RefreshCw from "lucide-react-native/icons/refresh-cw";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { AT_EACH_VISIT } from "@/data/atEachVisit";
import { getHomeGenerationCandidates } from "@/features/words/api";
import { dedupeWords, pickRandomWords } from "@/features/words/articleWords";
import { WordChip } from "@/features/words/WordChip";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { keepFocus } from "@/ui/controls/keepFocus";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { TextField } from "@/ui/controls/TextField";
import { GenerationOptions, RegisterSelector } from "./GenerationOptions";
import { ErrorBanner, GenerateButton, type SourceInputProps } from "./InputParts";
import { useExpressOptions } from "./useExpressOptions";
import { WritingOrvo } from "./WritingOrvo";

/**
 * The button's message key, express_words_random_5, names the same number, so the two must be
 * changed together.
 */
const RANDOM_WORDS = 5;

/** Words of the learner that a text may be written around; undefined until they have come. */
function useCandidates(): string[] | undefined {
  // The query has one fixed key without parameters, so any other use of that key shares this
  // cached list and must store the same shape, an array of strings.
  const { data } = useQuery({
    queryKey: ["expressCandidates"],
    // Reduces the entries to their words before removing duplicates, and the cache holds the
    // finished list. A word that occurs twice would otherwise have more chances of being drawn.
    queryFn: async () => dedupeWords((await getHomeGenerationCandidates(100)).map(({ word }) => word)),
    ...AT_EACH_VISIT,
  });
  return data;
}

export function WordSourceInput({ onSubmit, submitting }: SourceInputProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const choices = useExpressOptions();
  const { register } = choices.options;
  const candidates = useCandidates();
  // No word may occur twice, since the words serve as React keys for the chips and removal goes by
  // the text.
  const [words, setWords] = useState<string[]>([]);
  const [error, setError] = useState("");

  // Compares without regard to case but keeps the spelling entered first: with "Apple" in the
  // list, "apple" changes nothing. An existing error is left standing in that case, because the
  // list has not changed.
  function addWord(word: string) {
    if (words.some((one) => one.toLowerCase() === word.toLowerCase())) return;
    setWords([...words, word]);
    setError("");
  }

  // The chip is given no disabled state, so the lock during submitting has to be here. The exact
  // comparison is enough, as the chip passes back the very string it was drawn from.
  function removeWord(word: string) {
    if (!submitting) setWords(words.filter((one) => one !== word));
  }

  // Replaces the whole list, typed words included, so pressing again gives a fresh draw instead of
  // a growing list. With no candidates, or before they have come, the list stays as it is.
  function pickRandom() {
    if (!candidates?.length) return;
    setWords(pickRandomWords(candidates, RANDOM_WORDS));
    setError("");
  }

  // Submitting is checked before the empty list, so a press during a running order has no effect
  // at all, not even an error.
  function handleSubmit() {
    if (submitting) return;
    if (words.length === 0) return setError(t("express_words_required"));
    onSubmit(choices.order("word", { words, register }));
  }

  return (
    <View {...keepFocus} style={styles.input}>
      <View style={styles.heading}>
        <Text weight="semibold" style={styles.label}>
          {t("express_words_label")} <Text size="sm" color="gray500">{`(${words.length})`}</Text>
        </Text>
        <RandomButton candidates={candidates} disabled={submitting} onPress={pickRandom} />
      </View>
      <AddWord disabled={submitting} onAdd={addWord} />
      <View style={styles.box}>
        {words.length > 0 ? (
          <View style={styles.words}>
            {words.map((word) => (
              <WordChip key={word} word={word} onRemove={() => removeWord(word)} />
            ))}
          </View>
        ) : (
          <Text size="sm" color="gray500" align="center" style={styles.hint}>
            {t("express_words_hint")}
          </Text>
        )}
        <WritingOrvo size={124} isAway={submitting} />
      </View>
      <RegisterSelector
        value={register}
        onChange={(tone) => choices.change({ register: tone })}
        disabled={submitting}
      />
      <GenerationOptions choices={choices} disabled={submitting} />
      <ErrorBanner text={error} />
      <GenerateButton submitting={submitting} disabled={words.length === 0} onPress={handleSubmit} />
    </View>
  );
}

interface RandomButtonProps {
  candidates: string[] | undefined;
  disabled: boolean;
  onPress: () => void;
}

function RandomButton({ candidates, disabled, onPress }: RandomButtonProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // Three cases: undefined candidates show a spinner and report busy, an empty list swaps the
  // label for the hint about adding words, and a filled list enables the button unless the form is
  // submitting. The first two leave it disabled.
  const isEnabled = !disabled && candidates !== undefined && candidates.length > 0;
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityState={{ disabled: !isEnabled, busy: !candidates }}
      disabled={!isEnabled}
      onPress={onPress}
      style={dimsWhenPressed([styles.random, !isEnabled && styles.inert])}
    >
      {candidates ? <RefreshCw size={16} color={colors.accentDark} /> : <Spinner />}
      <Text size="sm" weight="semibold" color="accentDark" style={styles.randomLabel}>
        {t(candidates?.length === 0 ? "express_words_hint" : "express_words_random_5")}
      </Text>
    </AnalyticsPressable>
  );
}

/**
 * Keeps the unfinished word in its own state, so typing does not render the whole form again.
 */
function AddWord({ disabled, onAdd }: { disabled: boolean; onAdd: (word: string) => void }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const [text, setText] = useState("");
  const word = text.trim();
  const isEnabled = word !== "" && !disabled;

  // Also runs from the keyboard's done key, which the disabled button does not guard, hence the
  // check for an empty word. The field is cleared even when the parent turns the word down as a
  // duplicate, since onAdd reports nothing back. With submitBehavior set to submit the field keeps
  // its focus, so several words can be entered in a row.
  function add() {
    if (!word) return;
    onAdd(word);
    setText("");
  }

  return (
    <View style={styles.adding}>
      <TextField
        value={text}
        onChangeText={setText}
        placeholder={t("express_words_placeholder")}
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="done"
        submitBehavior="submit"
        editable={!disabled}
        onSubmitEditing={add}
        containerStyle={styles.field}
      />
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={t("express_words_add")}
        accessibilityState={{ disabled: !isEnabled }}
        disabled={!isEnabled}
        onPress={add}
        style={dimsWhenPressed([styles.add, !isEnabled && styles.inert])}
      >
        <Plus size={22} color={colors.onAccent} />
      </AnalyticsPressable>
    </View>
  );
}

/**
 * The random button and its label may both shrink, so a long translation wraps inside the button
 * instead of pushing the heading beyond the edge.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    input: { flexGrow: 1, gap: 12 },
    heading: { flexDirection: "row", alignItems: "center", gap: spacing.md },
    label: { flex: 1 },
    random: {
      minHeight: 36,
      flexShrink: 1,
      flexDirection: "row",
      alignItems: "center",
      gap: spacing.sm,
      paddingVertical: 6,
      paddingHorizontal: 14,
      borderRadius: 14,
      backgroundColor: colors.accentSubtle,
    },
    randomLabel: { flexShrink: 1 },
    inert: { opacity: 0.5 },
    adding: { flexDirection: "row", gap: spacing.sm },
    field: { flex: 1 },
    add: {
      width: 48,
      minHeight: 48,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: radius.md,
      backgroundColor: colors.accent,
    },
    box: {
      flexGrow: 1,
      minHeight: 88,
      padding: 14,
      borderRadius: radius.lg,
      borderCurve: "continuous",
      backgroundColor: colors.surface,
    },
    words: { flexDirection: "row", flexWrap: "wrap", gap: spacing.sm },
    hint: { marginVertical: 18, fontStyle: "italic" },
  });
