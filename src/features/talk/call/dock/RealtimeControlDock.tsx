/*
 * Lays out the controls of a call in a row: the mode circle, the talk button or the state ball,
 * and the hang-up button. The mode decides what stands in the middle, and a change of mode goes to
 * the parent and comes back as a prop. The dock itself holds what its children share, such as an
 * open choice, a running hold and the measured row. These also decide whether it may fade, and
 * where the intro flies.
 */
import { useEffect, useState } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { useImmersiveLayout } from "@/features/talk/call/immersiveLayout";
import { useVoiceImmersiveColors } from "@/features/talk/call/immersivePalette";
import { haptic } from "@/theme/haptics";
import { ControlText } from "@/ui/controls/ControlText";
import { timing, useAnimatedValue } from "@/ui/motion";
import { DockModeCircle } from "./DockModeCircle";
import { DockModeIntro } from "./DockModeIntro";
import type { InterruptMode } from "./dockModes";
import { HangupButton } from "./HangupButton";
import { useDockModeIntroGate } from "./modeIntro";
import { type CallVisualState, StateBall } from "./StateBall";
import { TalkButton } from "./TalkButton";

/**
 * Exported as a function so that the space between the controls has one source, also for the
 * distance the intro flies.
 */
export const dockGap = (isTablet: boolean): number => (isTablet ? 24 : 18);

interface RealtimeControlDockProps {
  variant: "h1";
  state: CallVisualState;
  interruptMode: InterruptMode;
  onChangeInterruptMode: (mode: InterruptMode) => void;
  pttPressed: boolean;
  onPttPressStart: () => void;
  onPttPressEnd: () => void;
  onHangupConfirm: () => void;
  /** The call is about to end because nobody speaks. */
  idleCountdownActive: boolean;
  /** Changes with every touch on the screen of the call. */
  activitySignal: number;
  /** Something more important stands above the dock. */
  isIntroPlaceTaken?: boolean;
  /**
   * One record for all the texts: the keys that are modes serve the segment, and `ptt` names the
   * talk button as well.
   */
  labels: Record<InterruptMode | "hangupTip" | "pttHint" | "modeIntroTip", string>;
}

/** How to speak, whose turn it is, and the way out. */
export function RealtimeControlDock({
  state,
  interruptMode,
  onChangeInterruptMode,
  pttPressed,
  onPttPressStart,
  onPttPressEnd,
  onHangupConfirm,
  idleCountdownActive,
  activitySignal,
  isIntroPlaceTaken = false,
  labels,
}: RealtimeControlDockProps) {
  const { dockBallSize, dockHangupSize, dockHangupIconSize, isTablet } = useImmersiveLayout();
  const { pttHint } = useVoiceImmersiveColors();
  const [isHolding, setIsHolding] = useState(false);
  const [isOpen, setIsOpen] = useState(false);
  const [showsIntro, dismissIntro] = useDockModeIntroGate(isIntroPlaceTaken);
  const [bounceSignal, setBounceSignal] = useState(0);
  // Zero until the first layout. A layout of the same size keeps the old object, so React has no
  // new state to render for.
  const [row, setRow] = useState({ width: 0, height: 0 });
  const isByButton = interruptMode === "ptt";
  // Each of these keeps the dock fully visible. In `ptt` mode it therefore does not fade, whether
  // the button is pressed or not.
  const isBusy = isByButton || isHolding || idleCountdownActive || showsIntro || isOpen;
  const opacity = useFadeWhenLeftAlone(isBusy, activitySignal);

  const choice = {
    mode: interruptMode,
    labels,
    onSelect(mode: InterruptMode) {
      // The segment reports a press on the current mode too. Stopping it here spares the haptic
      // and a change that changes nothing.
      if (mode === interruptMode) return;
      haptic("selection");
      onChangeInterruptMode(mode);
    },
  };
  const gap = dockGap(isTablet);
  // From the middle of the ball to the middle of a side circle. With a ball of 72, a gap of 18 and
  // a circle of 48 that is 36 + 18 + 24 = 78. In a row 390 wide the mode circle then has its
  // middle at 195 - 78 = 117. This holds because both sides have `flex: 1`, which keeps the ball
  // in the middle.
  const toModeCircle = dockBallSize / 2 + gap + dockHangupSize / 2;
  return (
    <Animated.View style={[styles.dock, { opacity }]}>
      <View
        style={[styles.row, { gap }]}
        onLayout={({ nativeEvent: { layout } }) =>
          setRow((known) =>
            known.width === layout.width && known.height === layout.height
              ? known
              : { width: layout.width, height: layout.height },
          )
        }
      >
        <View style={[styles.side, styles.left]}>
          <DockModeCircle
            {...choice}
            size={dockHangupSize}
            open={isOpen}
            onOpenChange={setIsOpen}
            activitySignal={activitySignal}
            bounceSignal={bounceSignal}
            centerX={row.width / 2 - toModeCircle}
            rowWidth={row.width}
          />
        </View>
        {isByButton ? (
          <TalkButton
            size={dockBallSize}
            label={labels.ptt}
            isPressed={pttPressed}
            onPressStart={onPttPressStart}
            onPressEnd={onPttPressEnd}
          />
        ) : (
          <StateBall state={state} size={dockBallSize} />
        )}
        <View style={[styles.side, styles.right]}>
          <HangupButton
            size={dockHangupSize}
            iconSize={dockHangupIconSize}
            label={labels.hangupTip}
            onConfirm={onHangupConfirm}
            onHoldingChange={setIsHolding}
          />
        </View>
        {isByButton && (
          <View style={styles.hint}>
            <ControlText numberOfLines={1} style={[styles.hintText, { color: pttHint }]}>
              {labels.pttHint}
            </ControlText>
          </View>
        )}
        {showsIntro && (
          <DockModeIntro
            {...choice}
            tip={labels.modeIntroTip}
            flyOffsetX={-toModeCircle}
            rowHeight={row.height || dockBallSize}
            onDone={() => {
              // Dismissing removes the intro for good in this mount, and the new count then tells
              // the mode circle to bounce. A count differs from the last one each time, which a
              // flag left at true would not.
              dismissIntro();
              setBounceSignal((count) => count + 1);
            }}
          />
        )}
      </View>
    </Animated.View>
  );
}

const FADE_AFTER_MS = 3000;

/** Steps back a little when nothing happens, and comes forward with every touch. */
function useFadeWhenLeftAlone(isBusy: boolean, activitySignal: number) {
  // Each touch, and each change of `isBusy`, runs the effect again and brings the dock back to 1
  // within 200 ms.
  const opacity = useAnimatedValue(1);
  useEffect(() => {
    timing(opacity, { toValue: 1, duration: 200 }).start();
    // Leaves without a timer while something goes on. The cleanup of the run before has already
    // cleared the old one, so no late fade can come in between.
    if (isBusy) return;
    // Starts to fade 3 seconds after the last touch, and reaches 0.7 after another 600 ms.
    const rest = setTimeout(() => timing(opacity, { toValue: 0.7, duration: 600 }).start(), FADE_AFTER_MS);
    return () => clearTimeout(rest);
  }, [opacity, isBusy, activitySignal]);
  return opacity;
}

const styles = StyleSheet.create({
  dock: { alignSelf: "stretch", pointerEvents: "box-none" },
  row: { flexDirection: "row", alignItems: "center", pointerEvents: "box-none" },
  side: { flex: 1, flexDirection: "row", pointerEvents: "box-none" },
  left: { justifyContent: "flex-end" },
  right: { justifyContent: "flex-start" },
  hint: {
    position: "absolute",
    top: "100%",
    left: 0,
    right: 0,
    marginTop: 6,
    alignItems: "center",
    pointerEvents: "none",
  },
  hintText: { fontSize: 11, lineHeight: 14 },
});
