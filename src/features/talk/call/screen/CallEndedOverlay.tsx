import PhoneOff from "lucide-react-native/icons/phone-off";
import { StyleSheet, View } from "react-native";
import { VOICE_IMMERSIVE_LAYERS } from "@/features/talk/call/immersiveLayout";
import { useVoiceImmersiveColors } from "@/features/talk/call/immersivePalette";
import type { MessageKey } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import type { CallEnd } from "./useCallEnd";

type Ended = Exclude<CallEnd, "none">;

const TITLES: Record<Ended, MessageKey> = {
  manual: "core_voice_user_hangup_title",
  audio: "voice_error_audio_failed",
  idle: "core_voice_idle_hangup_title",
  tutor: "core_voice_idle_hangup_title",
};

interface CallEndedOverlayProps {
  end: Ended;
  iconSize: number;
  plateSize: number;
  titleSize: number;
}

/** Says for a moment who has hung up. */
export function CallEndedOverlay({ end, iconSize, plateSize, titleSize }: CallEndedOverlayProps) {
  const { t } = useMobileCoreI18n();
  const palette = useVoiceImmersiveColors();
  const plate = { width: plateSize, height: plateSize, borderRadius: plateSize / 2 };
  return (
    <View style={[styles.overlay, { backgroundColor: palette.endedScrim }]}>
      <View style={[styles.plate, plate, { backgroundColor: palette.endedIconBg }]}>
        <PhoneOff size={iconSize} color={palette.textPrimary} />
      </View>
      <Text
        weight="bold"
        align="center"
        accessibilityRole="alert"
        style={{ color: palette.textPrimary, fontSize: titleSize }}
      >
        {t(TITLES[end])}
      </Text>
      {end === "idle" && (
        <Text align="center" style={{ color: palette.textSecondary, fontSize: 15 }}>
          {t("core_voice_idle_hangup_reason")}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  overlay: {
    ...StyleSheet.absoluteFill,
    // A board or the plan must not hide it.
    zIndex: VOICE_IMMERSIVE_LAYERS.dock,
    alignItems: "center",
    justifyContent: "center",
    gap: spacing.md,
    paddingHorizontal: spacing.xl,
    pointerEvents: "none",
  },
  plate: { alignItems: "center", justifyContent: "center" },
});
