import BookCheck from "lucide-react-native/icons/book-check";
import RotateCw from "lucide-react-native/icons/rotate-cw";
import Sparkles from "lucide-react-native/icons/sparkles";
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import type { Translator } from "@/i18n/messages";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { OrvoMascot } from "@/ui/drawings/OrvoMascot";
import { GoalFigure } from "./GoalFigure";
import type { ReviewHomeOption } from "./homeOptions";
import { goalSentence, percentDone, wordsToday } from "./startLadder";

interface LexiconCardProps {
  option: ReviewHomeOption | undefined;
  color?: string;
  hasWords: boolean;
  isLoading: boolean;
  head: ReactNode;
  button: ReactNode;
  t: Translator;
}

/** The chosen wordbook today, with the one thing to do. */
export function LexiconCard({ head, button, ...body }: LexiconCardProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <View style={styles.card}>
      {head}
      <CardBody {...body} />
      {button}
    </View>
  );
}

function CardBody({ option, color, hasWords, isLoading, t }: Omit<LexiconCardProps, "head" | "button">) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const day = wordsToday(option);
  if (day.isPending) {
    const tile = { backgroundColor: color ?? colors.surface };
    return (
      <Notice
        picture={
          <View style={[styles.tile, tile]}>
            <BookCheck size={30} color={color ? "#FFFFFF" : colors.textSecondary} />
          </View>
        }
        title={t("review_banner_disabled_title")}
        text={t("review_banner_disabled_sub")}
      />
    );
  }
  if (day.isFinished) return <Notice title={t("review_lexicon_completed")} large />;
  if (day.isEmpty) {
    return (
      <Notice
        picture={<OrvoMascot size={56} mood="warm" color={colors.accent} />}
        // The words that are there rest until another day.
        title={t(hasWords ? "core_no_review_today" : "review_banner_empty_title")}
        text={hasWords ? undefined : t("review_banner_empty_sub")}
      />
    );
  }

  const review = { done: option?.completed_count ?? 0, total: option?.today_required_count ?? 0 };
  const fresh = { done: option?.new_words_completed ?? 0, total: option?.new_words_goal ?? 0 };
  const legend = [
    { key: "review", icon: RotateCw, label: t("review_progress_today_review_label"), ...review },
    { key: "new", icon: Sparkles, label: t("review_progress_today_new_label"), ...fresh },
  ].filter(({ total }) => day.required > 0 && total > 0);
  const sentence = goalSentence(day);
  return (
    <>
      <GoalFigure review={review} fresh={fresh} percent={percentDone(day)} isLoading={isLoading} />
      <View style={styles.below}>
        {legend.map(({ key, icon: Icon, label, done, total }) => {
          const [ink, tint] =
            key === "review" ? [colors.accent, colors.accentSubtle] : [colors.warning, colors.warningSubtle];
          return (
            <View key={key} accessible accessibilityLabel={`${label}: ${done}/${total}`} style={styles.item}>
              <View style={[styles.dot, { backgroundColor: tint }]}>
                <Icon size={16} color={ink} />
              </View>
              <View style={styles.shrinking}>
                <Text size="xs" color="textSecondary" numberOfLines={1}>
                  {label}
                </Text>
                <Text weight="bold" style={styles.done}>
                  {done}
                  <Text size="sm" weight="semibold" color="textSecondary">
                    /{total}
                  </Text>
                </Text>
              </View>
            </View>
          );
        })}
        {legend.length === 0 && day.required > 0 ? (
          <Text size="sm" color="textSecondary" align="center">
            {t(sentence.text, { count: sentence.count ?? 0 })}
          </Text>
        ) : null}
        {isLoading ? (
          <Text size="sm" color="textSecondary">
            {t("core_loading")}
          </Text>
        ) : null}
      </View>
    </>
  );
}

interface NoticeProps {
  picture?: ReactNode;
  title: string;
  text?: string;
  large?: boolean;
}

function Notice({ picture, title, text, large = false }: NoticeProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <View style={styles.notice}>
      {picture}
      <Text size={large ? "xl" : "lg"} weight="bold" align="center" accessibilityRole="header">
        {title}
      </Text>
      {text ? (
        <Text size="sm" color="textSecondary" align="center" lineFactor={1.5} style={styles.text}>
          {text}
        </Text>
      ) : null}
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      gap: 10,
      paddingTop: 12,
      paddingHorizontal: spacing.md,
      paddingBottom: spacing.md,
      borderRadius: radius.xl,
      backgroundColor: colors.surface,
    },
    tile: { width: 64, height: 64, alignItems: "center", justifyContent: "center", borderRadius: 18 },
    // As high as the figures, so that nothing below moves when another wordbook is chosen.
    notice: { minHeight: 205, alignItems: "center", justifyContent: "center", gap: 12 },
    text: { maxWidth: 300 },
    below: {
      minHeight: 42,
      flexDirection: "row",
      alignItems: "center",
      justifyContent: "center",
      gap: 44,
      marginTop: 2,
      marginBottom: 4,
    },
    item: { flexDirection: "row", alignItems: "center", gap: 10, flexShrink: 1 },
    shrinking: { flexShrink: 1 },
    dot: { width: 32, height: 32, alignItems: "center", justifyContent: "center", borderRadius: 16 },
    done: { fontSize: 19, lineHeight: 24 },
  });
