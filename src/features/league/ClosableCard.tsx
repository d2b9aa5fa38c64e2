import X from "lucide-react-native/icons/x";
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { IconTouchTarget } from "@/ui/controls/IconTouchTarget";
import { Text } from "@/ui/controls/Text";
import { DialogCard } from "@/ui/sheets/DialogCard";

interface ClosableCardProps {
  visible: boolean;
  title: string;
  icon?: ReactNode;
  maxWidth: number;
  onClose: () => void;
  children: ReactNode;
}

/** A sheet to read in. It closes by its cross, beside the card, and by the back key. */
export function ClosableCard({ title, icon, maxWidth, children, ...window }: ClosableCardProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <DialogCard {...window} title={title} closesOutside edge={spacing.md} style={{ maxWidth }}>
      <View style={styles.header}>
        {icon}
        <Text size="lg" weight="bold" accessibilityRole="header" style={{ flex: 1 }}>
          {title}
        </Text>
        <IconTouchTarget accessibilityLabel={t("core_close")} onPress={window.onClose}>
          <View style={styles.cross}>
            <X size={18} color={colors.gray500} />
          </View>
        </IconTouchTarget>
      </View>
      {children}
    </DialogCard>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    header: {
      flexDirection: "row",
      alignItems: "center",
      gap: spacing.sm,
      paddingLeft: spacing.md,
      paddingRight: 6,
      paddingTop: 10,
      paddingBottom: 6,
    },
    cross: {
      width: 36,
      height: 36,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 18,
      backgroundColor: colors.controlFill,
    },
  });
