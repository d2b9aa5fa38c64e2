/*
 * Draws the round trip's way out of a call, a chevron in the top left corner. It only reports the
 * tap; where that leads is up to the screen that uses it.
 */
import ChevronLeft from "lucide-react-native/icons/chevron-left";
import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useVoiceImmersiveColors } from "@/features/call/immersivePalette";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { spacing } from "@/theme/tokens";

/**
 * With 12 more on each side from the hit slop, a square of 64 takes the touch.
 */
const BUTTON = 40;
const ICON = 26;

/** Leaves the call for the screen below it. */
export function CallBackButton({ onPress }: { onPress: () => void }) {
  const { t } = useMobileCoreI18n();
  const { textPrimary } = useVoiceImmersiveColors();
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.bar, { top: top + spacing.sm }]}>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={t("core_voice_back_label")}
        hitSlop={12}
        onPress={onPress}
        style={styles.button}
      >
        <ChevronLeft size={ICON} color={textPrimary} />
      </AnalyticsPressable>
    </View>
  );
}

/**
 * The bar floats over the call and takes no room in its layout, hence the safe area inset added to
 * its top.
 */
const styles = StyleSheet.create({
  bar: { position: "absolute", left: 0, zIndex: 120 },
  button: { width: BUTTON, height: BUTTON, alignItems: "center", justifyContent: "center" },
});
