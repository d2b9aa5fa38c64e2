/*
 * Gives the search cards their common frame: a bordered card with an optional heading, and a thin
 * line to part what stands inside. The card spaces its children itself, so they need no outer
 * margins.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { AppCard } from "@/ui/controls/AppCard";
import { Text } from "@/ui/controls/Text";

interface ResultCardProps {
  /**
   * Without a title, or with an empty one, the whole heading row is left out, and `beside` with
   * it.
   */
  title?: string;
  /** At the title's right. */
  beside?: ReactNode;
  children: ReactNode;
}

/** What a search has found, or what it says about that. */
export function ResultCard({ title, beside, children }: ResultCardProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <AppCard style={styles.card}>
      {title ? (
        <View style={styles.head}>
          <Text size="sm" weight="bold" color="textSecondary" accessibilityRole="header" style={styles.title}>
            {title}
          </Text>
          {beside}
        </View>
      ) : null}
      {children}
    </AppCard>
  );
}

/** Between two finds of one card. */
export function Divider() {
  // As a direct child of the card, or inside a fragment, the line gets the card's gap of 14 on
  // both sides.
  const styles = useThemedStyles(createStyles);
  return <View style={styles.divider} />;
}

/**
 * `hairlineWidth` is the thinnest line the platform draws, so its size depends on the screen's
 * density.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      gap: 14,
      padding: 18,
      borderRadius: 24,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: colors.border,
    },
    head: { flexDirection: "row", alignItems: "center", gap: 8 },
    title: { flex: 1 },
    divider: { height: StyleSheet.hairlineWidth, backgroundColor: colors.border },
  });
