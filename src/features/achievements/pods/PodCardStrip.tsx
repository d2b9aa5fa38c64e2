import Plus from "lucide-react-native/icons/plus";
import { StyleSheet, type TextStyle, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { ThemeColors } from "@/theme/colors";
import { useDeviceClass } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import { EmblemBadge } from "./EmblemBadge";
import type { PodLabels } from "./labels";
import type { Id, MyPods } from "./records";

interface PodCardStripProps {
  mine: MyPods;
  activePodId?: Id;
  onSelect: (id: Id) => void;
  onAdd: () => void;
  L: PodLabels;
}

/** The learner's pods side by side, and the way to another. */
export function PodCardStrip({ mine, activePodId, onSelect, onAdd, L }: PodCardStripProps) {
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { isPhone } = useDeviceClass();
  return (
    <View>
      <Text weight="bold" accessibilityRole="header" style={styles.title}>
        {`${L.myPods}（${mine.pods.length}/${mine.maxJoin}）`}
      </Text>
      <View accessibilityRole="tablist" style={styles.cards}>
        {mine.pods.map(({ id, name, emblem, weeklyXp, memberCount }) => (
          <AnalyticsPressable
            key={id}
            accessibilityRole="tab"
            accessibilityLabel={name}
            accessibilityState={{ selected: id === activePodId }}
            onPress={() => onSelect(id)}
            style={dimsWhenPressed([
              styles.card,
              isPhone ? styles.above : styles.beside,
              id === activePodId && { borderColor: colors.accent },
            ])}
          >
            <EmblemBadge emblem={emblem} size={30} />
            <View style={isPhone ? undefined : { flex: 1 }}>
              <ControlText numberOfLines={1} style={styles.name}>
                {name}
              </ControlText>
              {(isPhone ? L.cardStatRows(weeklyXp, memberCount) : [L.cardStat(weeklyXp, memberCount)]).map(
                (stat) => (
                  <ControlText key={stat} numberOfLines={1} style={styles.stat}>
                    {stat}
                  </ControlText>
                ),
              )}
            </View>
          </AnalyticsPressable>
        ))}
        {mine.pods.length < mine.maxJoin ? (
          <AnalyticsPressable
            accessibilityRole="button"
            accessibilityLabel={L.joinOrCreate}
            onPress={onAdd}
            style={dimsWhenPressed([styles.add, isPhone ? styles.narrow : styles.wide])}
          >
            <Plus size={18} color={colors.textSecondary} />
            <ControlText style={styles.addText}>{L.joinOrCreate}</ControlText>
          </AnalyticsPressable>
        ) : null}
      </View>
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    title: { marginBottom: spacing.sm, fontSize: 17 },
    cards: { flexDirection: "row", gap: spacing.sm },
    card: {
      flex: 1,
      minWidth: 0,
      padding: 10,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.lg,
      backgroundColor: colors.surface,
    },
    above: { gap: 6 },
    beside: { flexDirection: "row", alignItems: "center", gap: 10 },
    name: { fontSize: 14, fontWeight: "700", color: colors.textPrimary },
    stat: { fontSize: 12, color: colors.textSecondary },
    add: {
      alignItems: "center",
      justifyContent: "center",
      gap: 4,
      padding: 4,
      borderWidth: 1,
      borderStyle: "dashed",
      borderColor: colors.gray300,
      borderRadius: radius.lg,
    },
    narrow: { width: 62 },
    wide: { flexDirection: "row", maxWidth: 160, paddingHorizontal: 20 },
    addText: {
      flexShrink: 1,
      fontSize: 12,
      fontWeight: "600",
      color: colors.textSecondary,
      textAlign: "center",
      ...({ textWrap: "balance" } as TextStyle),
    },
  });
