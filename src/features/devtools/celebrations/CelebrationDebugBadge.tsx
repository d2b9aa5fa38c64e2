import ChevronLeft from "lucide-react-native/icons/chevron-left";
import ChevronRight from "lucide-react-native/icons/chevron-right";
import Eye from "lucide-react-native/icons/eye";
import RotateCcw from "lucide-react-native/icons/rotate-ccw";
import X from "lucide-react-native/icons/x";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { IS_DEBUG_ENABLED } from "@/platform/environment";
import { radius, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import {
  type CelebrationDebugRun,
  runCelebrationHomeScenario,
  stopCelebrationHomeScenario,
  useCelebrationDebugRunStore,
} from "./homeRun";
import {
  celebrationHomeScenarioPosition,
  findCelebrationHomeScenario,
  siblingCelebrationHomeScenario,
} from "./homeScenarios";

/** Floats over the screens while a scripted celebration runs, and steps through them. */
export function CelebrationDebugBadge() {
  const active = useCelebrationDebugRunStore((state) => state.active);
  // Each run has a badge of its own, so that it begins unfolded.
  return IS_DEBUG_ENABLED && active ? <Badge key={active.runId} run={active} /> : null;
}

function Badge({ run: { id, note, restored } }: { run: CelebrationDebugRun }) {
  const { bottom } = useSafeAreaInsets();
  const [isFolded, setIsFolded] = useState(false);
  const position = celebrationHomeScenarioPosition(id);
  const bubble = [note, restored && "已还原真实数据"].filter(Boolean).join(" · ");

  function runSibling(step: 1 | -1) {
    const sibling = siblingCelebrationHomeScenario(id, step);
    if (sibling) runCelebrationHomeScenario(sibling.id);
  }

  if (isFolded) {
    return (
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel="展开预览浮标"
        hitSlop={10}
        onPress={() => setIsFolded(false)}
        style={dimsWhenPressed([styles.dot, { bottom: bottom + FLOATS_AT }])}
      >
        <Eye size={14} color="#FFFFFF" />
      </AnalyticsPressable>
    );
  }
  return (
    <View style={[styles.column, { bottom: bottom + FLOATS_AT }]}>
      {bubble ? (
        <View style={styles.bubble}>
          <Text style={styles.note}>{bubble}</Text>
        </View>
      ) : null}
      <View style={styles.pill}>
        <IconButton label="上一个场景" icon={ChevronLeft} size={16} onPress={() => runSibling(-1)} />
        <AnalyticsPressable
          accessibilityRole="button"
          accessibilityLabel="收起预览浮标"
          onPress={() => setIsFolded(true)}
          style={dimsWhenPressed(styles.title)}
        >
          <ControlText style={styles.tag}>
            {position ? `预览 ${position.index + 1}/${position.total}` : "预览"}
          </ControlText>
          <ControlText numberOfLines={1} style={styles.name}>
            {findCelebrationHomeScenario(id)?.title ?? id}
          </ControlText>
        </AnalyticsPressable>
        <IconButton
          label="重播当前场景"
          icon={RotateCcw}
          size={14}
          onPress={() => runCelebrationHomeScenario(id)}
        />
        <IconButton label="下一个场景" icon={ChevronRight} size={16} onPress={() => runSibling(1)} />
        <IconButton
          label="退出预览"
          icon={X}
          size={14}
          onPress={() => stopCelebrationHomeScenario({ returnToDebug: true })}
        />
      </View>
    </View>
  );
}

interface IconButtonProps {
  label: string;
  icon: typeof X;
  size: number;
  onPress: () => void;
}

function IconButton({ label, icon: Icon, size, onPress }: IconButtonProps) {
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={label}
      hitSlop={8}
      onPress={onPress}
      style={dimsWhenPressed(styles.iconButton)}
    >
      <Icon size={size} color="#FFFFFF" />
    </AnalyticsPressable>
  );
}

const FLOATS_AT = 58;
const GROUND = "rgba(20,22,28,0.84)";

const styles = StyleSheet.create({
  dot: {
    position: "absolute",
    right: 10,
    width: 26,
    height: 26,
    borderRadius: 13,
    alignItems: "center",
    justifyContent: "center",
    backgroundColor: GROUND,
  },
  column: {
    position: "absolute",
    left: 0,
    right: 0,
    alignItems: "center",
    gap: 6,
    pointerEvents: "box-none",
  },
  bubble: {
    maxWidth: "86%",
    paddingVertical: 6,
    paddingHorizontal: 10,
    borderRadius: radius.md,
    backgroundColor: GROUND,
    pointerEvents: "none",
  },
  note: { fontSize: 11, lineHeight: 15, textAlign: "center", color: "#FFFFFF" },
  pill: {
    maxWidth: "90%",
    flexDirection: "row",
    alignItems: "center",
    paddingHorizontal: 6,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: "rgba(255,255,255,0.28)",
    borderRadius: radius.full,
    backgroundColor: GROUND,
  },
  iconButton: { width: 28, height: 30, alignItems: "center", justifyContent: "center" },
  title: {
    flexShrink: 1,
    minHeight: 30,
    flexDirection: "row",
    alignItems: "center",
    gap: 6,
    paddingHorizontal: 4,
  },
  tag: { fontSize: 11, fontWeight: typography.fontWeight.bold, color: "#FBBF24" },
  name: { flexShrink: 1, fontSize: 12, color: "#FFFFFF" },
});
