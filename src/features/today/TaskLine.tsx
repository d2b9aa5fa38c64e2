import Check from "lucide-react-native/icons/check";
import ChevronRight from "lucide-react-native/icons/chevron-right";
import { StyleSheet, View } from "react-native";
import Svg, { Circle } from "react-native-svg";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { CelebratePop } from "@/features/progress/celebrations/CelebratePop";
import { taskProgress, taskTitle } from "@/features/progress/tasks";
import type { TodayTask } from "@/features/progress/todayApi";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useWindowSize } from "@/platform/windowSize";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { NauticalMileIcon } from "@/ui/drawings/NauticalMileIcon";
import { TASK_TILE } from "./taskTile";

export const TASK_LINE_HEIGHT = 68;

interface TaskLineProps {
  task: TodayTask;
  /** Completed a moment ago, and seen only now. */
  justCompleted: boolean;
  /** A tile of its own, or a line in a card. */
  isTile: boolean;
  isFirst: boolean;
  onPress: () => void;
}

export function TaskLine({ task, justCompleted, isTile, isFirst, onPress }: TaskLineProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { fontScale } = useWindowSize();
  const { completed, xp = 0 } = task;
  const progress = taskProgress(task, t);
  // The name of a long plan gives way to the number of the lesson.
  const [name, rest] = splitAfter(progress, task.planTitle);
  const look = [
    isTile ? styles.tile : styles.line,
    !isTile && !isFirst && styles.divided,
    isTile && completed && styles.done,
    { height: TASK_LINE_HEIGHT * Math.max(1, fontScale) },
  ];
  const content = (
    <>
      <View style={styles.mark}>
        {task.type === "lexicon" && !completed ? (
          <LexiconRing progress={task.progress ?? 0} target={task.target ?? 0} />
        ) : (
          <CelebratePop active={justCompleted}>
            <CheckMark completed={completed} />
          </CelebratePop>
        )}
      </View>
      <View style={styles.texts}>
        <Text weight="bold" numberOfLines={1}>
          {taskTitle(task, t)}
        </Text>
        {progress ? (
          <View style={styles.facts}>
            {xp > 0 ? <XpChip xp={xp} /> : null}
            <View style={styles.progress}>
              <Text size="sm" color="textSecondary" numberOfLines={1} style={styles.name}>
                {name}
              </Text>
              {rest ? (
                <Text size="sm" color="textSecondary" numberOfLines={1} style={styles.rest}>
                  {rest}
                </Text>
              ) : null}
            </View>
          </View>
        ) : null}
      </View>
      {completed ? null : <ChevronRight size={18} color={colors.textTertiary} />}
      {completed && xp > 0 ? (
        <CelebratePop active={justCompleted} delay={260} peak={1.3}>
          <View style={!task.xpAwarded && styles.notYetAwarded}>
            <XpChip xp={xp} />
          </View>
        </CelebratePop>
      ) : null}
    </>
  );
  if (completed) return <View style={look}>{content}</View>;
  return (
    <AnalyticsPressable accessibilityRole="button" onPress={onPress} style={dimsWhenPressed(look, 0.6)}>
      {content}
    </AnalyticsPressable>
  );
}

/** Browsers leave out a blank at the beginning of a line. */
const splitAfter = (text: string, start = "") =>
  start && text.startsWith(start) ? [start, text.slice(start.length).replace(/^ /, "\u00a0")] : [text];

function CheckMark({ completed }: { completed: boolean }) {
  const styles = useThemedStyles(createStyles);
  return (
    <View style={[styles.check, completed && styles.checked]}>
      {completed ? <Check size={12} strokeWidth={3.5} color="#FFFFFF" /> : null}
    </View>
  );
}

function XpChip({ xp }: { xp: number }) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <View style={styles.xp}>
      <NauticalMileIcon size={11} color={colors.accent} />
      <Text size="xs" weight="bold" color="accent">{`+${xp}`}</Text>
    </View>
  );
}

const RING_LENGTH = 2 * Math.PI * 9;

/** How much of today's share of a wordbook is done. */
export function LexiconRing({ progress, target }: { progress: number; target: number }) {
  const { colors } = useTheme();
  const ratio = target > 0 ? Math.min(1, progress / target) : 0;
  const ring = { cx: 11, cy: 11, r: 9, strokeWidth: 2.5, fill: "none" };
  return (
    <Svg width={22} height={22}>
      <Circle {...ring} stroke={colors.border} />
      {ratio > 0 ? (
        <Circle
          {...ring}
          stroke={colors.accent}
          strokeLinecap="round"
          strokeDasharray={[ratio * RING_LENGTH, RING_LENGTH]}
          transform="rotate(-90 11 11)"
        />
      ) : null}
    </Svg>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    tile: { ...TASK_TILE, backgroundColor: colors.surface },
    line: { flexDirection: "row", alignItems: "center", gap: TASK_TILE.gap },
    divided: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
    done: { opacity: 0.72 },
    mark: { width: 22, alignItems: "center" },
    check: {
      width: 19,
      height: 19,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 10,
      borderWidth: 2,
      borderColor: colors.border,
      backgroundColor: colors.surface,
    },
    checked: { borderColor: colors.accent, backgroundColor: colors.accent },
    texts: { flex: 1, gap: 6 },
    facts: { flexDirection: "row", alignItems: "center", gap: 8 },
    progress: { flexShrink: 1, flexDirection: "row" },
    name: { flexShrink: 1 },
    rest: { flexShrink: 0 },
    xp: {
      flexDirection: "row",
      alignItems: "center",
      gap: 3,
      paddingHorizontal: 6,
      paddingVertical: 2,
      borderRadius: radius.full,
      backgroundColor: colors.accentSubtle,
    },
    notYetAwarded: { opacity: 0.55 },
  });
