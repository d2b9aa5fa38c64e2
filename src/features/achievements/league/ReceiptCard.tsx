import type { LucideIcon } from "lucide-react-native";
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { Text } from "@/ui/controls/Text";
import { DialogCard, DialogText } from "@/ui/sheets/DialogCard";

interface ReceiptCardProps {
  visible: boolean;
  title: string;
  button: string;
  /** Another receipt is on its way. */
  acking: boolean;
  onAck: () => void;
  /** Reaches to the edges of the card. */
  picture?: ReactNode;
  children: ReactNode;
}

/** Tells how something ended. Only its button closes it, and the back key, which does the same. */
export function ReceiptCard({ visible, title, button, acking, onAck, picture, children }: ReceiptCardProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  return (
    <DialogCard
      visible={visible}
      title={title}
      onClose={() => {
        if (!acking) onAck();
      }}
      style={styles.card}
    >
      <DialogText contentContainerStyle={styles.content}>
        {picture}
        <View style={styles.texts}>{children}</View>
      </DialogText>
      <AppButton
        title={button}
        disabled={acking}
        onPress={onAck}
        style={[styles.button, acking && styles.waiting]}
        containerStyle={styles.bar}
        textStyle={{ color: colors.onAccent }}
      />
    </DialogCard>
  );
}

interface PillProps {
  icon?: LucideIcon;
  tone: "success" | "warning";
  text: string;
}

export function Pill({ icon: Icon, tone, text }: PillProps) {
  const { colors } = useTheme();
  const ink = tone === "success" ? "successText" : "warningText";
  return (
    <View style={[pillStyle.pill, { backgroundColor: colors[`${tone}Subtle`] }]}>
      {Icon && <Icon size={16} color={colors[ink]} />}
      <Text size="xs" weight="bold" color={ink} style={{ flexShrink: 1 }}>
        {text}
      </Text>
    </View>
  );
}

const pillStyle = StyleSheet.create({
  pill: {
    maxWidth: "100%",
    flexDirection: "row",
    alignItems: "center",
    gap: 6,
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: radius.full,
  },
});

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: { maxWidth: 320, overflow: "hidden" },
    content: { paddingBottom: spacing.md },
    texts: { alignItems: "center", gap: 12, paddingHorizontal: 20, paddingTop: spacing.md },
    button: { marginHorizontal: 20, marginBottom: 20 },
    waiting: { opacity: 0.6 },
    bar: { borderRadius: 26, backgroundColor: colors.accent },
  });
