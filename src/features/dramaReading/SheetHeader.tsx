/*
 * Lays out the top of a sheet: the caller's content on the left and a close button on the right,
 * which only calls `onClose` and leaves the closing to the owner.
 */
import X from "lucide-react-native/icons/x";
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { IconTouchTarget } from "@/ui/controls/IconTouchTarget";

/** What a sheet is about, and the way out of it. */
export function SheetHeader({ onClose, children }: { onClose: () => void; children: ReactNode }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  return (
    <View style={styles.header}>
      <View style={styles.texts}>{children}</View>
      <IconTouchTarget
        accessibilityLabel={t("core_close")}
        onPress={onClose}
        style={{ backgroundColor: colors.controlFill }}
      >
        <X size={20} color={colors.textSecondary} />
      </IconTouchTarget>
    </View>
  );
}

/**
 * `texts` takes the width that the button leaves, so long content wraps, and the button stays at
 * the top.
 */
const styles = StyleSheet.create({
  header: {
    flexDirection: "row",
    alignItems: "flex-start",
    gap: spacing.md,
    paddingTop: spacing.md,
    paddingHorizontal: spacing.lg,
  },
  texts: { flex: 1, gap: 6 },
});
