/*
 * Lays out a part of the plan: a head with icon, title and an optional amount, and below it
 * whatever the caller passes as children.
 */
import type { LucideIcon } from "lucide-react-native";
import type { ComponentProps, ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { AppCard } from "@/ui/controls/AppCard";
import { Text } from "@/ui/controls/Text";
import { IconTile } from "./IconTile";

interface PlanCardProps {
  icon: LucideIcon;
  /**
   * Taken from IconTile's own props, so a tone added there is accepted here without a second list.
   */
  tone: ComponentProps<typeof IconTile>["tone"];
  title: string;
  /** How much, at the right. */
  amount?: ReactNode;
  /**
   * When given, the card drops its bottom padding, so the last child has to bring its own space.
   */
  children?: ReactNode;
}

/** One third of the plan. */
export const PlanCard = ({ icon, tone, title, amount, children }: PlanCardProps) => (
  <AppCard style={[styles.card, children ? styles.full : undefined]}>
    <View style={styles.head}>
      <IconTile icon={icon} tone={tone} />
      <Text weight="bold" accessibilityRole="header" style={styles.title}>
        {title}
      </Text>
      {typeof amount === "string" ? (
        <Text size="sm" weight="semibold" color="textSecondary" numberOfLines={1}>
          {amount}
        </Text>
      ) : (
        amount
      )}
    </View>
    {children}
  </AppCard>
);

const styles = StyleSheet.create({
  card: { gap: 12 },
  // The part that can be opened ends the card.
  full: { paddingBottom: 0 },
  head: { minHeight: 32, flexDirection: "row", alignItems: "center", gap: 10 },
  title: { flex: 1 },
});
