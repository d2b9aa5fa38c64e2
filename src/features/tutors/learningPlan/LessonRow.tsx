/*
 * Draws one lesson of a plan as a row that opens to its points, with a piece of the line that
 * links the rows at its left edge. A lesson still being written gets a spinner and a grey bar;
 * otherwise the status picks a raised card for the running lesson or a plain row for the others.
 * Which row is open and how the line looks come from the parent as props, so no state is kept
 * here. A tap travels up through the wrapped toggle and returns as a new `expanded`.
 */
import ChevronRight from "lucide-react-native/icons/chevron-right";
import { StyleSheet, View } from "react-native";
import Svg, { Line } from "react-native-svg";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { animateLayout } from "@/ui/animateLayout";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { LessonPoints } from "./LessonPoints";
import type { ShownPlan } from "./shownPlan";

/**
 * "gone" is drawn solid and green, "ahead" dotted and grey, and "none" draws nothing, which suits
 * the outer end of a first or last row.
 */
type Stretch = "gone" | "ahead" | "none";

interface LessonRowProps {
  lesson: ShownPlan["lessons"][number];
  /** The plan is being written. */
  generating: boolean;
  /**
   * Held by the parent, which must change it in answer to onToggle; a tap alone opens nothing.
   */
  expanded: boolean;
  onToggle: () => void;
  /** What the line through all lessons looks like above this one's dot and below it. */
  way: { before: Stretch; after: Stretch };
}

/**
 * Fixed colours rather than theme ones, so line and dots look the same in light and dark mode.
 */
const TONES = { done: "#10B981", scheduled: "#94A3B8" };

/** A stop on the way through the plan. */
export function LessonRow({ lesson, generating, expanded, onToggle, way }: LessonRowProps) {
  const styles = useThemedStyles(createStyles);
  // animateLayout is called ahead of onToggle, so that it precedes the update that changes the
  // row's height.
  const toggle = () => {
    animateLayout();
    onToggle();
  };
  // Both conditions are needed: once the plan is no longer generating, a lesson with an empty
  // focus is shown as a normal row. The placeholder has no dot and cannot be pressed.
  if (generating && !lesson.focus) {
    return (
      <View style={styles.row}>
        <Way {...way} />
        <View style={styles.writing}>
          <Spinner />
          <View style={styles.placeholder} />
        </View>
      </View>
    );
  }
  // Both variants get the wrapped toggle, not the raw onToggle, so neither has to think of the
  // animation.
  const head = { lesson, expanded, onToggle: toggle };
  return (
    <View style={styles.row}>
      <Way {...way} dot={lesson.status === "in_progress" ? undefined : toneOf(lesson.status)} />
      {lesson.status === "in_progress" ? <RunningLesson {...head} /> : <OtherLesson {...head} />}
    </View>
  );
}

/**
 * Any status but "done" falls back to the grey tone. A running lesson never gets here, since its
 * card takes the place of the dot.
 */
const toneOf = (status: string) => (status === "done" ? TONES.done : TONES.scheduled);

type HeadProps = Pick<LessonRowProps, "lesson" | "expanded" | "onToggle">;

/**
 * Serves every status except "in_progress", so an unknown one is labelled as scheduled. The points
 * are mounted only while the row is open, and LessonPoints receives them even when the list is
 * empty or absent.
 */
function OtherLesson({ lesson, expanded, onToggle }: HeadProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const isDone = lesson.status === "done";
  return (
    <View style={styles.plain}>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityState={{ expanded }}
        onPress={onToggle}
        style={dimsWhenPressed(styles.head)}
      >
        <View style={styles.texts}>
          <ControlText style={[styles.name, isDone && styles.doneName]}>{lesson.name}</ControlText>
          <View style={styles.facts}>
            <ControlText style={[styles.badge, isDone ? styles.doneBadge : styles.nextBadge]}>
              {t(isDone ? "voice_plan_lesson_status_done" : "voice_plan_lesson_status_scheduled")}
            </ControlText>
            <Text style={styles.number}>{`#${lesson.sortOrder}`}</Text>
          </View>
        </View>
        <Chevron expanded={expanded} />
      </AnalyticsPressable>
      {expanded ? <LessonPoints points={lesson.lessonPoints} /> : null}
    </View>
  );
}

/**
 * The card comes after Way in the row and so covers the line, which stays visible only in the
 * card's vertical margins. The accent bar takes over at the same left edge, clipped to the rounded
 * corners by the card's hidden overflow.
 */
function RunningLesson({ lesson, expanded, onToggle }: HeadProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  // Without points the wrapper is left out altogether, since its top border and padding would
  // otherwise show as an empty strip.
  const hasPoints = Boolean(lesson.lessonPoints?.length);
  return (
    <View style={styles.card}>
      <View style={styles.accentBar} />
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityState={{ expanded }}
        onPress={onToggle}
        style={dimsWhenPressed(styles.cardHead)}
      >
        <View style={styles.cardTop}>
          <ControlText style={styles.pill}>{t("voice_plan_lesson_status_in_progress")}</ControlText>
          <Text style={[styles.number, styles.strong]}>{`#${lesson.sortOrder}`}</Text>
        </View>
        <View style={styles.cardTop}>
          <ControlText style={[styles.name, styles.runningName]}>{lesson.name}</ControlText>
          <Chevron expanded={expanded} />
        </View>
      </AnalyticsPressable>
      {expanded && hasPoints ? (
        <View style={styles.cardPoints}>
          <LessonPoints points={lesson.lessonPoints} />
        </View>
      ) : null}
    </View>
  );
}

/**
 * Turns the right-pointing arrow by 90 degrees to point down. When closed, the style is `false`,
 * which React Native ignores.
 */
function Chevron({ expanded }: { expanded: boolean }) {
  const { colors } = useTheme();
  return (
    <View style={expanded && { transform: [{ rotate: "90deg" }] }}>
      <ChevronRight size={18} color={colors.textTertiary} />
    </View>
  );
}

/** The line through all lessons: solid as far as the learner has come, dotted from there on. */
function Way({ before, after, dot }: LessonRowProps["way"] & { dot?: string }) {
  // The dot is rendered last so that it lies on top of the joint between both pieces. The whole
  // column is hidden from screen readers and lets touches through.
  const styles = useThemedStyles(createStyles);
  return (
    <View aria-hidden style={styles.way}>
      <Piece kind={before} style={styles.above} />
      <Piece kind={after} style={styles.below} />
      {dot ? <View style={[styles.dot, { backgroundColor: dot }]} /> : null}
    </View>
  );
}

/**
 * The caller's style sets where the piece stands and how tall it is; the drawing fills that
 * height.
 */
function Piece({ kind, style }: { kind: Stretch; style: object }) {
  if (kind === "none") return null;
  // A dash of 0.1 with round caps and a stroke width of 2 shows as a dot about 2 wide, repeated
  // every 5.1 units.
  const isGone = kind === "gone";
  return (
    <View style={style}>
      <Svg width={4} height="100%">
        <Line
          x1={2}
          x2={2}
          y1={1}
          y2="100%"
          stroke={isGone ? TONES.done : TONES.scheduled}
          strokeOpacity={isGone ? 0.55 : 0.8}
          strokeWidth={2}
          strokeLinecap="round"
          strokeDasharray={isGone ? undefined : "0.1 5"}
        />
      </Svg>
    </View>
  );
}

/** Where the dot of a closed lesson stands. */
const DOT_TOP = 25;

/**
 * The numbers for the line depend on each other. The dot spans 20 to 30 from the top, so its
 * centre is at DOT_TOP, where the upper piece ends and the lower one begins. Sideways it spans -3
 * to 7, centred on 2, the x of the line in its column of 4. `right` is unset so that this width
 * counts. The left padding of 22 keeps the texts clear of the dot.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    row: { position: "relative" },
    way: { ...StyleSheet.absoluteFill, right: undefined, width: 4, pointerEvents: "none" },
    above: { position: "absolute", top: 0, height: DOT_TOP },
    below: { position: "absolute", top: DOT_TOP, bottom: 0 },
    dot: { position: "absolute", top: DOT_TOP - 5, left: -3, width: 10, height: 10, borderRadius: 5 },
    plain: { paddingLeft: 22 },
    head: { minHeight: 60, flexDirection: "row", alignItems: "center", gap: spacing.sm, paddingVertical: 7 },
    texts: { flex: 1, gap: 3 },
    name: { fontSize: 17, color: colors.textPrimary },
    doneName: { color: colors.textSecondary, textDecorationLine: "line-through" },
    facts: { flexDirection: "row", alignItems: "center", gap: 10 },
    badge: {
      paddingHorizontal: 8,
      paddingVertical: 2,
      overflow: "hidden",
      borderRadius: radius.full,
      fontSize: typography.fontSize.xs,
      fontWeight: typography.fontWeight.semibold,
    },
    doneBadge: { color: colors.successText, backgroundColor: colors.successSubtle },
    nextBadge: { color: colors.gray500, backgroundColor: colors.gray200 },
    number: { fontSize: 13, color: colors.gray500 },
    strong: { fontWeight: typography.fontWeight.bold },
    card: {
      marginVertical: spacing.sm,
      overflow: "hidden",
      borderRadius: radius.lg,
      borderCurve: "continuous",
      backgroundColor: colors.surface,
      boxShadow: "0 3px 10px rgba(0,0,0,0.09)",
    },
    accentBar: {
      position: "absolute",
      top: 0,
      bottom: 0,
      left: 0,
      width: 4,
      backgroundColor: colors.accent,
    },
    cardHead: { gap: spacing.sm, padding: 14, paddingLeft: 22 },
    cardTop: { flexDirection: "row", alignItems: "center", justifyContent: "space-between", gap: spacing.sm },
    pill: {
      paddingHorizontal: 10,
      paddingVertical: 4,
      overflow: "hidden",
      borderRadius: radius.full,
      fontSize: 13,
      fontWeight: typography.fontWeight.bold,
      color: colors.onAccent,
      backgroundColor: colors.accent,
    },
    runningName: { flex: 1, fontSize: 18, fontWeight: typography.fontWeight.bold },
    cardPoints: {
      marginLeft: 22,
      marginRight: 14,
      paddingTop: spacing.xs,
      paddingBottom: spacing.sm,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: colors.border,
    },
    writing: { minHeight: 60, flexDirection: "row", alignItems: "center", gap: 12, paddingLeft: 22 },
    placeholder: { width: "55%", height: 14, borderRadius: radius.xs, backgroundColor: colors.gray200 },
  });
