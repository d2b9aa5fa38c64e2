/*
 * Offers a clue as a folded entry and, once it is tapped, shows the words on a paper below. One
 * boolean holds the whole state: it starts closed, the press sets it, and nothing here sets it
 * back. The same flag swaps the entry's second text, takes away the chevron, disables the press
 * and mounts the paper. The paper adds a line with the badge's name if a tier of it is already
 * held.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import Svg, { Path } from "react-native-svg";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { Bracketed } from "@/features/achievements/Bracketed";
import { badgeName } from "@/features/achievements/badges/catalogue";
import type { BadgeLine } from "@/features/progress/badges";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { LiveView } from "@/platform/liveRegion";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";

/** A clue that the new level has brought; a tap opens it, for good. */
export function UnfoldedClue({ line, clue }: { line: BadgeLine; clue: string }) {
  const { t, locale } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  // Lives in the component alone, so a fresh mount begins folded again. Once true it is also what
  // disables the entry, and no second press can reach the setter.
  const [isOpen, setIsOpen] = useState(false);
  return (
    <View style={styles.block}>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityState={{ expanded: isOpen, disabled: isOpen }}
        disabled={isOpen}
        onPress={() => setIsOpen(true)}
        style={dimsWhenPressed(styles.entry)}
      >
        <FoldedMap />
        <View style={{ flex: 1, gap: 2 }}>
          <Text size="xs" weight="bold">
            {t("user_levelup_chart_title")}
          </Text>
          <Text size="xs" color="textSecondary" numberOfLines={2}>
            {t(isOpen ? "user_levelup_chart_pinned" : "user_levelup_chart_sub")}
          </Text>
        </View>
        {!isOpen && (
          <Text aria-hidden size="lg" color="textTertiary">
            ›
          </Text>
        )}
      </AnalyticsPressable>
      {isOpen && (
        <LiveView style={styles.paper}>
          <Bracketed words={clue} size="sm" lineFactor={1.5} />
          {line.currentTier > 0 && (
            <Text size="xs" weight="semibold" style={{ color: "#34D399" }}>
              {t("user_levelup_chart_already", { name: badgeName(line, locale) })}
            </Text>
          )}
        </LiveView>
      )}
    </View>
  );
}

/**
 * Drawn in a box of 40 by 34 and shown at 30 by 26, so everything shrinks to three quarters: the
 * outline of 1.6 comes out at about 1.2. The first path is the sheet with its zigzag edges, the
 * second a dashed route across it.
 */
const FoldedMap = () => (
  <Svg width={30} height={26} viewBox="0 0 40 34">
    <Path
      d="M3 6L13 3L27 6L37 3V28L27 31L13 28L3 31Z"
      fill="rgba(14,26,46,0.9)"
      stroke="#38BDF8"
      strokeWidth={1.6}
      strokeLinejoin="round"
    />
    <Path
      d="M8 22Q14 12 21 16T33 10"
      fill="none"
      stroke="#0EA5E9"
      strokeWidth={1.3}
      strokeDasharray="3 2.5"
    />
  </Svg>
);

/**
 * The dashed blue border is the same in every theme; the fills and the paper's border follow the
 * colors handed in.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    block: { alignSelf: "stretch", gap: spacing.sm, marginTop: spacing.md },
    entry: {
      flexDirection: "row",
      alignItems: "center",
      gap: 12,
      padding: 12,
      borderRadius: 12,
      borderWidth: StyleSheet.hairlineWidth,
      borderStyle: "dashed",
      borderColor: "rgba(56,189,248,0.5)",
      backgroundColor: colors.surfaceSunken,
    },
    paper: {
      gap: 6,
      padding: 12,
      borderRadius: 12,
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: colors.border,
      backgroundColor: colors.surfaceSunken,
    },
  });
