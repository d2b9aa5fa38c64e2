import RefreshCw from "lucide-react-native/icons/refresh-cw";
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { PressableScale } from "@/ui/controls/PressableScale";
import { Skeleton } from "@/ui/controls/Skeleton";
import { Text } from "@/ui/controls/Text";
import { TASK_LINE_HEIGHT } from "./TaskLine";

const PLACEHOLDER_LINES = [1, 2, 3];

/** Stands in the place of today's plan until it is known. */
export function TodayTaskCardSkeleton({ guideEntry }: { guideEntry?: ReactNode }) {
  const styles = useThemedStyles(createStyles);
  return (
    <View style={styles.card}>
      <View style={styles.header}>
        <Bar width={72} height={17} />
        <Bar width={56} height={14} borderRadius={7} />
      </View>
      {guideEntry}
      {PLACEHOLDER_LINES.map((line) => (
        <View key={line} style={[styles.line, line > 1 && styles.divided]}>
          <Bar width={22} height={22} borderRadius={11} />
          <View style={styles.lineTexts}>
            <Bar width="58%" height={14} />
            <Bar width="36%" height={11} />
          </View>
          <Bar width={54} height={26} borderRadius={13} />
        </View>
      ))}
    </View>
  );
}

const Bar = (bar: React.ComponentProps<typeof Skeleton>) => <Skeleton borderRadius={6} {...bar} />;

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
    line: { height: TASK_LINE_HEIGHT, flexDirection: "row", alignItems: "center", gap: 12 },
    divided: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
    lineTexts: { flex: 1, gap: 6 },
    notice: { gap: 12 },
    message: { lineHeight: 20 },
    retry: { alignSelf: "flex-start" },
    retryContent: { flexDirection: "row", alignItems: "center", gap: 6 },
  });
