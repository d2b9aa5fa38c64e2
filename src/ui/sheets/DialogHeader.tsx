import X from "lucide-react-native/icons/x";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";

interface DialogHeaderProps {
  title: string;
  onClose: () => void;
}

/** Stands above the list of a dialog. */
export function DialogHeader({ title, onClose }: DialogHeaderProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  return (
    <View style={[styles.header, { borderColor: colors.border }]}>
      <Text weight="semibold" accessibilityRole="header" style={styles.title}>
        {title}
      </Text>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={t("core_close")}
        hitSlop={8}
        onPress={onClose}
        style={dimsWhenPressed()}
      >
        <X size={20} color={colors.textTertiary} />
      </AnalyticsPressable>
    </View>
  );
}

const styles = StyleSheet.create({
  header: {
    flexDirection: "row",
    alignItems: "center",
    gap: spacing.sm,
    paddingVertical: spacing.md,
    paddingHorizontal: 20,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  title: { flex: 1, fontSize: 17 },
});
