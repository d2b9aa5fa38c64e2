import Check from "lucide-react-native/icons/check";
import ChevronLeft from "lucide-react-native/icons/chevron-left";
import UserRound from "lucide-react-native/icons/user-round";
import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { CallDurationText } from "@/features/talk/call/CallDurationText";
import { useImmersiveLayout, VOICE_IMMERSIVE_LAYERS } from "@/features/talk/call/immersiveLayout";
import { useVoiceImmersiveColors } from "@/features/talk/call/immersivePalette";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { spacing } from "@/theme/tokens";

/** Leaves the call for the screen below it. */
export function CallBackButton({ onPress }: { onPress: () => void }) {
  const { t } = useMobileCoreI18n();
  const { textPrimary } = useVoiceImmersiveColors();
  const { top } = useSafeAreaInsets();
  const { headerPaddingX, navBackBtnSize: size, navBackIconSize: icon } = useImmersiveLayout();
  const left = Math.max(0, Math.round(headerPaddingX - (size - icon) / 2 - icon / 3));
  return (
    <View style={[styles.bar, { top: top + spacing.sm, left }]}>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={t("core_voice_back_label")}
        hitSlop={12}
        onPress={onPress}
        style={[styles.centred, { width: size, height: size }]}
      >
        <ChevronLeft size={icon} color={textPrimary} />
      </AnalyticsPressable>
    </View>
  );
}

/** How long ago the call was put through. It runs on, unseen, while a lost connection comes back. */
export function CallTimer({ isSeen }: { isSeen: boolean }) {
  const { timer } = useVoiceImmersiveColors();
  const { top } = useSafeAreaInsets();
  const { headerPaddingX, navBackBtnSize, fontScale } = useImmersiveLayout();
  const text = { color: timer, fontSize: Math.round(14 * fontScale), lineHeight: navBackBtnSize };
  return (
    <View
      style={[
        styles.bar,
        styles.timer,
        { top: top + spacing.sm, paddingHorizontal: headerPaddingX },
        !isSeen && styles.away,
      ]}
    >
      <CallDurationText active style={[styles.time, text]} />
    </View>
  );
}

interface AvatarToggleProps {
  isOn: boolean;
  onPress: () => void;
}

/** Shows the tutor as a figure, or as a wave. */
export function AvatarToggle({ isOn, onPress }: AvatarToggleProps) {
  const { t } = useMobileCoreI18n();
  const palette = useVoiceImmersiveColors();
  const { top } = useSafeAreaInsets();
  const { headerPaddingX: right, navBackBtnSize: height } = useImmersiveLayout();
  return (
    <View style={[styles.bar, styles.centred, { top: top + spacing.sm, right, height }]}>
      <AnalyticsPressable
        accessibilityRole="switch"
        accessibilityLabel={t("voice_avatar_toggle_label")}
        accessibilityState={{ checked: isOn }}
        hitSlop={8}
        onPress={onPress}
        style={[
          styles.chip,
          styles.centred,
          { borderColor: palette.chipBorder, backgroundColor: palette.chipBg },
        ]}
      >
        <UserRound size={18} color={isOn ? palette.textPrimary : palette.pttHint} />
        {isOn ? (
          <View style={[styles.badge, styles.centred, { borderColor: palette.background }]}>
            <Check size={8} strokeWidth={4} color="#FFFFFF" />
          </View>
        ) : (
          <View
            style={[styles.strike, { borderColor: palette.background, backgroundColor: palette.pttHint }]}
          />
        )}
      </AnalyticsPressable>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    position: "absolute",
    zIndex: VOICE_IMMERSIVE_LAYERS.navigation,
    elevation: VOICE_IMMERSIVE_LAYERS.navigation,
  },
  centred: { alignItems: "center", justifyContent: "center" },
  timer: { left: 0, right: 0, alignItems: "center", pointerEvents: "none" },
  away: { display: "none" },
  time: { fontWeight: "500", fontVariant: ["tabular-nums"], textAlign: "center" },
  chip: { width: 36, height: 36, borderRadius: 18, borderWidth: 1 },
  badge: {
    position: "absolute",
    right: -2,
    bottom: -2,
    width: 13,
    height: 13,
    borderRadius: 6.5,
    borderWidth: 1.5,
    backgroundColor: "#00B86C",
  },
  strike: {
    position: "absolute",
    width: 24,
    height: 4.5,
    borderRadius: 2.25,
    borderWidth: 1.5,
    transform: [{ rotate: "45deg" }],
  },
});
