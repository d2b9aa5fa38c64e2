import Volume2 from "lucide-react-native/icons/volume-2";
import { StyleSheet } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme } from "@/theme/ThemeProvider";
import { hitSlopForSize } from "@/theme/touch";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { BubbleSpinner } from "@/ui/drawings/BubbleSpinner";
import type { Reader } from "./useReader";

interface SpeakButtonProps {
  /** Within the page. */
  id: string;
  text: string;
  reader: Reader;
  size?: number;
  /** The one button of the page that stands out. */
  filled?: boolean;
  ground?: keyof ThemeColors;
  onPress?: () => void;
}

/** Reads a text of the page aloud. While one is about to be heard, the others wait. */
export function SpeakButton({
  id,
  text,
  reader,
  size = 36,
  filled = false,
  ground = filled ? "accent" : "accentSubtle",
  onPress,
}: SpeakButtonProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const isBusy = reader.speakingId === id;
  const isWaiting = !isBusy && reader.speakingId !== "";
  const ink = filled ? colors.onAccent : colors.accentDark;
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={`${t("search_play_pronunciation")}: ${text}`}
      accessibilityState={{ busy: isBusy, disabled: isWaiting }}
      disabled={isBusy || isWaiting}
      hitSlop={hitSlopForSize(size)}
      onPress={onPress ?? (() => reader.speak(text, id))}
      style={dimsWhenPressed([
        styles.button,
        {
          width: size,
          height: size,
          borderRadius: size / 2,
          backgroundColor: colors[ground],
        },
        isWaiting && styles.waiting,
      ])}
    >
      {isBusy ? (
        <BubbleSpinner size={size / 2} color={ink} />
      ) : (
        <Volume2 size={size / 2 + (filled ? 0 : 1)} color={ink} />
      )}
    </AnalyticsPressable>
  );
}

const styles = StyleSheet.create({
  button: { alignItems: "center", justifyContent: "center" },
  waiting: { opacity: 0.5 },
});
