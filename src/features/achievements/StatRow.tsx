import { useNavigation } from "@react-navigation/native";
import BookMarked from "lucide-react-native/icons/book-marked";
import Flame from "lucide-react-native/icons/flame";
import { type ReactNode, useState } from "react";
import { type ColorValue, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { GamificationProfile } from "@/features/progress/profileApi";
import { CheckinCalendarModal } from "@/features/today/streak/CheckinCalendarModal";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { NauticalMileIcon } from "@/ui/drawings/NauticalMileIcon";
import { shortMiles, shortWords } from "./shortNumber";
import { VocabularyTrendModal } from "./trend/VocabularyTrendModal";

interface StatRowProps {
  profile: GamificationProfile;
  /** after a check-in or a repair */
  onProgress: () => void;
}

/** Three totals, each the way to what stands behind it. */
export function StatRow({ profile, onProgress }: StatRowProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const { navigate } = useNavigation();
  const [opened, setOpened] = useState<"calendar" | "trend">();
  const close = () => setOpened(undefined);
  const { xpTotal, currentStreakDays, familiarWords, masteredWords, vocabularyTotal } = profile;
  return (
    <View style={{ flexDirection: "row", gap: spacing.sm }}>
      <StatTile
        icon={<NauticalMileIcon size={14} color={colors.infoText} />}
        label={t("core_unit_xp")}
        value={shortMiles(xpTotal)}
        background={colors.infoSubtle}
        onPress={() => navigate("CurrencyGuide", { xpTotal })}
      />
      <StatTile
        icon={
          <Flame
            size={14}
            strokeWidth={2.2}
            color={currentStreakDays > 0 ? colors.achievementsStreakFlame : colors.textTertiary}
          />
        }
        label={t("user_streak")}
        value={currentStreakDays.toLocaleString()}
        background={colors.warningSubtle}
        onPress={() => setOpened("calendar")}
      />
      <StatTile
        icon={<BookMarked size={14} strokeWidth={2.2} color={colors.textSecondary} />}
        label={t("user_metric_vocabulary_total")}
        value={shortWords(vocabularyTotal)}
        onPress={() => setOpened("trend")}
      />
      <CheckinCalendarModal visible={opened === "calendar"} onClose={close} onCheckinSuccess={onProgress} />
      <VocabularyTrendModal
        visible={opened === "trend"}
        onClose={close}
        {...{ familiarWords, masteredWords, vocabularyTotal }}
      />
    </View>
  );
}

interface StatTileProps {
  icon: ReactNode;
  label: string;
  value: string;
  /** Without one the tile is a bordered surface. */
  background?: ColorValue;
  onPress: () => void;
}

function StatTile({ icon, label, value, background, onPress }: StatTileProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={`${label} ${value}`}
      onPress={onPress}
      style={dimsWhenPressed(
        [styles.tile, background ? { backgroundColor: background } : styles.surface],
        0.6,
      )}
    >
      {icon}
      <ControlText numberOfLines={2} style={styles.label}>
        {label}
      </ControlText>
      <ControlText numberOfLines={1} style={styles.value}>
        {value}
      </ControlText>
    </AnalyticsPressable>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    tile: {
      flex: 1,
      minHeight: 88,
      justifyContent: "space-between",
      gap: 6,
      paddingHorizontal: 10,
      paddingVertical: 12,
      borderRadius: 18,
    },
    surface: {
      backgroundColor: colors.surface,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: colors.border,
    },
    label: {
      fontSize: 11,
      lineHeight: 14,
      fontWeight: typography.fontWeight.semibold,
      color: colors.textSecondary,
    },
    value: {
      fontSize: 16,
      fontWeight: typography.fontWeight.bold,
      letterSpacing: -0.4,
      color: colors.textPrimary,
    },
  });
