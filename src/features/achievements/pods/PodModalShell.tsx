import type { ReactNode } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { LAYOUT_MAX_WIDTHS, useWindowDeviceClass } from "@/theme/deviceClass";
import { radius, spacing } from "@/theme/tokens";
import { CloseButton } from "@/ui/controls/CloseButton";
import { Text } from "@/ui/controls/Text";
import { DialogCard } from "@/ui/sheets/DialogCard";

interface PodModalShellProps {
  title: string;
  onClose: () => void;
  children: ReactNode;
}

/** The card that every dialog about pods is in, for as long as it is there. */
export function PodModalShell({ title, onClose, children }: PodModalShellProps) {
  const { isTabletUp } = useWindowDeviceClass();
  return (
    <DialogCard
      title={title}
      onClose={onClose}
      closesOutside
      edge={spacing.md}
      style={[styles.card, isTabletUp && styles.narrow]}
    >
      <View style={styles.header}>
        <Text size="lg" weight="bold" accessibilityRole="header" numberOfLines={2} style={styles.title}>
          {title}
        </Text>
        <CloseButton size={36} iconSize={18} fill="controlFill" onPress={onClose} style={styles.close} />
      </View>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        style={styles.body}
        contentContainerStyle={styles.content}
      >
        {children}
      </ScrollView>
    </DialogCard>
  );
}

const styles = StyleSheet.create({
  card: { maxWidth: "100%", maxHeight: "85%", borderRadius: radius.xxl },
  narrow: { maxWidth: LAYOUT_MAX_WIDTHS.sheetNarrow },
  header: {
    flexDirection: "row",
    alignItems: "center",
    paddingTop: 12,
    paddingLeft: spacing.md,
    paddingRight: 12,
  },
  title: { flex: 1 },
  close: { margin: 4, marginLeft: 12 },
  // What scrolls keeps inside the card's corners.
  body: {
    flexGrow: 0,
    flexShrink: 1,
    borderBottomLeftRadius: radius.xxl,
    borderBottomRightRadius: radius.xxl,
    overflow: "hidden",
  },
  content: { paddingTop: spacing.xs, paddingHorizontal: spacing.md, paddingBottom: spacing.md },
});
