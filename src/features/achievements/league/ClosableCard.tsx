import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { spacing } from "@/theme/tokens";
import { CloseButton } from "@/ui/controls/CloseButton";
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
  return (
    <DialogCard {...window} title={title} closesOutside edge={spacing.md} style={{ maxWidth }}>
      <View style={styles.header}>
        {icon}
        <Text size="lg" weight="bold" accessibilityRole="header" style={{ flex: 1 }}>
          {title}
        </Text>
        <CloseButton
          size={36}
          iconSize={18}
          color="gray500"
          fill="controlFill"
          onPress={window.onClose}
          style={styles.close}
        />
      </View>
      {children}
    </DialogCard>
  );
}

const styles = StyleSheet.create({
  header: {
    flexDirection: "row",
    alignItems: "center",
    gap: spacing.sm,
    paddingLeft: spacing.md,
    paddingRight: 6,
    paddingTop: 10,
    paddingBottom: 6,
  },
  close: { margin: 4 },
});
