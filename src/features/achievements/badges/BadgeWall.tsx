import { Image } from "expo-image";
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { buildChartClues } from "@/features/achievements/chart/clues";
import type { BadgeCategorySeries, BadgeLine, BadgeZone } from "@/features/progress/badges";
import type { GamificationProfile } from "@/features/progress/profileApi";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useWithoutHastyTaps } from "@/platform/touch/hastyTaps";
import type { ThemeColors } from "@/theme/colors";
import { useDeviceClass } from "@/theme/deviceClass";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { MIN_TOUCH_SIZE } from "@/theme/touch";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { OrvoPicture } from "@/ui/drawings/OrvoPicture";
import { EmptyState } from "@/ui/EmptyState";
import { BadgeLineModalV2 } from "./BadgeLineModalV2";
import { EventTile, GrowthTile, HiddenTile } from "./BadgeTile";
import { ChartStrip } from "./ChartStrip";
import { BADGE_ZONE_SHORT_KEY } from "./catalogue";
import { HiddenBadgeCardModal } from "./HiddenBadgeCardModal";
import { linesOfZone, wallLines, wallZones } from "./wallLines";

/** So many badges show while the wall is folded. */
const PREVIEWED = 3;

/** The learner's medals: the first few, or all of a zone. */
export function BadgeWall({ profile }: { profile: GamificationProfile }) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const { isPhone } = useDeviceClass();
  const [zone, setZone] = useState<BadgeZone>("growth");
  const [isUnfolded, setIsUnfolded] = useState(false);
  const [failed, setFailed] = useState<ReadonlySet<string>>(new Set());
  // The badge stays known while its window fades away.
  const [opened, setOpened] = useState({ code: "", isOpen: false });
  usePicturesAhead(profile);

  const open = (code: string) => setOpened({ code, isOpen: true });
  const close = () => setOpened(({ code }) => ({ code, isOpen: false }));
  const selectZone = (next: BadgeZone) => {
    setZone(next);
    close();
  };

  const lines = wallLines(profile);
  const shown = isUnfolded ? linesOfZone(lines, zone) : linesOfZone(lines, "growth").slice(0, PREVIEWED);
  const clues = zone === "hidden" ? buildChartClues(shown, profile.level.currentLevel) : [];
  const openLine = lines.find(({ badgeCode }) => badgeCode === opened.code);
  const openSeries = openLine && seriesOf(openLine, profile.badgeCategorySeries);
  const isHidden = openLine?.zone === "hidden";
  const tile = (line: BadgeLine, place: number) => {
    const { badgeCode } = line;
    const shared = {
      line,
      hasFailed: failed.has(badgeCode),
      onOpen: () => open(badgeCode),
      onFail: () => setFailed((before) => (before.has(badgeCode) ? before : new Set(before).add(badgeCode))),
    };
    if (!isUnfolded || zone === "growth") {
      return <GrowthTile {...shared} isPreview={!isUnfolded} />;
    }
    if (zone === "hidden") return <HiddenTile {...shared} place={place} />;
    return <EventTile {...shared} />;
  };

  return (
    <View style={{ gap: spacing.sm }}>
      <View style={styles.header}>
        <ControlText accessibilityRole="header" style={styles.title}>
          {t("achievement_subtab_mine")}
        </ControlText>
        <ControlText style={styles.count}>
          {t("user_badge_unlocked_count", {
            count: lines.filter(({ currentTier }) => currentTier > 0).length,
          })}
        </ControlText>
      </View>
      {isUnfolded ? <ZoneChips zones={wallZones(lines)} selected={zone} onSelect={selectZone} /> : null}
      {isUnfolded && shown.length === 0 ? (
        <View style={styles.empty}>
          <EmptyState title={t("user_badge_zone_empty")} />
        </View>
      ) : (
        <Grid key={String(isUnfolded)}>
          {shown.map((line, place) => (
            <Cell key={line.badgeCode}>{tile(line, place)}</Cell>
          ))}
          {isUnfolded || isPhone ? null : (
            <View aria-hidden style={styles.orvo}>
              <OrvoPicture name="medal" size={168} />
            </View>
          )}
        </Grid>
      )}
      {isUnfolded && zone === "hidden" && shown.length > 0 ? (
        clues.length > 0 ? (
          <ChartStrip clues={clues} />
        ) : (
          <ControlText style={styles.hint}>
            {t("user_badge_hidden_hint", { count: shown.length })}
          </ControlText>
        )
      ) : null}
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityState={{ expanded: isUnfolded }}
        onPress={() => setIsUnfolded(!isUnfolded)}
        style={dimsWhenPressed(styles.toggle, 0.6)}
      >
        <ControlText style={styles.toggleText}>
          {isUnfolded ? t("core_collapse") : `${t("user_badge_view_all")} →`}
        </ControlText>
      </AnalyticsPressable>
      <BadgeLineModalV2
        visible={opened.isOpen && !isHidden && Boolean(openSeries)}
        line={openLine}
        series={openSeries}
        onClose={close}
      />
      <HiddenBadgeCardModal
        visible={opened.isOpen}
        lines={zone === "hidden" ? shown : []}
        activeCode={opened.isOpen && isHidden ? opened.code : undefined}
        onChangeCode={open}
        onClose={close}
      />
    </View>
  );
}

/** The tiers of a badge, or at least those of its category. */
const seriesOf = ({ badgeCode, category }: BadgeLine, all: BadgeCategorySeries[]) =>
  all.find((series) => (series.badgeCode || series.categoryKey) === badgeCode) ??
  all.find(({ categoryKey }) => categoryKey === category);

/** Unfolding the wall, or another zone, shows pictures that are there already. */
function usePicturesAhead({ badgeLines, badgeCategorySeries }: GamificationProfile) {
  const [urls] = useState(() => {
    const tiers = badgeCategorySeries.flatMap(({ items }) => items);
    return [...new Set([...badgeLines, ...tiers].flatMap(({ imageUrl }) => imageUrl || []))];
  });
  useEffect(() => {
    if (urls.length > 0) Image.prefetch(urls, "memory-disk").catch(() => {});
  }, [urls]);
}

interface ZoneChipsProps {
  zones: BadgeZone[];
  selected: BadgeZone;
  onSelect: (zone: BadgeZone) => void;
}

function ZoneChips({ zones, selected, onSelect }: ZoneChipsProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  return (
    <View style={styles.chips}>
      {zones.map((zone) => (
        <AnalyticsPressable
          key={zone}
          accessibilityRole="button"
          accessibilityState={{ selected: zone === selected }}
          hitSlop={5}
          onPress={() => onSelect(zone)}
          style={dimsWhenPressed([styles.chip, zone === selected && styles.selectedChip])}
        >
          <ControlText style={[styles.chipText, zone === selected && styles.selectedChipText]}>
            {t(BADGE_ZONE_SHORT_KEY[zone])}
          </ControlText>
        </AnalyticsPressable>
      ))}
    </View>
  );
}

/** Comes to lie where the button was that has unfolded it. */
const Grid = ({ children }: { children: React.ReactNode }) => (
  <View {...useWithoutHastyTaps()} style={gridStyles.grid}>
    {children}
  </View>
);

function Cell({ children }: { children: React.ReactNode }) {
  const { isTablet, isLargeTablet } = useDeviceClass();
  const inRow = isLargeTablet ? 6 : isTablet ? 5 : 3;
  return <View style={[gridStyles.cell, { width: `${100 / inRow}%` }]}>{children}</View>;
}

const gridStyles = StyleSheet.create({
  grid: { flexDirection: "row", flexWrap: "wrap", margin: -spacing.xs },
  cell: { padding: spacing.xs },
});

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    header: {
      flexDirection: "row",
      alignItems: "baseline",
      justifyContent: "space-between",
      marginBottom: 2,
    },
    title: { fontSize: 20, fontWeight: typography.fontWeight.bold, color: colors.textPrimary },
    count: { fontSize: 12, fontWeight: typography.fontWeight.semibold, color: colors.textSecondary },
    chips: { flexDirection: "row", flexWrap: "wrap", gap: spacing.sm, marginBottom: spacing.sm },
    chip: {
      minHeight: 34,
      justifyContent: "center",
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.sm,
      borderWidth: StyleSheet.hairlineWidth,
      borderRadius: radius.full,
      borderColor: colors.border,
      backgroundColor: colors.surface,
    },
    selectedChip: { borderColor: "transparent", backgroundColor: colors.accentSubtle },
    chipText: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.semibold,
      color: colors.textSecondary,
    },
    selectedChipText: { color: colors.accentDark },
    empty: {
      minHeight: 180,
      borderWidth: 1,
      borderStyle: "dashed",
      borderRadius: radius.md,
      borderColor: colors.border,
      overflow: "hidden",
    },
    // He made the medal himself, and looks at the badges.
    orvo: { flex: 1, alignItems: "center", justifyContent: "center", transform: [{ scaleX: -1 }] },
    hint: { fontSize: 12, color: colors.textSecondary },
    toggle: {
      minHeight: MIN_TOUCH_SIZE,
      alignSelf: "center",
      justifyContent: "center",
      paddingHorizontal: spacing.md,
    },
    toggleText: {
      fontSize: typography.fontSize.sm,
      fontWeight: typography.fontWeight.semibold,
      color: colors.accent,
    },
  });
