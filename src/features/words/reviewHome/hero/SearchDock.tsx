import Search from "lucide-react-native/icons/search";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useBottomBarGuard } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, shadows, spacing, typography } from "@/theme/tokens";
import { MIN_TOUCH_SIZE } from "@/theme/touch";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { HeroFade } from "@/ui/HeroFade";
import { PageContainer } from "@/ui/PageContainer";

export const DOCK_HEIGHT = MIN_TOUCH_SIZE + 4;
const FADE_HEIGHT = 32;

/** The way to the search, always at hand. */
export function SearchDock({ onPress }: { onPress: () => void }) {
  const { t } = useMobileCoreI18n();
  const { colors, isDark } = useTheme();
  const styles = useThemedStyles(createStyles);
  const bottom = spacing.md + useBottomBarGuard();
  return (
    <View style={[styles.dock, { paddingBottom: bottom }]}>
      {/* No half letters show between the field and the edge. */}
      <View style={[styles.ground, { height: bottom + DOCK_HEIGHT / 2 }]}>
        <View style={styles.fade}>
          <HeroFade from={`${colors.background}00`} to={colors.background} height={FADE_HEIGHT} />
        </View>
      </View>
      <PageContainer inset style={styles.passing}>
        <AnalyticsPressable
          accessibilityRole="search"
          accessibilityLabel={t("search_placeholder")}
          onPress={onPress}
          style={dimsWhenPressed([styles.field, isDark && styles.darkEdge], 0.85)}
        >
          <Search size={20} color={colors.accent} />
          <ControlText numberOfLines={1} style={styles.placeholder}>
            {t("search_placeholder")}
          </ControlText>
        </AnalyticsPressable>
      </PageContainer>
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    dock: { position: "absolute", right: 0, bottom: 0, left: 0, pointerEvents: "box-none" },
    ground: {
      position: "absolute",
      right: 0,
      bottom: 0,
      left: 0,
      backgroundColor: colors.background,
      pointerEvents: "none",
    },
    fade: { position: "absolute", right: 0, bottom: "100%", left: 0, height: FADE_HEIGHT },
    passing: { pointerEvents: "box-none" },
    field: {
      minHeight: DOCK_HEIGHT,
      flexDirection: "row",
      alignItems: "center",
      gap: 12,
      paddingHorizontal: 18,
      borderRadius: radius.full,
      backgroundColor: colors.surface,
      ...shadows.md,
    },
    darkEdge: { borderWidth: StyleSheet.hairlineWidth, borderColor: colors.border },
    placeholder: { flexShrink: 1, fontSize: typography.fontSize.md, color: colors.textSecondary },
  });
