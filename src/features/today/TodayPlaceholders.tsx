import RefreshCw from "lucide-react-native/icons/refresh-cw";
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useWindowSize } from "@/platform/windowSize";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { PressableScale } from "@/ui/controls/PressableScale";
import { Skeleton } from "@/ui/controls/Skeleton";
import { Text } from "@/ui/controls/Text";
import { TASK_LINE_HEIGHT } from "./TaskLine";
import { TASK_TILE } from "./taskTile";

const PLACEHOLDER_LINES = [1, 2, 3];
/** of one line in the size of the heading */
const HEADER_HEIGHT = 27;

/** Stands in the place of today's plan until it is known, tile for tile. */
export function TodayTaskCardSkeleton({
  guideEntry,
  isStill,
}: {
  guideEntry?: ReactNode;
  isStill?: boolean;
}) {
  const styles = useThemedStyles(createStyles);
  const { fontScale } = useWindowSize();
  const scale = Math.max(1, fontScale);
  const bar = { borderRadius: 6, isStill };
  return (
    <View>
      <View style={[styles.header, { height: HEADER_HEIGHT * scale }]}>
        <Skeleton {...bar} width={104} height={17} />
        <Skeleton {...bar} width={56} height={14} borderRadius={7} />
      </View>
      {guideEntry}
      {PLACEHOLDER_LINES.map((line) => (
        <View key={line} style={[styles.tile, { height: TASK_LINE_HEIGHT * scale }]}>
          <Skeleton {...bar} width={22} height={22} borderRadius={11} />
          <View style={styles.lineTexts}>
            <Skeleton {...bar} width="58%" height={14} />
            <Skeleton {...bar} width="36%" height={11} />
          </View>
        </View>
      ))}
    </View>
  );
}

/** Stands in the place of the week in the first picture. */
export function StreakWeekSkeleton() {
  const styles = useThemedStyles(createStyles);
  return (
    <View style={styles.week}>
      <Skeleton isStill width={112} height={17} borderRadius={6} />
    </View>
  );
}

interface TodayCardNoticeProps {
  title: string;
  message: string;
  onRetry?: () => void;
  guideEntry?: ReactNode;
}

/** Says why there is no plan to show. */
export function TodayCardNotice({ title, message, onRetry, guideEntry }: TodayCardNoticeProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <View style={[styles.card, styles.notice]}>
      <Text accessibilityRole="header" weight="extrabold" numberOfLines={1}>
        {title}
      </Text>
      {guideEntry}
      <Text size="sm" color="textTertiary" style={styles.message}>
        {message}
      </Text>
      {onRetry ? (
        <PressableScale
          accessibilityRole="button"
          accessibilityLabel={t("core_retry")}
          scaleTo={0.98}
          hitSlop={12}
          onPress={onRetry}
          style={styles.retry}
          containerStyle={styles.retryContent}
        >
          <RefreshCw size={14} color={colors.accentDark} />
          <Text size="sm" weight="semibold" color="accentDark">
            {t("core_retry")}
          </Text>
        </PressableScale>
      ) : null}
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      paddingHorizontal: 24,
      paddingVertical: 16,
      borderRadius: 20,
      backgroundColor: colors.surface,
    },
    header: { flexDirection: "row", alignItems: "center", justifyContent: "space-between" },
    tile: { ...TASK_TILE, backgroundColor: colors.surface },
    lineTexts: { flex: 1, gap: 6 },
    week: { height: 104, padding: 18, borderRadius: 20, backgroundColor: colors.surface },
    notice: { gap: 12 },
    message: { lineHeight: 20 },
    retry: { alignSelf: "flex-start" },
    retryContent: { flexDirection: "row", alignItems: "center", gap: 6 },
  });
