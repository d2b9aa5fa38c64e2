import Flag from "lucide-react-native/icons/flag";
import Sparkles from "lucide-react-native/icons/sparkles";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import Svg, { Circle } from "react-native-svg";
import type { GamificationLevel } from "@/features/progress/profileApi";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { clampPercent, resolveLocalizedText } from "./badges/catalogue";
import { LevelMedallion } from "./LevelMedallion";
import { LevelTasks } from "./LevelTasks";
import { VoyageBar } from "./VoyageBar";

const white = (opacity: number) => `rgba(255,255,255,${opacity})`;

/** The level, the way to the next one, and the tasks that a breakthrough asks for. */
export function LevelCard({ level }: { level: GamificationLevel }) {
  const { t, locale } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const [isOpen, setIsOpen] = useState(false);
  const { currentLevel, isBreakthrough, nextBreakthroughPreview: preview } = level;
  const slogan = resolveLocalizedText(level.breakthroughSloganI18n, locale);
  const tasks = { isOpen, onToggle: () => setIsOpen(!isOpen) };

  return (
    <View style={styles.card}>
      <Ripples />
      <View style={styles.identity}>
        <View style={styles.names}>
          <View style={styles.tagLine}>
            <View style={styles.dot} />
            <Text style={styles.level}>Lv.{currentLevel}</Text>
            <Text numberOfLines={1} style={styles.kind}>
              {t(isBreakthrough ? "user_level_kind_breakthrough" : "user_level_kind_experience")}
            </Text>
          </View>
          <Text accessibilityRole="header" numberOfLines={2} style={styles.title}>
            {resolveLocalizedText(level.currentTitleI18n, locale, level.currentTitleName)}
          </Text>
          {slogan ? (
            <Text numberOfLines={2} style={styles.slogan}>
              {slogan}
            </Text>
          ) : null}
        </View>
        <LevelMedallion
          level={currentLevel}
          size={MEDALLION}
          palette={{ disc: "#C9E8D5", ring: "#FFFFFF", glyph: colors.achievementsLevelBg }}
        />
      </View>
      <Voyage level={level} />
      {isBreakthrough && level.tasks.length > 0 ? (
        <LevelTasks
          {...tasks}
          icon={<Sparkles size={14} color="#FDE68A" />}
          title={t("user_breakthrough_tasks", {
            required: level.requiredCount || level.totalTaskCount,
            completed: level.completedTaskCount,
            total: level.totalTaskCount,
          })}
          tasks={level.tasks}
        />
      ) : null}
      {preview && !isBreakthrough ? <Preview {...tasks} preview={preview} /> : null}
    </View>
  );
}

function Voyage({ level }: { level: GamificationLevel }) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const { nextLevel, nextLevelRepairCardReward: cards } = level;
  const { current, target } = level.xpProgress;
  if (target <= 0) return <Text style={styles.hint}>{t("user_top_level_reached")}</Text>;

  const missing = Math.max(0, target - current).toLocaleString();
  const reward =
    cards > 0 &&
    `${t("user_level_reward_label")} ${t("user_level_reward_repair_cards", { cards: cards.toLocaleString() })}`;
  return (
    <View style={{ gap: spacing.sm }}>
      <View style={styles.milesLine}>
        <Text style={styles.milesLabel}>{t("user_level_growth_progress")}</Text>
        <Text numberOfLines={1} adjustsFontSizeToFit style={styles.miles}>
          {current.toLocaleString()} / {target.toLocaleString()} {t("core_unit_xp")}
        </Text>
      </View>
      <VoyageBar percent={clampPercent((current / target) * 100)} />
      {nextLevel > 0 ? (
        <Text numberOfLines={2} style={styles.hint}>
          {[t("user_level_xp_to_next", { xp: missing, level: nextLevel }), reward]
            .filter(Boolean)
            .join(" · ")}
        </Text>
      ) : null}
    </View>
  );
}

interface PreviewProps {
  preview: NonNullable<GamificationLevel["nextBreakthroughPreview"]>;
  isOpen: boolean;
  onToggle: () => void;
}

/** What the next breakthrough will ask for. */
function Preview({ preview, ...slot }: PreviewProps) {
  const { t, locale } = useMobileCoreI18n();
  const { level, totalTaskCount, completedTaskCount, tasks } = preview;
  const required = preview.requiredCount || totalTaskCount;
  const remaining = Math.max(0, required - completedTaskCount);
  return (
    <LevelTasks
      {...slot}
      icon={<Flag size={14} color={white(0.85)} />}
      title={t("user_breakthrough_preview_title", {
        level,
        title: resolveLocalizedText(preview.titleI18n, locale, preview.titleName),
        required,
        total: totalTaskCount,
      })}
      tasks={tasks}
      hint={
        remaining > 0
          ? t("user_breakthrough_preview_hint", { count: remaining, level })
          : t("user_breakthrough_preview_done", { level })
      }
    />
  );
}

const MEDALLION = 72;
/** From the medallion's middle to the card's edges. */
const MIDDLE = spacing.lg + MEDALLION / 2;
const RINGS = [
  [58, 0.18],
  [88, 0.14],
  [124, 0.1],
  [168, 0.065],
  [220, 0.03],
] as const;
const WIDEST = 221;

/** Rings in the water make the medallion the middle of the card. */
const Ripples = () => (
  <View aria-hidden style={rippleStyles.water}>
    <Svg width={2 * WIDEST} height={2 * WIDEST}>
      {RINGS.map(([size, opacity]) => (
        <Circle
          key={size}
          cx={WIDEST}
          cy={WIDEST}
          r={size}
          fill={white(opacity / 5)}
          stroke={white(opacity)}
        />
      ))}
    </Svg>
  </View>
);

const rippleStyles = StyleSheet.create({
  water: {
    position: "absolute",
    top: MIDDLE - WIDEST,
    right: MIDDLE - WIDEST,
    pointerEvents: "none",
  },
});

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    card: {
      gap: spacing.md,
      padding: spacing.lg,
      borderRadius: radius.xxl,
      borderCurve: "continuous",
      overflow: "hidden",
      backgroundColor: colors.achievementsLevelBg,
    },
    identity: { flexDirection: "row", alignItems: "flex-start", gap: spacing.md },
    names: { flex: 1, gap: 6 },
    tagLine: { flexDirection: "row", alignItems: "center", gap: 6 },
    dot: { width: 7, height: 7, borderRadius: 3.5, backgroundColor: colors.achievementsLevelFill },
    level: { fontSize: 12, fontWeight: typography.fontWeight.bold, letterSpacing: 0.4, color: "#FFFFFF" },
    kind: {
      flexShrink: 1,
      fontSize: 11,
      fontWeight: typography.fontWeight.semibold,
      color: white(0.62),
    },
    title: {
      fontSize: 28,
      lineHeight: 34,
      fontWeight: typography.fontWeight.bold,
      letterSpacing: -0.2,
      color: "#FFFFFF",
    },
    slogan: { fontSize: 12, lineHeight: 18, color: white(0.7) },
    // On the narrowest phones the count has a line of its own.
    milesLine: {
      flexDirection: "row",
      flexWrap: "wrap",
      alignItems: "baseline",
      justifyContent: "space-between",
      columnGap: spacing.sm,
    },
    milesLabel: { fontSize: 12, fontWeight: typography.fontWeight.semibold, color: white(0.78) },
    miles: {
      flexShrink: 1,
      fontSize: 14,
      fontWeight: typography.fontWeight.bold,
      fontVariant: ["tabular-nums"],
      color: "#FFFFFF",
    },
    hint: { fontSize: 12, lineHeight: 17, color: white(0.72) },
  });
