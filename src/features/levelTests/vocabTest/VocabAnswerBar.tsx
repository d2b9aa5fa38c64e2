/*
 * Draws the buttons under the current vocabulary card, with `revealed` alone deciding which ones.
 * Before an answer a tap goes to `answer`; once the meaning has arrived, a tap goes to `next`,
 * which records the word and moves the round on. The bar keeps no state, so it changes only when
 * the round hook passes new props.
 */
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, typography } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { twoLineLabel } from "./twoLineLabel";
import type { useVocabRound } from "./useVocabRound";

type VocabAnswerBarProps = Pick<ReturnType<typeof useVocabRound>, "revealed" | "answer" | "next">;

/**
 * Before the answer both buttons weigh the same: a strong "Know" would invite to guess. It stays empty while the
 * meaning is on its way.
 */
export function VocabAnswerBar({ revealed, answer, next }: VocabAnswerBarProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  if (!revealed) {
    return (
      <View style={styles.bar}>
        <BarButton title={t("assessment_dont_know")} look="plain" onPress={() => void answer(false)} />
        <BarButton title={t("assessment_know")} look="tinted" onPress={() => void answer(true)} />
      </View>
    );
  }
  const { saidKnown, meaning } = revealed;
  // With no button on screen, nothing can call `next` and record the word before its meaning has
  // been seen.
  if (!meaning) return null;
  // Only a real word that was claimed as known leaves something to reconsider. A word said to be
  // unknown goes on with `next(false)`, and a made-up word keeps its first answer, so claiming to
  // know it still records `known: true`.
  if (!saidKnown || meaning.isPseudo) {
    return (
      <View style={styles.bar}>
        <BarButton title={t("assessment_reveal_next")} look="strong" onPress={() => next(saidKnown)} />
      </View>
    );
  }
  return (
    <View style={styles.bar}>
      <BarButton title={t("assessment_reveal_flip_to_unknown")} look="plain" onPress={() => next(false)} />
      <BarButton title={t("assessment_reveal_keep")} look="strong" onPress={() => next(true)} />
    </View>
  );
}

interface BarButtonProps {
  title: string;
  look: "plain" | "tinted" | "strong";
  onPress: () => void;
}

function BarButton({ title, look, onPress }: BarButtonProps) {
  const styles = useThemedStyles(createStyles);
  const [first = title, second] = twoLineLabel(title).split("\n");
  return (
    <AppButton
      title={first}
      subtitle={second}
      accessibilityLabel={title}
      numberOfLines={1}
      adjustsFontSizeToFit
      onPress={onPress}
      style={styles.touch}
      containerStyle={[styles.button, styles[look]]}
      textStyle={[!second && styles.single, look !== "strong" && styles[`${look}Text`]]}
      subtitleStyle={[styles.second, look !== "strong" && styles[`${look}Text`]]}
    />
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    bar: { flexDirection: "row", gap: 12 },
    touch: { flex: 1 },
    button: { minHeight: 60, paddingVertical: 6, borderWidth: 1, borderRadius: radius.lg },
    plain: { borderColor: colors.border, backgroundColor: colors.surface },
    tinted: { borderColor: colors.accentLight, backgroundColor: colors.accentSubtle },
    strong: { borderColor: colors.accent, backgroundColor: colors.accent },
    plainText: { color: colors.textPrimary },
    tintedText: { color: colors.accentDark },
    single: { fontSize: 17 },
    second: { fontSize: typography.fontSize.sm },
  });
