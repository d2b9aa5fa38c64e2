import GripVertical from "lucide-react-native/icons/grip-vertical";
import { useRef, useState } from "react";
import { PanResponder, StyleSheet, View, type ViewStyle } from "react-native";
import { adjustableProps } from "@/platform/touch/adjustable";
import { haptic } from "@/theme/haptics";
import { useTheme } from "@/theme/ThemeProvider";
import { useLatest } from "@/ui/useLatest";

interface DragHandleProps {
  label: string;
  /** The place of its line, from 0, and how many there are. */
  index: number;
  count: number;
  /** For those who do not drag: by one line, up or down. */
  onStep: (to: number) => void;
  onStart: () => void;
  onMove: (distance: number) => void;
  /** Let go there. */
  onEnd: (distance: number) => void;
  /** Also when the drag was broken off. */
  onFinish: () => void;
}

const LONG_PRESS_MS = 180;
/** A finger that goes further before that wants to scroll. */
const SLACK = 10;

/** Held for a moment, it moves its line up and down. */
export function DragHandle({ label, index, count, onStep, ...events }: DragHandleProps) {
  const { colors } = useTheme();
  const latest = useLatest(events);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const isDragging = useRef(false);

  const [responder] = useState(() => {
    const finish = () => {
      clearTimeout(timer.current);
      if (isDragging.current) latest.current.onFinish();
      isDragging.current = false;
    };
    return PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      onPanResponderGrant: () => {
        timer.current = setTimeout(() => {
          isDragging.current = true;
          haptic("selection");
          latest.current.onStart();
        }, LONG_PRESS_MS);
      },
      onPanResponderMove: (_event, { dx, dy }) => {
        if (isDragging.current) latest.current.onMove(dy);
        else if (Math.hypot(dx, dy) > SLACK) clearTimeout(timer.current);
      },
      onPanResponderTerminationRequest: () => !isDragging.current,
      onPanResponderRelease: (_event, { dy }) => {
        if (isDragging.current) latest.current.onEnd(dy);
        finish();
      },
      onPanResponderTerminate: finish,
    });
  });

  return (
    <View
      {...responder.panHandlers}
      {...adjustableProps({
        label,
        // The first line is the highest.
        range: [1, count],
        value: count - index,
        valueText: `${index + 1}/${count}`,
        step(direction) {
          const to = index - direction;
          if (to >= 0 && to < count) onStep(to);
        },
      })}
      style={styles.handle}
    >
      <GripVertical size={20} color={colors.textTertiary} />
    </View>
  );
}

const styles = StyleSheet.create({
  handle: {
    width: 36,
    height: 44,
    alignItems: "center",
    justifyContent: "center",
    // Browsers would scroll the page or select its text.
    ...({ touchAction: "none", userSelect: "none" } as ViewStyle),
  },
});
