import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";

interface CardFooterProps {
  /** Where the content of the card comes from. */
  source: string;
  /** Of the sheet with all of it. */
  title: string;
  onOpen: () => void;
}

export function CardFooter({ source, title, onOpen }: CardFooterProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const link = `${t("core_view_all")} ›`;
  return (
    <View style={styles.footer}>
      <Text size="xs" color="gray500" lineFactor={1.4} style={styles.source}>
        {source}
      </Text>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={`${title} · ${t("core_view_all")}`}
        hitSlop={12}
        onPress={onOpen}
        style={dimsWhenPressed()}
      >
        <ControlText style={styles.link}>{link}</ControlText>
      </AnalyticsPressable>
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    footer: { flexDirection: "row", alignItems: "center", gap: spacing.md },
    source: { flex: 1 },
    link: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.semibold,
      color: colors.accentDark,
    },
  });
