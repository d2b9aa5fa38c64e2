import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { LAYOUT_MAX_WIDTHS } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { BottomSheet } from "@/ui/sheets/BottomSheet";
import { SheetScroll } from "@/ui/sheets/SheetScroll";
import { CardFooter } from "./CardFooter";

/** Of each group, on the page. */
const MEMORY_CHIP_PREVIEW_COUNT = 3;

/** What the tutor took along from the latest conversations. */
export function MemoryCard({ topics, weakItems }: { topics: string[]; weakItems: string[] }) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const [isOpen, setIsOpen] = useState(false);
  const open = () => setIsOpen(true);
  const title = t("profile_memory_title");
  const groups = [
    { label: t("profile_memory_topics"), items: topics, weak: false },
    { label: t("profile_memory_weak_items"), items: weakItems, weak: true },
  ].filter(({ items }) => items.length > 0);

  return (
    <AppCard style={styles.card}>
      <View style={styles.header}>
        <Text weight="semibold" accessibilityRole="header" style={styles.title}>
          {title}
        </Text>
        <Text size="xs" weight="medium" color="gray500" style={styles.tag}>
          {t("profile_memory_tag")}
        </Text>
      </View>
      {groups.map(({ label, items, weak }) => {
        const rest = items.length - MEMORY_CHIP_PREVIEW_COUNT;
        return (
          <View key={label} style={styles.group}>
            <Text size="xs" weight="semibold" color="gray500">
              {label}
            </Text>
            <View style={styles.chips}>
              <MemoryChips items={items.slice(0, MEMORY_CHIP_PREVIEW_COUNT)} weak={weak} />
              {rest > 0 ? (
                <MoreChip count={rest} label={`${label} · ${t("core_view_all")}`} onPress={open} />
              ) : null}
            </View>
          </View>
        );
      })}
      {groups.length > 0 ? (
        <CardFooter source={t("profile_memory_source")} title={title} onOpen={open} />
      ) : (
        <Text size="sm" color="gray500">
          {t("profile_memory_empty")}
        </Text>
      )}
      <BottomSheet
        visible={isOpen}
        onClose={() => setIsOpen(false)}
        title={title}
        backgroundColor={colors.surface}
        maxWidth={LAYOUT_MAX_WIDTHS.sheetPopup}
        maxHeightRatio={0.8}
      >
        <SheetScroll contentContainerStyle={styles.sheet}>
          {groups.map(({ label, items, weak }) => (
            <View key={label} style={styles.group}>
              <Text size="sm" weight="semibold" color="gray500">
                {`${label} (${items.length})`}
              </Text>
              <View style={styles.chips}>
                <MemoryChips items={items} weak={weak} />
              </View>
            </View>
          ))}
          <Text size="xs" color="gray500" lineFactor={1.4}>
            {t("profile_memory_footnote")}
          </Text>
        </SheetScroll>
      </BottomSheet>
    </AppCard>
  );
}

const MemoryChips = ({ items, weak }: { items: string[]; weak: boolean }) =>
  [...new Set(items)].map((text) => <MemoryChip key={text} text={text} weak={weak} />);

function MemoryChip({ text, weak }: { text: string; weak: boolean }) {
  const styles = useThemedStyles(createStyles);
  return (
    <View style={[styles.chip, weak && styles.weak]}>
      <Text size="sm" color={weak ? "dangerText" : "textPrimary"}>
        {text}
      </Text>
    </View>
  );
}

function MoreChip({ count, label, onPress }: { count: number; label: string; onPress: () => void }) {
  const styles = useThemedStyles(createStyles);
  const more = `+${count}`;
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={label}
      hitSlop={8}
      onPress={onPress}
      style={dimsWhenPressed([styles.chip, styles.more])}
    >
      <ControlText style={styles.moreText}>{more}</ControlText>
    </AnalyticsPressable>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: { gap: 12 },
    header: { flexDirection: "row", alignItems: "center", gap: spacing.sm },
    title: { flex: 1 },
    tag: {
      paddingHorizontal: 10,
      paddingVertical: 4,
      borderRadius: radius.full,
      overflow: "hidden",
      backgroundColor: colors.controlFill,
    },
    group: { gap: spacing.sm },
    chips: { flexDirection: "row", flexWrap: "wrap", gap: spacing.sm },
    chip: {
      maxWidth: "100%",
      minHeight: 32,
      justifyContent: "center",
      paddingHorizontal: 12,
      paddingVertical: 5,
      borderRadius: radius.lg,
      backgroundColor: colors.controlFill,
    },
    weak: { backgroundColor: colors.dangerSubtle },
    more: {
      borderWidth: 1,
      borderStyle: "dashed",
      borderColor: colors.gray400,
      backgroundColor: "transparent",
    },
    moreText: { fontSize: typography.fontSize.sm, color: colors.textPrimary },
    sheet: { gap: spacing.md, paddingHorizontal: spacing.lg },
  });
