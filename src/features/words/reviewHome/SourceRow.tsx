import { memo } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { DragHandle } from "@/features/words/wordbook/manage/DragHandle";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { elevation } from "@/platform/elevation";
import type { ThemeColors } from "@/theme/colors";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius } from "@/theme/tokens";
import { LAYOUT_MOTION_MS } from "@/ui/animateLayout";
import { Text } from "@/ui/controls/Text";
import { Moving } from "@/ui/moving/Moving";

interface SourceRowProps {
  displayName: string;
  index: number;
  /** of all lines */
  count: number;
  isDragged: boolean;
  /** How far the dragged line is from its place. */
  dragOffset: Animated.Value;
  onStep: (from: number, to: number) => void;
  onDragStart: (index: number) => void;
  onDragMove: (distance: number) => void;
  onDragEnd: (index: number, distance: number) => void;
  onDragFinalize: () => void;
  /** The first line tells how high a line is. */
  onMeasureStep: (height: number) => void;
}

/** A source of examples in its place in the learner's order. */
export const SourceRow = memo(function SourceRow({
  displayName,
  index,
  count,
  isDragged,
  dragOffset,
  onStep,
  onDragStart,
  onDragMove,
  onDragEnd,
  onDragFinalize,
  onMeasureStep,
}: SourceRowProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const reduceMotion = useReduceMotion();
  return (
    <Moving
      duration={reduceMotion || isDragged ? 0 : LAYOUT_MOTION_MS}
      onLayout={index === 0 ? ({ nativeEvent }) => onMeasureStep(nativeEvent.layout.height) : undefined}
      style={isDragged && styles.above}
    >
      <Animated.View
        style={[styles.row, isDragged && [styles.raised, { transform: [{ translateY: dragOffset }] }]]}
      >
        <DragHandle
          label={`${t("core_wb_reorder")}: ${displayName}`}
          index={index}
          count={count}
          onStep={(to) => onStep(index, to)}
          onStart={() => onDragStart(index)}
          onMove={onDragMove}
          onEnd={(distance) => onDragEnd(index, distance)}
          onFinish={onDragFinalize}
        />
        <View style={styles.place}>
          <Text size="xs" weight="bold" color="accent">
            {index + 1}
          </Text>
        </View>
        <Text size="sm" weight="medium" numberOfLines={1} style={styles.name}>
          {displayName}
        </Text>
      </Animated.View>
    </Moving>
  );
});

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    above: { zIndex: 1 },
    row: {
      minHeight: 44,
      flexDirection: "row",
      alignItems: "center",
      gap: 8,
      paddingRight: 12,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.md,
      backgroundColor: colors.surface,
    },
    raised: { borderColor: colors.accent, ...elevation(5) },
    place: {
      minWidth: 24,
      height: 24,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 7,
      backgroundColor: colors.accentSubtle,
    },
    name: { flex: 1 },
  });
