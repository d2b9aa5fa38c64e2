/*
 * Draws a horizontally scrolling strip of tabs, one for each entry of `MINE_FILTERS`. It holds no
 * selection itself: a press reports the filter through `onSelect`, and the mark moves once the
 * parent passes a new `active`.
 */
import { ScrollView, StyleSheet, View } from "react-native";
import {
  type ArticlesTabKey,
  FILTER_LABELS,
  MINE_FILTERS,
  type MineFilter,
} from "@/features/articles/articleTabs";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useDeviceClass } from "@/theme/deviceClass";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { SCREEN_PADDING_H, spacing, typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { PressableScale } from "@/ui/controls/PressableScale";

interface FilterChipsProps {
  /**
   * Typed as a tab key rather than a filter: when it equals none of the filters, no chip is marked
   * as selected.
   */
  active: ArticlesTabKey;
  onSelect: (filter: MineFilter) => void;
}

/** Narrows the learner's own articles down. */
export function FilterChips({ active, onSelect }: FilterChipsProps) {
  const { t } = useMobileCoreI18n();
  const { isPhone } = useDeviceClass();
  const styles = useThemedStyles(createStyles);
  return (
    <ScrollView
      horizontal
      accessibilityRole="tablist"
      showsHorizontalScrollIndicator={false}
      style={[styles.strip, !isPhone && styles.centred]}
      contentContainerStyle={styles.chips}
    >
      {MINE_FILTERS.map((filter) => {
        // Drives the accessibility state, the label and the bar alike, so what is seen and what is
        // announced agree.
        const isActive = filter === active;
        return (
          <PressableScale
            key={filter}
            accessibilityRole="tab"
            accessibilityState={{ selected: isActive }}
            accessibilityLabel={t(FILTER_LABELS[filter])}
            scaleTo={0.96}
            onPress={() => onSelect(filter)}
            containerStyle={styles.chip}
          >
            <ControlText style={[styles.label, isActive && styles.activeLabel]}>
              {t(FILTER_LABELS[filter])}
            </ControlText>
            <View style={[styles.bar, isActive && styles.activeBar]} />
          </PressableScale>
        );
      })}
    </ScrollView>
  );
}

/**
 * The strip's negative top margin cancels the chips' vertical padding of the same size. With
 * `flexGrow: 1` and `space-between` the chips spread over the width while they fit, and scroll
 * with at least 20 between them when they don't. Off phones the strip stops at 560: in a parent
 * 1000 wide, 220 stay free on either side. The bar is laid out under every chip and merely
 * coloured under the active one, so selecting adds no height.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    strip: { flexGrow: 0, marginTop: -spacing.xs, marginBottom: spacing.xs },
    centred: { width: "100%", maxWidth: 560, alignSelf: "center" },
    // What scrolls is cut off at its edge: the focus is drawn about a chip.
    chips: {
      flexGrow: 1,
      justifyContent: "space-between",
      gap: 20,
      paddingVertical: spacing.xs,
      paddingHorizontal: SCREEN_PADDING_H,
    },
    chip: { minHeight: 44, alignItems: "center", justifyContent: "center", gap: 5 },
    label: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.medium,
      color: colors.textSecondary,
    },
    activeLabel: { fontWeight: typography.fontWeight.bold, color: colors.accentDark },
    bar: { width: 20, height: 3, borderRadius: 2 },
    activeBar: { backgroundColor: colors.accent },
  });
