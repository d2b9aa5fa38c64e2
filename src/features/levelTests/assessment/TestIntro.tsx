/*
 * Lays out the page that comes before a test: a card with title, description, an optional line and
 * the caller's ways to start, and under it the earlier results of the same kind. `TestIntro` holds
 * no state; it passes `kind` and `onView` on to the history. `StartButton` and `TestError` are
 * pieces for callers, who own the request and hand in its error and progress.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { AppCard } from "@/ui/controls/AppCard";
import { Text } from "@/ui/controls/Text";
import { Screen } from "@/ui/Screen";
import { AssessmentHistorySection } from "./AssessmentHistorySection";
import { PeepingOrvo } from "./PeepingOrvo";
import type { AssessmentId, AssessmentKind } from "./types";

interface TestIntroProps {
  kind: AssessmentKind;
  title: string;
  description: string;
  /** What else is good to know, in a line. */
  meta?: string;
  /** Opens a report of the history. */
  onView: (sessionId: AssessmentId) => void;
  /** The ways to start. */
  children: ReactNode;
}

/** The door to a test, with the results of earlier ones. */
export function TestIntro({ kind, title, description, meta, onView, children }: TestIntroProps) {
  return (
    <Screen scroll column contentStyle={styles.page}>
      <View>
        <PeepingOrvo size={112} style={styles.orvo} />
        <AppCard style={styles.card}>
          <Text size="lg" weight="bold" accessibilityRole="header">
            {title}
          </Text>
          <Text color="textSecondary" lineFactor={1.5}>
            {description}
          </Text>
          {meta ? (
            <Text size="sm" weight="medium" color="accentDark">
              {meta}
            </Text>
          ) : null}
          {children}
        </AppCard>
      </View>
      <AssessmentHistorySection kind={kind} onView={onView} />
    </Screen>
  );
}

/**
 * `error` is always a string; an empty one means that nothing is shown.
 */
interface StartButtonProps {
  error: string;
  isStarting: boolean;
  onPress: () => void;
}

/**
 * A fragment without a `View` of its own, so message and button take the spacing of their
 * container, and a missing message leaves no gap.
 */
export function StartButton({ error, isStarting, onPress }: StartButtonProps) {
  const { t } = useMobileCoreI18n();
  return (
    <>
      <TestError text={error} />
      <AppButton title={t("assessment_vocab_intro_start")} loading={isStarting} onPress={onPress} />
    </>
  );
}

/** What went wrong. */
export const TestError = ({ text }: { text: string }) =>
  text ? (
    <Text accessibilityRole="alert" size="sm" color="dangerText" lineFactor={1.45}>
      {text}
    </Text>
  ) : null;

/**
 * The `View` around Orvo and the card has no gap: his box ends at 95.2 (112 × 0.85), exactly where
 * the card begins.
 */
const styles = StyleSheet.create({
  page: { gap: spacing.md, paddingVertical: spacing.md },
  orvo: { alignSelf: "flex-end", marginRight: spacing.lg },
  card: { gap: 12, padding: 20 },
});
