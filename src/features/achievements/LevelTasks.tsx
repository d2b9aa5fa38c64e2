import Check from "lucide-react-native/icons/check";
import ChevronDown from "lucide-react-native/icons/chevron-down";
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { LevelTask } from "@/features/progress/profileApi";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { entryOf } from "@/services/entryOf";
import { radius, spacing, typography } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { METRIC_LABEL_KEY_V2 } from "./badges/catalogue";

interface LevelTasksProps {
  icon: ReactNode;
  title: string;
  tasks: LevelTask[];
  /** under the tasks */
  hint?: string;
  isOpen: boolean;
  onToggle: () => void;
}

/** Unfolds on the level card. */
export const LevelTasks = ({ icon, title, tasks, hint, isOpen, onToggle }: LevelTasksProps) => (
  <View style={styles.box}>
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={title}
      accessibilityState={{ expanded: isOpen }}
      onPress={onToggle}
      style={dimsWhenPressed(styles.head, 0.6)}
    >
      {icon}
      <Text numberOfLines={isOpen ? undefined : 1} style={styles.title}>
        {title}
      </Text>
      <View style={isOpen && styles.turned}>
        <ChevronDown size={16} color="rgba(255,255,255,0.75)" />
      </View>
    </AnalyticsPressable>
    {isOpen ? (
      <View style={styles.tasks}>
        {tasks.map((task) => (
          <TaskRow key={`${task.metric} ${task.target}`} task={task} />
        ))}
        {hint ? <Text style={styles.hint}>{hint}</Text> : null}
      </View>
    ) : null}
  </View>
);

function TaskRow({ task }: { task: LevelTask }) {
  const { t } = useMobileCoreI18n();
  const { metric, taskLabel, current, target, completed } = task;
  const labelKey = entryOf(METRIC_LABEL_KEY_V2, metric);
  return (
    <View style={styles.row}>
      <View style={[styles.circle, completed && styles.doneCircle]}>
        {completed ? <Check size={11} strokeWidth={3} color="#FCD34D" /> : null}
      </View>
      <Text numberOfLines={1} style={styles.label}>
        {labelKey ? t(labelKey) : taskLabel || metric}
      </Text>
      <Text style={[styles.count, completed && styles.doneCount]}>
        {current.toLocaleString()} / {target.toLocaleString()}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    borderWidth: StyleSheet.hairlineWidth,
    borderRadius: radius.md,
    overflow: "hidden",
    borderColor: "rgba(255,255,255,0.28)",
    backgroundColor: "rgba(255,255,255,0.14)",
  },
  head: {
    flexDirection: "row",
    alignItems: "center",
    gap: spacing.sm,
    paddingHorizontal: 12,
    paddingVertical: 11,
  },
  title: { flex: 1, fontSize: 12, fontWeight: typography.fontWeight.bold, color: "#FFFFFF" },
  turned: { transform: [{ rotate: "180deg" }] },
  tasks: {
    paddingHorizontal: 12,
    paddingTop: 4,
    paddingBottom: spacing.sm,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: "rgba(255,255,255,0.18)",
  },
  row: { flexDirection: "row", alignItems: "center", gap: 10, paddingVertical: 7 },
  circle: {
    width: 16,
    height: 16,
    alignItems: "center",
    justifyContent: "center",
    borderWidth: 1.5,
    borderRadius: 8,
    borderColor: "rgba(255,255,255,0.5)",
  },
  doneCircle: { borderColor: "rgba(252,230,138,0.7)" },
  label: {
    flex: 1,
    fontSize: 12,
    fontWeight: typography.fontWeight.semibold,
    color: "rgba(255,255,255,0.94)",
  },
  count: {
    fontSize: 12,
    fontWeight: typography.fontWeight.bold,
    fontVariant: ["tabular-nums"],
    color: "rgba(255,255,255,0.7)",
  },
  doneCount: { color: "#FDE68A" },
  hint: { marginTop: 2, fontSize: 12, color: "rgba(255,255,255,0.66)" },
});
