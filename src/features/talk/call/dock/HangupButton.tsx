/*
 * Turns a long press into the end of the call and shows how far the press has come. Touches start
 * and cancel the hold in `useHoldToConfirm`, whose progress comes back to draw the ring and the
 * tip. The touch itself is kept apart from the progress, so the button can change its look before
 * the first tick.
 */
import PhoneOff from "lucide-react-native/icons/phone-off";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import Svg, { Circle } from "react-native-svg";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useImmersiveStyles, type VoiceImmersiveColors } from "@/features/talk/call/immersivePalette";
import { heldProps } from "@/platform/touch/held";
import { radius } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { useHoldToConfirm } from "./useHoldToConfirm";

interface HangupButtonProps {
  size: number;
  iconSize: number;
  label: string;
  onConfirm: () => void;
  /**
   * Hears true when a hold starts and false when it is cancelled or confirmed. It can hear false
   * twice for one touch: on confirming, and again when the finger lifts.
   */
  onHoldingChange: (isHolding: boolean) => void;
}

/** Ends the call for a finger that stays. */
export function HangupButton({ size, iconSize, label, onConfirm, onHoldingChange }: HangupButtonProps) {
  const { sheet, icon, hotIcon } = useImmersiveStyles(createStyles);
  const [isTouched, setIsTouched] = useState(false);
  const { progress, beginHold, cancelHold } = useHoldToConfirm(onConfirm, onHoldingChange);
  // Progress stays 0 until the first tick after 50 ms, so the touch lights the button at once.
  // Progress alone lights it for a hold that began through `onActivate`, without a touch.
  const isHot = isTouched || progress > 0;
  return (
    <View>
      <AnalyticsPressable
        {...heldProps({
          onPressIn() {
            setIsTouched(true);
            beginHold();
          },
          // Lifting the finger also comes after a confirmed hold, when cancelling has no timer
          // left to clear. `onActivate` below has no release to wait for, so it works as a switch:
          // once to start, and again to cancel while progress shows.
          onPressOut() {
            setIsTouched(false);
            cancelHold();
          },
          onActivate: progress > 0 ? cancelHold : beginHold,
        })}
        accessibilityRole="button"
        accessibilityLabel={label}
        hitSlop={8}
        style={[
          sheet.button,
          { width: size, height: size, borderRadius: size / 2 },
          isHot && sheet.hotButton,
        ]}
      >
        <PhoneOff size={iconSize} color={isHot ? hotIcon : icon} />
      </AnalyticsPressable>
      {progress > 0 && (
        <>
          <ProgressRing side={size + 12} progress={progress} />
          <View style={[sheet.tipBand, { bottom: size + 14 }]}>
            <View style={sheet.tip}>
              <ControlText numberOfLines={1} style={sheet.tipText}>
                {label}
              </ControlText>
            </View>
          </View>
        </>
      )}
    </View>
  );
}

/** Closes clockwise, from the top. */
function ProgressRing({ side, progress }: { side: number; progress: number }) {
  // Leaves room for the stroke, half of which lies outside the radius. For a side of 60 the radius
  // is 28, and the stroke ends at 29.5, just within the 30 there are.
  const r = side / 2 - 2;
  // One dash as long as the whole circle, pushed back by the part not yet held. With a radius of
  // 28 the length is about 176, so at a progress of 0.25 the offset is 132 and a quarter shows.
  const length = 2 * Math.PI * r;
  return (
    <View style={styles.ring}>
      <Svg width={side} height={side}>
        <Circle
          cx={side / 2}
          cy={side / 2}
          r={r}
          fill="none"
          stroke="#f43f5e"
          strokeWidth={3}
          strokeLinecap="round"
          strokeDasharray={`${length}`}
          strokeDashoffset={length * (1 - progress)}
          transform={`rotate(-90 ${side / 2} ${side / 2})`}
        />
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({
  ring: { position: "absolute", top: -6.5, left: -6.5, pointerEvents: "none" },
});

const createStyles = (palette: VoiceImmersiveColors, isDark: boolean) => ({
  icon: palette.h1HangupIcon ?? (isDark ? "rgba(203,213,225,0.8)" : palette.hangupIcon),
  hotIcon: palette.hangupTipText,
  sheet: StyleSheet.create({
    button: {
      alignItems: "center",
      justifyContent: "center",
      borderWidth: 1.5,
      borderColor: "transparent",
      backgroundColor: palette.dockCircleBg ?? (isDark ? "rgba(255,255,255,0.045)" : palette.chipBg),
    },
    hotButton: { borderColor: "rgba(251,113,133,0.7)", backgroundColor: "rgba(244,63,94,0.15)" },
    tipBand: {
      position: "absolute",
      left: -100,
      right: -100,
      alignItems: "center",
      pointerEvents: "none",
    },
    tip: {
      paddingHorizontal: 12,
      paddingVertical: 6,
      borderRadius: radius.full,
      borderWidth: 1,
      borderColor: "rgba(244,63,94,0.3)",
      backgroundColor: palette.hangupTipBg,
    },
    tipText: { fontSize: 11, color: palette.hangupTipText },
  }),
});
