/*
 * Shows one plan in full, from its title and progress to its lessons and the conversations related
 * to it. The exported view owns the query: it picks between the body, a spinner and an error
 * banner, and mounts the body only once a plan is there, so the body never has to handle a missing
 * one. The body turns the plan's status into facts, cards and a review, and remembers which lesson
 * row is open. A tap on a related conversation goes out through the caller's callback.
 */
import Sparkles from "lucide-react-native/icons/sparkles";
import { type ReactNode, useState } from "react";
import { StyleSheet, View } from "react-native";
import type { PlanHistoryDetail } from "@/features/tutors/planHistory";
import { usePlanHistoryDetail } from "@/features/tutors/queries";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { animateLayout } from "@/ui/animateLayout";
import { AppCard } from "@/ui/controls/AppCard";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { OrvoPicture } from "@/ui/drawings/OrvoPicture";
import { ErrorState } from "@/ui/ErrorState";
import { useNow } from "@/ui/useNow";
import { useRefetchOnFocus } from "@/ui/useRefetchOnFocus";
import { ConversationCard } from "./ConversationCard";
import { LessonRow } from "./LessonRow";
import { PlanProgressBar } from "./PlanProgressBar";
import { Badge, PlanStatusBadge } from "./PlanStatusBadge";
import { defaultExpandedLessonId, hasStopped } from "./planRules";
import { formatPlanSpan, formatSessionDate } from "./sessionDates";

/**
 * Taken from the detail type by index, so it follows that type when its fields change.
 */
type RelatedSummary = PlanHistoryDetail["relatedSummaries"][number];

interface PlanDetailViewProps {
  planId: number;
  onOpenSummary: (summary: RelatedSummary) => void;
}

/** What became of a plan. */
export function PlanDetailView({ planId, onOpenSummary }: PlanDetailViewProps) {
  const { t } = useMobileCoreI18n();
  const { data, isPending, isStale, refetch } = usePlanHistoryDetail(planId);
  // An id of zero or below names no plan. It turns off the refetch on focus, skips the spinner
  // even if the query stays pending, and leaves the banner without a retry handler.
  const exists = planId > 0;
  useRefetchOnFocus(refetch, exists, isStale);
  // Checked before the other cases, so as long as the query holds a plan, neither the spinner nor
  // the banner can take its place.
  if (data?.plan) return <PlanBody plan={data.plan} onOpenSummary={onOpenSummary} />;
  if (exists && isPending) return <Spinner size="large" style={styles.waiting} />;
  // What is left is a query that ended without a plan, whether it failed or answered with none,
  // and an id that names no plan.
  return (
    <ErrorState
      mode="banner"
      title={t("voice_overview_sessions_error")}
      retryLabel={t("core_retry")}
      onRetry={exists ? () => void refetch() : undefined}
    />
  );
}

/**
 * The callback's type is picked from the outer props, so the two cannot drift apart.
 */
interface PlanBodyProps extends Pick<PlanDetailViewProps, "onOpenSummary"> {
  plan: PlanHistoryDetail;
}

function PlanBody({ plan, onOpenSummary }: PlanBodyProps) {
  const { t, locale } = useMobileCoreI18n();
  const now = useNow();
  // The initializer runs on the first render alone, so lessons brought by a refetch don't move the
  // open row. With undefined, no row is open.
  const [expandedId, setExpandedId] = useState(() => defaultExpandedLessonId(plan.lessons));
  const { lessons, relatedSummaries, frequencyDays, summaryStatus, summaryText } = plan;
  // Entries that don't apply are false and are filtered out before the join, so no stray dots
  // appear. A stopped plan with a frequency of 3 and current lesson 4 gives its span, "every 3
  // days" and "stopped at lesson 4"; an active plan begins with its start date instead of a span.
  // A frequency of 0 reads as daily, just like 1.
  const facts = [
    plan.status === "active"
      ? t("voice_plans_started_at", { date: formatSessionDate(plan.startAt, now, locale, t) })
      : formatPlanSpan(plan, now, locale, t),
    frequencyDays <= 1 ? t("voice_plans_freq_daily") : t("voice_plans_freq_every_n", { n: frequencyDays }),
    hasStopped(plan) && t("voice_plans_stopped_at_lesson", { n: plan.currentLesson }),
    plan.abandonReason === "legacy_unknown" && t("voice_plans_ended_estimate"),
  ];
  // Reaches only the two bars; the numbers above them look the same either way.
  const muted = plan.status === "abandoned";

  function toggle(id: number) {
    // Comes before the state change, since a layout animation in React Native has to be set up
    // ahead of the update that it animates.
    animateLayout();
    // A single id is held, so opening one row closes the other. With 5 open, a tap on 8 gives 8,
    // and a second tap on 8 gives undefined.
    setExpandedId(id === expandedId ? undefined : id);
  }

  // The review appears when the summary is ready or generating, and under any other status as long
  // as there is text, so words already written are not lost. The related section drops out as a
  // whole, heading and footnote included, when its list is empty. A conversation with a round
  // count of 0 gets an empty turns string rather than a count of zero.
  return (
    <>
      <View style={styles.head}>
        <View style={styles.titleLine}>
          <Text size="xxl" weight="bold" accessibilityRole="header" style={styles.filling}>
            {plan.title}
          </Text>
          <PlanStatusBadge item={plan} t={t} />
        </View>
        {plan.goal ? <Text lineFactor={1.5}>{plan.goal}</Text> : null}
        <Text size="sm" color="gray500" lineFactor={1.5}>
          {facts.filter(Boolean).join("  ·  ")}
        </Text>
      </View>
      <View style={styles.cards}>
        <ProgressCard
          title={t("voice_plans_lesson_progress")}
          done={plan.doneLessons}
          total={plan.totalLessons}
          muted={muted}
        />
        <ProgressCard
          title={t("voice_plans_point_progress")}
          done={plan.donePoints}
          total={plan.totalPoints}
          muted={muted}
        />
      </View>
      {["ready", "generating"].includes(summaryStatus) || summaryText ? (
        <Review text={summaryText} isFinished={plan.status === "completed"} />
      ) : null}
      <Section title={t("voice_plans_lessons_title")}>
        <AppCard style={styles.lessons}>
          {lessons.map((lesson, index) => (
            <LessonRow
              key={lesson.id}
              lesson={lesson}
              expanded={lesson.id === expandedId}
              onToggle={() => toggle(lesson.id)}
              t={t}
              isLast={index === lessons.length - 1}
            />
          ))}
        </AppCard>
      </Section>
      {relatedSummaries.length > 0 ? (
        <Section title={t("voice_plans_related_title")}>
          {relatedSummaries.map((summary) => (
            <ConversationCard
              key={summary.id}
              date={formatSessionDate(summary.createdAt, now, locale, t)}
              turns={summary.roundCount > 0 ? t("voice_feedback_turns", { count: summary.roundCount }) : ""}
              summary={summary.summaryText}
              badge={
                summary.hasPlanProgress ? (
                  <Badge label={t("voice_plans_related_progress_badge")} tone="accent" />
                ) : (
                  <Badge label={t("voice_plans_related_during_badge")} tone="faint" />
                )
              }
              onPress={() => onOpenSummary(summary)}
            />
          ))}
          <Text size="xs" color="gray500">
            {t("voice_plans_related_footnote")}
          </Text>
        </Section>
      ) : null}
    </>
  );
}

interface ProgressCardProps {
  title: string;
  done: number;
  total: number;
  muted: boolean;
}

/**
 * The total is nested in the text of the count, so both share one line, as in "3 / 12". The flex
 * style on the card makes the two cards in the row equally wide.
 */
function ProgressCard({ title, done, total, muted }: ProgressCardProps) {
  return (
    <AppCard style={[styles.filling, styles.progress]}>
      <Text size="sm" weight="semibold" color="gray500">
        {title}
      </Text>
      <Text size="xxl" weight="bold">
        {done}
        <Text size="sm" color="gray500">{` / ${total}`}</Text>
      </Text>
      <PlanProgressBar done={done} total={total} muted={muted} />
    </AppCard>
  );
}

/** The tutor's last word on the plan. The mascot has climbed up to it when the plan was finished. */
function Review({ text, isFinished }: { text: string; isFinished: boolean }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  // Empty text is taken as still being written: the card then holds a spinner and a waiting line.
  // The card itself stays in place when the text arrives, so its polite live region can announce
  // the change.
  return (
    <View style={styles.section}>
      <View style={[styles.reviewHead, isFinished && styles.besideMascot]}>
        <Sparkles size={20} color={colors.accent} />
        <Text weight="semibold" accessibilityRole="header" style={styles.sectionTitle}>
          {t("voice_plans_review_title")}
        </Text>
      </View>
      <AppCard accessibilityLiveRegion="polite" style={{ backgroundColor: colors.accentSubtle }}>
        {text ? (
          <Text lineFactor={1.55}>{text}</Text>
        ) : (
          <View style={styles.writing}>
            <Spinner />
            <Text size="sm" color="gray500" style={styles.filling}>
              {t("voice_plans_review_generating")}
            </Text>
          </View>
        )}
      </AppCard>
      {isFinished ? (
        <View style={styles.mascot}>
          <OrvoPicture name="summit" size={94} />
        </View>
      ) : null}
    </View>
  );
}

const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <View style={styles.section}>
    <Text weight="semibold" accessibilityRole="header" style={styles.sectionTitle}>
      {title}
    </Text>
    {children}
  </View>
);

/**
 * The mascot is drawn at size 94 and placed absolutely, so it takes no room of its own.
 * besideMascot makes that room by keeping 112 free at the right of the heading and a height of at
 * least 72; a new picture size means looking at these numbers again.
 */
const styles = StyleSheet.create({
  filling: { flex: 1 },
  waiting: { flexGrow: 1, minHeight: 240 },
  head: { gap: 6 },
  titleLine: { flexDirection: "row", alignItems: "center", gap: spacing.sm },
  cards: { flexDirection: "row", gap: 12 },
  progress: { gap: 6 },
  section: { gap: 12, marginTop: spacing.sm },
  sectionTitle: { fontSize: 18 },
  reviewHead: { flexDirection: "row", alignItems: "flex-end", gap: spacing.sm },
  besideMascot: { minHeight: 72, paddingRight: 112 },
  mascot: { position: "absolute", top: 0, right: spacing.md, pointerEvents: "none" },
  writing: { flexDirection: "row", alignItems: "center", gap: spacing.sm },
  lessons: { paddingVertical: spacing.sm },
});
