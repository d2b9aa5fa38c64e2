/*
 * Draws one lexicon line of the manage sheet: a drag handle, a colour dot, a title that unfolds
 * the settings, and the body under them. The line changes nothing itself; presses and edits go out
 * as steps through act, and the parent answers with new props. A drag runs beside that path: the
 * handle writes the distance straight into an animated value, so the line follows the finger
 * without a render for each move. Only the start, the drop and the end of a drag reach the parent.
 */
import ChevronDown from "lucide-react-native/icons/chevron-down";
import { memo, useEffect } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { nameOfColor } from "@/features/words/wordbook/wordbookColors";
import type { Translator } from "@/i18n/messages";
import { elevation } from "@/platform/elevation";
import type { ThemeColors } from "@/theme/colors";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { LAYOUT_MOTION_MS } from "@/ui/animateLayout";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { spring, useAnimatedValue } from "@/ui/motion";
import { Moving } from "@/ui/moving/Moving";
import { ColorSwatches } from "./ColorSwatches";
import { DragHandle } from "./DragHandle";
import { ManageRowSettings } from "./ManageRowSettings";
import type { ManageSheetRow } from "./manageRow";
import type { ManageSheetStep } from "./manageSheet";

interface ManageRowProps {
  row: ManageSheetRow;
  /**
   * Counted from 0. It goes into the move step and the drop, so it must match the line's present
   * place in the parent's order.
   */
  index: number;
  /** of all lines */
  count: number;
  /**
   * Independent of the swatches: both can be open at once, with the colours above the settings,
   * and the body is mounted only while at least one is.
   */
  isExpanded: boolean;
  showsSwatches: boolean;
  /**
   * Lifts the line above its neighbours, makes it follow dragOffset and turns off the layout
   * motion. Lines that are not dragged ignore the offset, so one value can serve them all.
   */
  isDragged: boolean;
  /** How far the dragged line is from its place. */
  dragOffset: Animated.Value;
  /**
   * Should keep its identity between renders, as should the other callbacks: the component is
   * memoized, and a new function would render each line again.
   */
  act: (step: ManageSheetStep) => void;
  /**
   * Gets the index and the final distance; working out the new place is left to the parent. A drag
   * that is broken off never calls it.
   */
  onDrop: (index: number, distance: number) => void;
  /** The first line tells how high a line is. */
  onHeight?: (height: number) => void;
  t: Translator;
}

/** A lexicon with its settings. */
export const ManageRow = memo(function ManageRow({
  row,
  index,
  count,
  isExpanded,
  showsSwatches,
  isDragged,
  dragOffset,
  act,
  onDrop,
  onHeight,
  t,
}: ManageRowProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const reduceMotion = useReduceMotion();
  // Starts at the end that fits the first render, so a line mounted open shows its arrow already
  // turned.
  const turn = useAnimatedValue(isExpanded ? 1 : 0);
  useEffect(() => {
    // Springs from wherever the arrow is now, so a quick second press turns it back midway without
    // a jump.
    spring(turn, { toValue: isExpanded ? 1 : 0, friction: 7, tension: 120 }).start();
  }, [isExpanded, turn]);

  // The colour has to be #RRGGBB, because the ring around the dot appends "33" as alpha: 51 of
  // 255, or 20 percent.
  const { lexiconId: id, name, color } = row;
  // A value of 0.5 gives 90 degrees. Interpolation is not clamped, so a spring that overshoots 1
  // carries the arrow a little past 180 and back.
  const rotate = turn.interpolate({ inputRange: [0, 1], outputRange: ["0deg", "180deg"] });
  return (
    <Moving
      duration={reduceMotion || isDragged ? 0 : LAYOUT_MOTION_MS}
      onLayout={onHeight && (({ nativeEvent }) => onHeight(nativeEvent.layout.height))}
      style={isDragged && styles.above}
    >
      <Animated.View
        style={[styles.card, isDragged && [styles.raised, { transform: [{ translateY: dragOffset }] }]]}
      >
        <View style={styles.header}>
          <DragHandle
            label={`${t("core_wb_reorder")}: ${name}`}
            index={index}
            count={count}
            onStep={(to) => act({ do: "move", from: index, to })}
            onStart={() => {
              // Cleared before the line is marked as dragged, so that its first raised frame does
              // not use the distance of an earlier drag.
              dragOffset.setValue(0);
              act({ do: "drag", id });
            }}
            onMove={(distance) => dragOffset.setValue(distance)}
            onEnd={(distance) => onDrop(index, distance)}
            onFinish={() => {
              // On release the handle calls onEnd first, so the drop has been reported by now and
              // the offset can go. The letGo step waits for the next frame: until then isDragged
              // holds and the layout motion lasts 0 ms, so the new place is taken at once.
              dragOffset.setValue(0);
              // It lies where it was let go, and does not glide there from its old place.
              requestAnimationFrame(() => act({ do: "letGo" }));
            }}
          />
          <AnalyticsPressable
            accessibilityRole="button"
            accessibilityLabel={`${name}: ${t(nameOfColor(color))}`}
            accessibilityState={{ expanded: showsSwatches }}
            onPress={() => act({ do: "toggleSwatches", id })}
            style={dimsWhenPressed(styles.dotArea)}
          >
            <View style={[styles.dotRing, { backgroundColor: `${color}33` }]}>
              <View style={[styles.dot, { backgroundColor: color }]} />
            </View>
          </AnalyticsPressable>
          <AnalyticsPressable
            accessibilityRole="button"
            accessibilityLabel={name}
            accessibilityState={{ expanded: isExpanded }}
            onPress={() => act({ do: "toggleExpanded", id })}
            style={dimsWhenPressed(styles.title)}
          >
            <ControlText numberOfLines={1} style={styles.name}>
              {name}
            </ControlText>
            {row.enabled ? null : (
              <Text size="xs" weight="medium" color="textSecondary" style={styles.tag}>
                {t("settings_cancel")}
              </Text>
            )}
            <Animated.View style={{ marginLeft: "auto", transform: [{ rotate }] }}>
              <ChevronDown size={20} color={colors.textTertiary} />
            </Animated.View>
          </AnalyticsPressable>
        </View>
        {showsSwatches || isExpanded ? (
          <View style={styles.body}>
            {showsSwatches ? (
              <ColorSwatches value={color} onPick={(picked) => act({ do: "pickColor", id, color: picked })} />
            ) : null}
            {isExpanded ? (
              <ManageRowSettings row={row} onPatch={(fields) => act({ do: "patch", id, fields })} t={t} />
            ) : null}
          </View>
        ) : null}
      </Animated.View>
    </Moving>
  );
});

/**
 * The zIndex sits on the outer Moving, since it only orders siblings and the cards inside are not
 * siblings of each other. The automatic left margin pushes the arrow to the right edge whatever
 * the length of the name, which shrinks to one line first.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    above: { zIndex: 1 },
    card: {
      paddingHorizontal: spacing.sm,
      borderRadius: 18,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: colors.border,
      backgroundColor: colors.surface,
    },
    raised: { ...elevation(6), backgroundColor: colors.surfaceRaised },
    header: { flexDirection: "row", alignItems: "center", userSelect: "none" },
    dotArea: { width: 36, height: 44, alignItems: "center", justifyContent: "center" },
    dotRing: { width: 26, height: 26, alignItems: "center", justifyContent: "center", borderRadius: 13 },
    dot: { width: 18, height: 18, borderRadius: 9 },
    title: {
      flex: 1,
      minHeight: 56,
      flexDirection: "row",
      alignItems: "center",
      gap: spacing.sm,
      marginLeft: 6,
      paddingRight: spacing.sm,
    },
    name: {
      flexShrink: 1,
      fontSize: 17,
      fontWeight: typography.fontWeight.semibold,
      color: colors.textPrimary,
    },
    tag: {
      paddingHorizontal: 6,
      paddingVertical: 1,
      overflow: "hidden",
      borderRadius: radius.xs,
      backgroundColor: colors.controlFill,
    },
    body: { gap: spacing.sm, paddingHorizontal: spacing.sm, paddingBottom: 12 },
  });
