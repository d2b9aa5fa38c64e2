import BookOpen from "lucide-react-native/icons/book-open";
import Check from "lucide-react-native/icons/check";
import CircleAlert from "lucide-react-native/icons/circle-alert";
import MessageSquare from "lucide-react-native/icons/message-square";
import type { ComponentType, ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { SessionFeedback } from "@/features/tutors/voiceRecords";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { LiveView } from "@/platform/liveRegion";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { OrvoPicture } from "@/ui/drawings/OrvoPicture";
import { useFeedbackWords, type VocabularyItem } from "./useFeedbackWords";

interface FeedbackCardsProps {
  feedback: SessionFeedback | undefined;
  /** He sails by where mistakes turn into something better. */
  hasMascot?: boolean;
}

/** What the learner can take home from a conversation, below the comment on all of it. */
export function FeedbackCards({ feedback, hasMascot = false }: FeedbackCardsProps) {
  const { t } = useMobileCoreI18n();
  const words = useFeedbackWords(feedback?.vocabulary_items);
  const { weak_items = [], vocabulary_items = [], expression_items = [] } = feedback ?? {};

  return (
    <>
      {weak_items.length > 0 ? (
        <Section title={t("core_voice_fb_weak_points")} icon={CircleAlert}>
          {weak_items.map(({ title, detail, suggestion }) => (
            <AppCard key={`${title} ${detail}`} style={styles.card}>
              {title ? <Text weight="semibold">{title}</Text> : null}
              {detail ? (
                <Text size="sm" color="textSecondary" lineFactor={1.5}>
                  {detail}
                </Text>
              ) : null}
              <Hint text={suggestion} />
            </AppCard>
          ))}
        </Section>
      ) : null}
      {vocabulary_items.length > 0 ? (
        <Section title={t("core_voice_fb_vocabulary")} icon={BookOpen}>
          {vocabulary_items.map((item) => (
            <WordCard
              key={`${item.word} ${item.user_said}`}
              item={item}
              isHeld={words.isHeld(item.word)}
              isAdding={words.isAdding(item.word)}
              onAdd={words.add}
            />
          ))}
        </Section>
      ) : null}
      {expression_items.length > 0 ? (
        <Section title={t("core_voice_fb_expression")} icon={MessageSquare} hasMascot={hasMascot}>
          {expression_items.map(({ title, example_user, example_correct, suggestion }) => (
            <AppCard key={`${title} ${example_user}`} style={styles.card}>
              <Text weight="semibold">{title || t("core_voice_fb_expression_issue")}</Text>
              {example_user ? (
                <Text size="sm" color="textSecondary" lineFactor={1.5}>
                  {`${t("voice_feedback_you_said")} ${example_user}`}
                </Text>
              ) : null}
              {example_correct ? (
                <Text size="sm" color="successText" lineFactor={1.5}>
                  {`${t("voice_feedback_better")} ${example_correct}`}
                </Text>
              ) : null}
              <Hint text={suggestion} />
            </AppCard>
          ))}
        </Section>
      ) : null}
    </>
  );
}

interface SectionProps {
  title: string;
  icon: ComponentType<{ size: number; color: string }>;
  hasMascot?: boolean;
  children: ReactNode;
}

function Section({ title, icon: Icon, hasMascot = false, children }: SectionProps) {
  const { colors } = useTheme();
  return (
    <View style={styles.section}>
      <View style={[styles.heading, hasMascot && styles.besideMascot]}>
        <Icon size={20} color={colors.accentDark} />
        <Text weight="semibold" accessibilityRole="header">
          {title}
        </Text>
      </View>
      {children}
      {hasMascot ? (
        <View style={styles.mascot}>
          <OrvoPicture name="boat" size={96} />
        </View>
      ) : null}
    </View>
  );
}

const Hint = ({ text }: { text?: string }) =>
  text ? (
    <Text size="xs" color="textSecondary" lineFactor={1.5}>
      {text}
    </Text>
  ) : null;

interface WordCardProps {
  item: VocabularyItem;
  isHeld: boolean;
  isAdding: boolean;
  onAdd: (item: VocabularyItem) => void;
}

function WordCard({ item, isHeld, isAdding, onAdd }: WordCardProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const themed = useThemedStyles(createStyles);
  const { word, user_said, correct, context } = item;
  return (
    <AppCard style={styles.card}>
      <View style={styles.wordLine}>
        <Text weight="semibold" style={styles.word}>
          {word}
        </Text>
        {isHeld ? (
          <LiveView style={styles.added}>
            <Check size={16} strokeWidth={2.5} color={colors.accentDark} />
            <Text size="sm" weight="semibold" color="accentDark">
              {t("core_voice_fb_added")}
            </Text>
          </LiveView>
        ) : (
          <AnalyticsPressable
            accessibilityRole="button"
            accessibilityLabel={`${t("core_voice_fb_add_to_wordbook")}: ${word}`}
            accessibilityState={{ busy: isAdding }}
            disabled={isAdding}
            hitSlop={{ top: 8, bottom: 8, left: 8, right: 8 }}
            onPress={() => onAdd(item)}
            style={dimsWhenPressed([themed.add, isAdding && styles.busy])}
          >
            <Text size="sm" weight="semibold" color="accentDark">
              {isAdding ? "···" : t("core_voice_fb_add_to_wordbook")}
            </Text>
          </AnalyticsPressable>
        )}
      </View>
      {user_said ? (
        <View style={themed.said}>
          <Text size="sm" color="textSecondary" style={styles.italic}>{`"${user_said}"`}</Text>
        </View>
      ) : null}
      {correct ? (
        <Text size="sm" color="successText" lineFactor={1.5}>
          {correct}
        </Text>
      ) : null}
      <Hint text={context} />
    </AppCard>
  );
}

const styles = StyleSheet.create({
  section: { gap: 12 },
  heading: { flexDirection: "row", alignItems: "center", gap: spacing.sm, marginTop: spacing.sm },
  // He stands on the first card.
  besideMascot: { minHeight: 76, alignItems: "flex-end", paddingRight: 112 },
  mascot: { position: "absolute", top: 0, right: spacing.sm, pointerEvents: "none" },
  card: { gap: 6 },
  wordLine: { minHeight: 28, flexDirection: "row", alignItems: "center", gap: spacing.sm },
  word: { flex: 1, fontSize: 17 },
  added: { flexDirection: "row", alignItems: "center", gap: 4 },
  busy: { opacity: 0.5 },
  italic: { fontStyle: "italic" },
});

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    add: {
      minHeight: 28,
      justifyContent: "center",
      paddingHorizontal: 12,
      borderRadius: radius.full,
      backgroundColor: colors.accentSubtle,
    },
    said: { paddingLeft: 10, borderLeftWidth: 2, borderLeftColor: colors.accentLight },
  });
