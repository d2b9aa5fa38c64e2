import Swords from "lucide-react-native/icons/swords";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { hitSlopForSize } from "@/theme/touch";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { BoxingGlove } from "@/ui/drawings/BoxingGlove";
import type { Cheerable, Tone } from "./cheers";

export const CHEER_COLOR = "#DB2777";
export const CHALLENGE_COLOR = "#D97706";

const SIZE = 26;

interface EncourageBtnProps {
  person: Cheerable;
  onCheer: (person: Cheerable) => void;
}

/** Opens the stickers; once one was sent today, it says so. */
export function EncourageBtn({ person, onCheer }: EncourageBtnProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  if (person.isCheered) return <Cheered />;
  const isChallenge = person.tone === "tease";
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={t(isChallenge ? "leaderboard_challenge" : "leaderboard_cheer")}
      hitSlop={hitSlopForSize(SIZE)}
      onPress={() => onCheer(person)}
      style={dimsWhenPressed([
        styles.circle,
        { borderWidth: 1.5, borderColor: isChallenge ? "#FDE68A" : colors.border },
      ])}
    >
      <ToneIcon tone={person.tone} size={14} color={isChallenge ? CHALLENGE_COLOR : "#9CA3AF"} />
    </AnalyticsPressable>
  );
}

export function Cheered() {
  const { t } = useMobileCoreI18n();
  return (
    <View
      accessible
      accessibilityRole="image"
      accessibilityLabel={t("leaderboard_cheered")}
      style={[styles.circle, { backgroundColor: CHEER_COLOR }]}
    >
      <BoxingGlove size={14} color="#FFFFFF" />
    </View>
  );
}

export const ToneIcon = ({ tone, ...look }: { tone: Tone; size: number; color: string }) =>
  tone === "tease" ? <Swords {...look} /> : <BoxingGlove {...look} />;

const styles = StyleSheet.create({
  circle: {
    width: SIZE,
    height: SIZE,
    alignItems: "center",
    justifyContent: "center",
    borderRadius: SIZE / 2,
  },
});
