import { useEffect, useRef, useState } from "react";
import { PanResponder, StyleSheet, View, type ViewStyle } from "react-native";
import { adjustableProps } from "@/platform/touch/adjustable";
import { haptic } from "@/theme/haptics";
import { useLatest } from "@/ui/useLatest";
import type { ScreenRect } from "./projectorGeometry";

export interface BoardResize {
  /** the least and the greatest height */
  range: readonly [number, number];
  onChange: (height: number) => void;
  /** The height stays. */
  onCommit: () => void;
  /** Back to the height that the board has by itself. */
  onReset: () => void;
  label: string;
}

interface BoardResizeGripProps {
  rect: ScreenRect;
  resize: BoardResize;
  accent: string;
  onDragChange: (isDragging: boolean) => void;
}

const clampHeight = (height: number, [least, greatest]: readonly [number, number]): number =>
  Math.max(least, Math.min(Math.max(least, greatest), height));

/** A finger that moves less has tapped; two taps in a row are one double tap. */
const SLACK = 4;
const DOUBLE_TAP_MS = 300;
const STEP = 40;

/** On the upper edge of the board: dragged, it makes the board taller or lower. */
export function BoardResizeGrip({ rect, resize, accent, onDragChange }: BoardResizeGripProps) {
  const [isDragged, setIsDragged] = useState(false);
  const latest = useLatest({ rect, resize, onDragChange });
  const isHeld = useRef(false);
  const startHeight = useRef(0);
  const lastTap = useRef(Number.NEGATIVE_INFINITY);

  const [responder] = useState(() => {
    const setDragged = (next: boolean) => {
      isHeld.current = next;
      setIsDragged(next);
      latest.current.onDragChange(next);
    };
    return PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      onMoveShouldSetPanResponder: () => true,
      onPanResponderTerminationRequest: () => false,
      onPanResponderGrant: () => {
        startHeight.current = latest.current.rect.height;
        setDragged(true);
        haptic("selection");
      },
      onPanResponderMove: (_event, { dy }) => {
        const { range, onChange } = latest.current.resize;
        onChange(clampHeight(startHeight.current - dy, range));
      },
      onPanResponderRelease: (_event, { dx, dy }) => {
        setDragged(false);
        const { onCommit, onReset } = latest.current.resize;
        if (Math.abs(dx) >= SLACK || Math.abs(dy) >= SLACK) return onCommit();
        const now = Date.now();
        const isDouble = now - lastTap.current < DOUBLE_TAP_MS;
        lastTap.current = isDouble ? Number.NEGATIVE_INFINITY : now;
        if (isDouble) onReset();
      },
      onPanResponderTerminate: () => {
        setDragged(false);
        latest.current.resize.onCommit();
      },
    });
  });

  // The tutor may take the board down under the finger.
  useEffect(
    () => () => {
      if (!isHeld.current) return;
      latest.current.onDragChange(false);
      latest.current.resize.onCommit();
    },
    [latest],
  );

  const { range, label, onChange, onCommit } = resize;
  return (
    <View
      {...responder.panHandlers}
      {...adjustableProps({
        label,
        range,
        value: rect.height,
        step(direction) {
          onChange(clampHeight(rect.height + direction * STEP, range));
          onCommit();
        },
      })}
      style={[styles.area, { left: rect.left + rect.width / 2 - 32, top: rect.top + 2 - 22 }]}
    >
      <View style={[styles.bar, isDragged && { backgroundColor: accent, opacity: 1 }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  area: {
    position: "absolute",
    width: 64,
    height: 44,
    alignItems: "center",
    justifyContent: "center",
    // Browsers would scroll the page or select its text.
    ...({ touchAction: "none", userSelect: "none", cursor: "ns-resize" } as unknown as ViewStyle),
  },
  bar: { width: 34, height: 4, borderRadius: 2, backgroundColor: "rgba(255,255,255,0.5)", opacity: 0.7 },
});
