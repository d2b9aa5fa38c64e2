/*
 * Draws a floating control for stepping through scripted previews. It has two shapes, a pill with
 * buttons and an optional note above it, or a small dot, and switching between them is the only
 * state it holds. Which scenario runs is the owner's affair: stepping, replaying and leaving are
 * reported through callbacks, and the new title, position and note come back as props. The outer
 * column spans the screen's width but lets touches through beside its children.
 */
import ChevronLeft from "lucide-react-native/icons/chevron-left";
import ChevronRight from "lucide-react-native/icons/chevron-right";
import Eye from "lucide-react-native/icons/eye";
import RotateCcw from "lucide-react-native/icons/rotate-ccw";
import X from "lucide-react-native/icons/x";
import { type ReactNode, useState } from "react";
import { type DimensionValue, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { radius, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";

interface ScenarioBadgeProps {
  title: string;
  /** Of the scenario in its group, from 0. */
  position: { index: number; total: number } | null;
  /** What is to be expected. */
  note?: string;
  /** Its distance from an edge of the screen. */
  place: { top: number } | { bottom: number };
  /**
   * Bounds the pill alone; the note above it has a limit of its own in the styles.
   */
  maxWidth: DimensionValue;
  /**
   * Called with -1 or 1 whatever the position is, so at index 0 the back button still reports -1.
   * Wrapping round or stopping at the ends is for the owner to decide.
   */
  onStep: (step: 1 | -1) => void;
  onReplay: () => void;
  onExit: () => void;
}

/** Floats over what a scripted scenario shows, and leads to the next. A tap on its title folds it out of the way. */
export function ScenarioBadge({
  title,
  position,
  note,
  place,
  maxWidth,
  onStep,
  onReplay,
  onExit,
}: ScenarioBadgeProps) {
  // Kept apart from the scenario props, so a folded badge stays folded when the owner moves to
  // another scenario, as long as it remains mounted.
  const [isFolded, setIsFolded] = useState(false);
  // folded comes last in the style list so that its alignItems replaces the column's centring and
  // sends the dot to the right edge. A position of index 0 out of 5 reads "预览 1/5"; with null the
  // label stands without numbers. While folded, the note and all the buttons are gone, and the dot
  // has to be tapped before stepping on.
  return (
    // A dialog leaves what speaks up within reach.
    <View aria-live="polite" style={[styles.column, place, isFolded && styles.folded]}>
      {isFolded ? (
        <AnalyticsPressable
          accessibilityRole="button"
          accessibilityLabel="展开预览浮标"
          hitSlop={10}
          onPress={() => setIsFolded(false)}
          style={dimsWhenPressed(styles.dot)}
        >
          <Eye size={14} color="#FFFFFF" />
        </AnalyticsPressable>
      ) : (
        <>
          {note ? (
            <View style={styles.bubble}>
              <Text style={styles.note}>{note}</Text>
            </View>
          ) : null}
          <View style={[styles.pill, { maxWidth }]}>
            <IconButton label="上一个场景" onPress={() => onStep(-1)}>
              <ChevronLeft size={16} color="#FFFFFF" />
            </IconButton>
            <AnalyticsPressable
              accessibilityRole="button"
              accessibilityLabel="收起预览浮标"
              hitSlop={8}
              onPress={() => setIsFolded(true)}
              style={dimsWhenPressed(styles.title)}
            >
              <ControlText style={styles.tag}>
                {position ? `预览 ${position.index + 1}/${position.total}` : "预览"}
              </ControlText>
              <ControlText numberOfLines={1} style={styles.name}>
                {title}
              </ControlText>
            </AnalyticsPressable>
            <IconButton label="重播当前场景" onPress={onReplay}>
              <RotateCcw size={14} color="#FFFFFF" />
            </IconButton>
            <IconButton label="下一个场景" onPress={() => onStep(1)}>
              <ChevronRight size={16} color="#FFFFFF" />
            </IconButton>
            <IconButton label="退出预览" onPress={onExit}>
              <X size={14} color="#FFFFFF" />
            </IconButton>
          </View>
        </>
      )}
    </View>
  );
}

interface IconButtonProps {
  /**
   * Read out by screen readers, since the button shows only an icon.
   */
  label: string;
  onPress: () => void;
  children: ReactNode;
}

/**
 * The drawn button is 28 by 30. A hitSlop of 8 on each side asks for a touch area of 44 by 46,
 * which keeps the pill slim without making it hard to hit.
 */
function IconButton({ label, onPress, children }: IconButtonProps) {
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={label}
      hitSlop={8}
      onPress={onPress}
      style={dimsWhenPressed(styles.iconButton)}
    >
      {children}
    </AnalyticsPressable>
  );
}

/**
 * One see-through dark ground for dot, note and pill. It is fixed and not taken from the theme,
 * because the badge lies over screens of any colour and its white icons and text need the
 * contrast. It must stand above the styles, which read it as soon as the module loads.
 */
const GROUND = "rgba(20,22,28,0.84)";

/**
 * elevation goes with zIndex because Android also orders overlapping views by elevation. The
 * column takes no touches itself but its children do, while the note takes none at all, so what
 * lies under it can still be pressed. Title and name may shrink, so a long name is shortened to
 * one line before the buttons lose their width.
 */
const styles = StyleSheet.create({
  folded: { alignItems: "flex-end", paddingRight: 10 },
  dot: {
    width: 26,
    height: 26,
    borderRadius: 13,
    alignItems: "center",
    justifyContent: "center",
    backgroundColor: GROUND,
  },
  column: {
    // Above every layer of a call.
    zIndex: 4000,
    elevation: 4000,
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
