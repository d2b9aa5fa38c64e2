/*
 * Draws the common frame of the pod dialogs: a card with a title row, a close button and a
 * scrolling body. It keeps no state of its own; the caller decides whether it is there and removes
 * it when onClose is called.
 */
import X from "lucide-react-native/icons/x";
import type { ReactNode } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { LAYOUT_MAX_WIDTHS, useWindowDeviceClass } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { IconTouchTarget } from "@/ui/controls/IconTouchTarget";
import { Text } from "@/ui/controls/Text";
import { DialogCard } from "@/ui/sheets/DialogCard";

interface PodModalShellProps {
  /**
   * Goes to the card and is also drawn in the header, where it is cut to one line.
   */
  title: string;
  /**
   * Reached from the close button and also handed to the card, which is told to close on touches
   * outside.
   */
  onClose: () => void;
  children: ReactNode;
}

/** The card that every dialog about pods is in, for as long as it is there. */
export function PodModalShell({ title, onClose, children }: PodModalShellProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  // Tablets add the narrow style after the card style, so its maxWidth replaces the 100% there.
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
        <Text size="lg" weight="bold" accessibilityRole="header" numberOfLines={1} style={styles.title}>
          {title}
        </Text>
        <IconTouchTarget accessibilityLabel={t("core_close")} onPress={onClose} style={styles.close}>
          <View style={styles.disc}>
            <X size={18} color={colors.textSecondary} />
          </View>
        </IconTouchTarget>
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

/**
 * The card grows with its content up to 85% of the height available. The body does not grow beyond
 * its content but may shrink, so a short dialog stays small, while in a long one the body scrolls
 * and the header stays in view.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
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
    close: { marginLeft: spacing.sm },
    disc: {
      width: 36,
      height: 36,
      alignItems: "center",
      justifyContent: "center",
      borderRadius: 18,
      backgroundColor: colors.controlFill,
    },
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
