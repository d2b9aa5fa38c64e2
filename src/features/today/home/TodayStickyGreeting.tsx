/*
 * Puts the greeting, the user's name and an optional chip on one row inside a StickyHeroBar. It
 * keeps no state: its own three props are taken out and the rest go to the bar unchanged.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { PageContainer } from "@/ui/PageContainer";
import { StickyHeroBar, type StickyHeroBarProps } from "@/ui/StickyHeroBar";

interface TodayStickyGreetingProps extends StickyHeroBarProps {
  greeting: string;
  /**
   * When empty, the greeting stands alone, without a space after it.
   */
  userName: string;
  streakChip?: ReactNode;
}

/** The greeting stays at the top of Home once the hero has scrolled away. */
export function TodayStickyGreeting({ greeting, userName, streakChip, ...bar }: TodayStickyGreetingProps) {
  // The colour comes after the spread, so one among the passed props cannot replace it.
  return (
    <StickyHeroBar {...bar} color="homeHeroBg">
      <PageContainer>
        <View style={styles.row}>
          <Text weight="semibold" color="homeHeroText" numberOfLines={1} style={styles.greeting}>
            {userName ? `${greeting} ${userName}` : greeting}
          </Text>
          {streakChip}
        </View>
      </PageContainer>
    </StickyHeroBar>
  );
}

/**
 * The greeting may shrink and is held to one line, so a long name is cut before it pushes the chip
 * out.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 28,
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "space-between",
    gap: spacing.sm,
    paddingHorizontal: spacing.lg,
  },
  greeting: { flexShrink: 1 },
});
