import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { MIC_DENIED_TEXT } from "@/audio/recorder/useMicrophonePermission";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { Text } from "@/ui/controls/Text";
import { useVoiceImmersiveColors } from "./immersivePalette";

interface MicPermissionNoticeProps {
  /** Not given where there are no settings to open. */
  onOpenSettings?: () => void;
  /** "immersive" in a call, which has colours of its own */
  tone?: "default" | "immersive";
  align?: "left" | "center";
}

/** Says that the microphone is off, and leads to where it can be allowed. */
export function MicPermissionNotice({
  onOpenSettings,
  tone = "default",
  align = "left",
}: MicPermissionNoticeProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const palette = useVoiceImmersiveColors();
  const isImmersive = tone === "immersive";
  const isCentred = align === "center";
  const ink = isImmersive ? palette.dangerText : colors.dangerText;
  const label = t("core_voice_open_settings");

  return (
    <View style={isCentred ? styles.centred : styles.column}>
      <Text size="sm" style={{ color: ink }} align={isCentred ? "center" : undefined}>
        {t(MIC_DENIED_TEXT)}
      </Text>
      {onOpenSettings ? (
        <AnalyticsPressable
          accessibilityRole="button"
          accessibilityLabel={label}
          onPress={onOpenSettings}
          style={[
            styles.button,
            isImmersive ? { backgroundColor: palette.danger } : styles.outlined,
            !isImmersive && { borderColor: ink },
          ]}
        >
          <ControlText style={[styles.label, { color: isImmersive ? palette.onDanger : ink }]}>
            {label}
          </ControlText>
        </AnalyticsPressable>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { alignItems: "flex-start", gap: spacing.xs },
  centred: { alignItems: "center", gap: spacing.sm, paddingHorizontal: spacing.lg },
  button: {
    minWidth: 44,
    minHeight: 44,
    justifyContent: "center",
    alignItems: "center",
    paddingHorizontal: spacing.md,
    borderRadius: radius.sm,
  },
  outlined: { borderWidth: 1 },
  label: { fontSize: typography.fontSize.sm, fontWeight: typography.fontWeight.semibold },
});
