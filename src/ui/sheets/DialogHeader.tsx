import { StyleSheet, View } from "react-native";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { CloseButton } from "@/ui/controls/CloseButton";
import { Text } from "@/ui/controls/Text";

interface DialogHeaderProps {
  title: string;
  onClose: () => void;
}

/** Stands above the list of a dialog. */
export function DialogHeader({ title, onClose }: DialogHeaderProps) {
  const { colors } = useTheme();
  return (
    <View style={[styles.header, { borderColor: colors.border }]}>
      <Text weight="semibold" accessibilityRole="header" style={styles.title}>
        {title}
      </Text>
      <CloseButton size={20} color="textTertiary" onPress={onClose} />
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
