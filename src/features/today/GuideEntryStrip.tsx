import CalendarCheck from "lucide-react-native/icons/calendar-check";
import ChevronRight from "lucide-react-native/icons/chevron-right";
import Sparkles from "lucide-react-native/icons/sparkles";
import X from "lucide-react-native/icons/x";
import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { MessageKey } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useWindowSize } from "@/platform/windowSize";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { TASK_TILE } from "./taskTile";

/** How far the learner is: new, with a plan already, or half through the guide. */
export type GuideEntryVariant = "meet" | "hasPlan" | "inProgress";
/** By itself, in a card among other things, or as a tile like the tasks. */
export type GuideEntryForm = "strip" | "inCard" | "taskCard";

export interface GuideEntryStripProps {
  variant: GuideEntryVariant;
  form?: GuideEntryForm;
  onOpen: () => void;
  onSkip: () => void;
  skipping?: boolean;
  /** No space above the tile. */
  flush?: boolean;
}

const INVITATIONS: Record<GuideEntryVariant, MessageKey> = {
  meet: "today_guide_strip_meet",
  hasPlan: "today_guide_strip_has_plan",
  inProgress: "today_guide_strip_in_progress",
};

/** Invites to the guide, where the learner sets up everything in one go. */
export function GuideEntryStrip({ form = "strip", variant, ...entry }: GuideEntryStripProps) {
  const { t } = useMobileCoreI18n();
  const isShort = form !== "strip" && variant === "meet";
  const title = t(isShort ? "ios_home_guide_title" : INVITATIONS[variant]);
  const subtitle = isShort ? t("ios_home_guide_subtitle") : undefined;
  if (form === "taskCard") return <GuideTile title={title} subtitle={subtitle} {...entry} />;
  return <GuideRow title={title} subtitle={subtitle} isStrip={form === "strip"} {...entry} />;
}

interface GuideTexts {
  title: string;
  subtitle?: string;
}

function GuideTile({ title, subtitle, onOpen, flush }: GuideTexts & Omit<GuideEntryStripProps, "variant">) {
  const { colors } = useTheme();
  const { fontScale } = useWindowSize();
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={title}
      onPress={onOpen}
      style={dimsWhenPressed(
        [
          TASK_TILE,
          {
            minHeight: 68 * Math.max(1, fontScale),
            marginTop: flush ? 0 : TASK_TILE.marginTop,
            paddingVertical: 12,
            backgroundColor: colors.surface,
          },
        ],
        0.6,
      )}
    >
      <View style={styles.mark}>
        <CalendarCheck size={18} color={colors.accent} />
      </View>
      <View style={styles.tileTexts}>
        <Text weight="bold">{title}</Text>
        {subtitle ? (
          <Text size="sm" color="textSecondary" numberOfLines={3}>
            {subtitle}
          </Text>
        ) : null}
      </View>
      <ChevronRight size={18} color={colors.textTertiary} />
    </AnalyticsPressable>
  );
}

function GuideRow({
  title,
  subtitle,
  isStrip,
  onOpen,
  onSkip,
  skipping = false,
}: GuideTexts & { isStrip: boolean } & Omit<GuideEntryStripProps, "variant">) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const themed = useThemedStyles(createStyles);
  return (
    <View style={[styles.row, isStrip ? themed.strip : themed.inCard]}>
      {isStrip ? (
        <Sparkles size={14} color={colors.accent} />
      ) : (
        <CalendarCheck size={16} color={colors.accent} />
      )}
      <AnalyticsPressable
        accessibilityRole="button"
        onPress={onOpen}
        style={dimsWhenPressed(styles.rowTexts)}
      >
        <Text size="sm" weight={isStrip ? "regular" : "semibold"} lineFactor={1.4}>
          {title}
        </Text>
        {subtitle ? (
          <Text size="xs" color="textSecondary" lineFactor={1.4}>
            {subtitle}
          </Text>
        ) : null}
      </AnalyticsPressable>
      <AnalyticsPressable
        accessibilityRole="button"
        hitSlop={6}
        onPress={onOpen}
        style={dimsWhenPressed(styles.link)}
      >
        <Text size="sm" weight="bold" color="accentDark">{`${t("today_guide_strip_cta")} ›`}</Text>
      </AnalyticsPressable>
      <AnalyticsPressable
        accessibilityRole="button"
        accessibilityLabel={t("today_guide_strip_skip")}
        accessibilityState={{ disabled: skipping }}
        disabled={skipping}
        hitSlop={8}
        onPress={onSkip}
        style={dimsWhenPressed([styles.link, skipping && styles.skipping])}
      >
        <X size={14} color={colors.textTertiary} />
      </AnalyticsPressable>
    </View>
  );
}

const styles = StyleSheet.create({
  mark: { width: 22, alignItems: "center" },
  tileTexts: { flex: 1, gap: 4 },
  row: { flexDirection: "row", alignItems: "center", gap: spacing.sm },
  rowTexts: { flex: 1, gap: 2, borderRadius: radius.xs },
  link: { borderRadius: radius.xs },
  skipping: { opacity: 0.5 },
});

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    strip: {
      paddingHorizontal: 14,
      paddingVertical: 10,
      borderRadius: radius.lg,
      backgroundColor: colors.accentSubtle,
    },
    inCard: {
      paddingVertical: 12,
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderBottomColor: colors.border,
    },
  });
