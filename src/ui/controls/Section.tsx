import type { ReactNode } from "react";
import { View } from "react-native";
import { spacing } from "@/theme/tokens";
import { SectionTitle } from "./SectionTitle";
import { Text } from "./Text";

interface SectionProps {
  title: string;
  /** A line below the title. */
  hint?: string;
  children: ReactNode;
}

/** A heading with what stands under it. */
export function Section({ title, hint, children }: SectionProps) {
  return (
    <View style={{ gap: spacing.sm }}>
      <View style={{ gap: 2, marginHorizontal: spacing.xs }}>
        <SectionTitle style={{ marginBottom: 0 }}>{title}</SectionTitle>
        {hint ? (
          <Text size="xs" color="textSecondary" lineFactor={1.5}>
            {hint}
          </Text>
        ) : null}
      </View>
      {children}
    </View>
  );
}
