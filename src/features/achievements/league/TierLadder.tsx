import { StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { hitSlopForSize } from "@/theme/touch";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { DialogText } from "@/ui/sheets/DialogCard";
import { ClosableCard } from "./ClosableCard";
import { Stars } from "./Stars";
import { TIER_LADDER, TIER_THEMES, tierKeyOf, tierName } from "./tiers";

const STAR_PLACES = 3;

interface TierLadderProps {
  visible: boolean;
  currentTier: number;
  optOut: boolean;
  toggling: boolean;
  onToggleOptOut: (optOut: boolean) => void;
  onClose: () => void;
}

/** All tiers, and the way out of the league. */
export function TierLadder({
  visible,
  currentTier,
  optOut,
  toggling,
  onToggleOptOut,
  onClose,
}: TierLadderProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  return (
    <ClosableCard visible={visible} title={t("league_ladder_title")} maxWidth={380} onClose={onClose}>
      <DialogText contentContainerStyle={styles.content}>
        {TIER_LADDER.map((row) => (
          <TierRow key={row.tier} row={row} isCurrent={row.tier === currentTier} />
        ))}
        <Text size="xs" color="gray500" lineFactor={1.5} style={styles.note}>
          {t("league_ladder_note")}
        </Text>
        <View style={styles.optOut}>
          <Text size="sm" color="gray500" style={{ flex: 1 }}>
            {t(optOut ? "league_optout_off_short" : "league_optout_prompt")}
          </Text>
          <AnalyticsPressable
            accessibilityRole="button"
            disabled={toggling}
            hitSlop={hitSlopForSize(24)}
            onPress={() => onToggleOptOut(!optOut)}
            style={dimsWhenPressed(styles.toggle)}
          >
            <ControlText style={[styles.toggleText, optOut && styles.turnOn]}>
              {t(optOut ? "league_turn_on" : "league_turn_off")}
            </ControlText>
          </AnalyticsPressable>
        </View>
      </DialogText>
    </ClosableCard>
  );
}

function TierRow({ row, isCurrent }: { row: (typeof TIER_LADDER)[number]; isCurrent: boolean }) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const key = tierKeyOf(row.tier);
  const { icon: Icon, background, foreground } = TIER_THEMES[key];
  const ink = { color: foreground };
  return (
    <View style={[styles.row, { backgroundColor: background }, isCurrent && styles.current]}>
      <Icon size={22} color={foreground} />
      <View style={{ flex: 1 }}>
        <View style={styles.name}>
          <Text size="sm" weight="bold" style={[ink, { flexShrink: 1 }]}>
            {tierName(t, key)}
          </Text>
          {isCurrent && (
            <View style={styles.tag}>
              <Text size="xxs" weight="bold" color="onAccent">
                {t("league_current_tag")}
              </Text>
            </View>
          )}
        </View>
        <Text size="xs" numberOfLines={2} style={[ink, { opacity: 0.7 }]}>
          {t(row.description)}
        </Text>
      </View>
      {key === "hall" ? (
        <Text size="xs" weight="bold" style={ink}>
          {t("league_hall_inf")}
        </Text>
      ) : (
        <Stars filled={row.stars} missing={STAR_PLACES - row.stars} size={13} color={foreground} />
      )}
      <Text size="xxs" weight="medium" align="right" style={[ink, styles.steps]}>
        {t("league_climb_steps", { step: row.step })}
      </Text>
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    content: { gap: spacing.sm, paddingHorizontal: spacing.md, paddingBottom: spacing.md },
    row: {
      minHeight: 60,
      flexDirection: "row",
      alignItems: "center",
      gap: 12,
      paddingHorizontal: 14,
      paddingVertical: 9,
      borderWidth: 2,
      borderRadius: 14,
      borderColor: "transparent",
    },
    current: { borderColor: colors.accent },
    name: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", columnGap: 6, rowGap: 2 },
    tag: {
      flexShrink: 0,
      paddingHorizontal: 7,
      paddingVertical: 1,
      borderRadius: radius.full,
      backgroundColor: colors.accent,
    },
    steps: { minWidth: 46 },
    note: { paddingVertical: spacing.xs },
    optOut: {
      flexDirection: "row",
      alignItems: "center",
      gap: 12,
      paddingTop: 12,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: colors.border,
    },
    toggle: { minHeight: 24, justifyContent: "center" },
    toggleText: { fontSize: 14, fontWeight: "700", color: colors.gray500 },
    turnOn: { color: colors.accentDark },
  });
