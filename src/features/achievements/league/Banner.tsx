import type { LucideIcon } from "lucide-react-native";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { hitSlopForSize } from "@/theme/touch";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";

interface BannerProps {
  icon: LucideIcon;
  tone: "warning" | "info" | "plain";
  text: string;
  maxLines?: number;
  action?: { label: string; disabled: boolean; onPress: () => void };
}

const TONES: Record<BannerProps["tone"], { fill: keyof ThemeColors; ink: keyof ThemeColors }> = {
  warning: { fill: "warningSubtle", ink: "warningText" },
  info: { fill: "infoSubtle", ink: "infoText" },
  plain: { fill: "surface", ink: "gray500" },
};

export function Banner({ icon: Icon, tone, text, maxLines, action }: BannerProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { fill, ink } = TONES[tone];
  return (
    <View style={[styles.banner, { backgroundColor: colors[fill] }]}>
      <Icon size={18} color={colors[ink]} />
      <Text size="sm" weight="medium" color={ink} numberOfLines={maxLines} style={styles.text}>
        {text}
      </Text>
      {action && (
        <AnalyticsPressable
          accessibilityRole="button"
          disabled={action.disabled}
          hitSlop={hitSlopForSize(24)}
          onPress={action.onPress}
          style={dimsWhenPressed(styles.action)}
        >
          <ControlText style={styles.actionText}>{action.label}</ControlText>
        </AnalyticsPressable>
      )}
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    banner: {
      flexDirection: "row",
      alignItems: "center",
      gap: 10,
      paddingHorizontal: 14,
      paddingVertical: 12,
      borderRadius: 14,
    },
    text: { flex: 1 },
    action: { minHeight: 24, justifyContent: "center" },
    actionText: { fontSize: 14, fontWeight: "700", color: colors.accentDark },
  });
