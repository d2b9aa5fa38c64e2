import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { spacing } from "@/theme/tokens";
import { CloseButton } from "@/ui/controls/CloseButton";

/** What a sheet is about, and the way out of it. */
export function SheetHeader({ onClose, children }: { onClose: () => void; children: ReactNode }) {
  return (
    <View style={styles.header}>
      <View style={styles.texts}>{children}</View>
      <CloseButton fill="controlFill" onPress={onClose} />
    </View>
  );
}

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
