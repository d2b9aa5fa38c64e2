import type { ReactNode } from "react";
import type { StyleProp, TextStyle } from "react-native";
import { spacing } from "@/theme/tokens";
import { Text } from "./Text";

interface SectionTitleProps {
  children: ReactNode;
  style?: StyleProp<TextStyle>;
}

/** The heading above a card or a group. */
export function SectionTitle({ children, style }: SectionTitleProps) {
  return (
    <Text
      size="sm"
      weight="semibold"
      color="textSecondary"
      accessibilityRole="header"
      style={[{ marginBottom: spacing.xs }, style]}
    >
      {children}
    </Text>
  );
}
