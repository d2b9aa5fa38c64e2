import ChevronLeft from "lucide-react-native/icons/chevron-left";
import X from "lucide-react-native/icons/x";
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";

interface DrawerHeaderProps {
  title?: string;
  actions?: ReactNode;
  /** Centred between its neighbours on phones, beside the left one on tablets. */
  centred: boolean;
  /** A button appears for each of the two that is given. */
  onBack?: () => void;
  onClose?: () => void;
}

export function DrawerHeader({ title, actions, centred, onBack, onClose }: DrawerHeaderProps) {
  const { colors } = useTheme();
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  return (
    <View style={styles.header}>
      {onBack ? (
        <HeaderButton label={t("core_voice_back_label")} onPress={onBack}>
          <ChevronLeft size={22} color={colors.accent} />
        </HeaderButton>
      ) : centred ? (
        <View style={styles.spacer} />
      ) : null}
      {title ? (
        <Text
          weight="semibold"
          accessibilityRole="header"
          numberOfLines={1}
          style={centred ? styles.centredTitle : styles.title}
        >
          {title}
        </Text>
      ) : (
        <View style={styles.title} />
      )}
      <View style={styles.actions}>
        {actions}
        {onClose ? (
          <HeaderButton label={t("core_close")} onPress={onClose}>
            <X size={22} color={colors.textSecondary} />
          </HeaderButton>
        ) : null}
      </View>
    </View>
  );
}

interface HeaderButtonProps {
  label: string;
  onPress: () => void;
  children: ReactNode;
}

function HeaderButton({ label, onPress, children }: HeaderButtonProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={label}
      hitSlop={12}
      onPress={onPress}
      style={dimsWhenPressed(styles.button)}
    >
      {children}
    </AnalyticsPressable>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    header: {
      flexDirection: "row",
      alignItems: "center",
      minHeight: 52,
      paddingVertical: spacing.sm,
      paddingHorizontal: spacing.md,
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderBottomColor: colors.border,
    },
    spacer: { width: 36 },
    centredTitle: { flex: 1, marginHorizontal: spacing.sm, textAlign: "center" },
    title: { flex: 1, marginLeft: spacing.xs },
    actions: {
      flexDirection: "row",
      alignItems: "center",
      justifyContent: "flex-end",
      gap: spacing.xs,
      minWidth: 36,
    },
    button: {
      width: 36,
      height: 36,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: radius.md,
    },
  });
