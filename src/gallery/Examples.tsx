/*
 * Lays out the gallery's pages: `ExamplePage` is the scrolling column, and inside it each
 * `Examples` puts a title above a card of controls.
 */
import type { ReactNode } from "react";
import { View } from "react-native";
import { spacing } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { SectionTitle } from "@/ui/controls/SectionTitle";
import { Screen } from "@/ui/Screen";

interface ExamplesProps {
  title: string;
  /** Side by side as far as there is room. */
  row?: boolean;
  /** The children bring their own distance, as settings rows do. */
  list?: boolean;
  children: ReactNode;
}

/**
 * The gap is 0 for a list, `spacing.sm` for a row and 12 otherwise. `list` is asked first, so it
 * decides the gap when both are set, while the row's direction and wrapping still apply.
 */
export function Examples({ title, row = false, list = false, children }: ExamplesProps) {
  return (
    <View>
      <SectionTitle style={{ marginBottom: spacing.sm }}>{title}</SectionTitle>
      <AppCard
        style={[
          { gap: list ? 0 : row ? spacing.sm : 12 },
          list && { paddingVertical: spacing.xs },
          row && { flexDirection: "row", flexWrap: "wrap", alignItems: "center" },
        ]}
      >
        {children}
      </AppCard>
    </View>
  );
}

export function ExamplePage({ children, footer }: { children: ReactNode; footer?: ReactNode }) {
  return (
    <Screen scroll column footer={footer} contentStyle={{ gap: spacing.lg, paddingVertical: spacing.lg }}>
      {children}
    </Screen>
  );
}
