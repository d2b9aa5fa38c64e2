import type { ReactNode } from "react";
import { StyleSheet } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { Glyph } from "@/features/achievements/pods/Glyph";
import type { Reaction } from "@/features/achievements/pods/records";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useTheme } from "@/theme/ThemeProvider";
import { typography } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Played, type PlayedMotion, usePlayback } from "@/ui/moving/Played";

/** What a screen reader says in any language. */
export const REACTION_SIGNS = { heart: "❤️", fire: "🔥" };

interface ReactionChipProps {
  kind: Reaction;
  count: number;
  isMine: boolean;
  /** The learner has reacted since the entry is there. */
  isNew: boolean;
  onPress: () => void;
}

/** How many have reacted like this. */
export function ReactionChip({ kind, count, isMine, isNew, onPress }: ReactionChipProps) {
  const { colors } = useTheme();
  const isStill = useReduceMotion();
  const mine = {
    heart: { border: colors.pinkBorder, fill: colors.pinkSubtle, ink: "#DB2777" },
    fire: { border: colors.warningBorder, fill: colors.warningSubtle, ink: colors.warningText },
  }[kind];
  const color = isMine ? mine.ink : colors.textSecondary;
  const glyph = <Glyph name={kind} size={14} color={color} filled={isMine} />;
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={`${REACTION_SIGNS[kind]} ${count}`}
      accessibilityState={{ selected: isMine }}
      hitSlop={{ top: 8, bottom: 8, left: 4, right: 4 }}
      onPress={onPress}
      style={dimsWhenPressed([
        styles.chip,
        { borderColor: colors.border },
        isMine && { borderColor: mine.border, backgroundColor: mine.fill },
      ])}
    >
      {isMine && isNew && !isStill ? <Swelling>{glyph}</Swelling> : glyph}
      <ControlText style={[styles.count, { color }]}>{count}</ControlText>
    </AnalyticsPressable>
  );
}

const SWELL: PlayedMotion = {
  scale: [
    [0, 1],
    [0.4, 1.45],
    [1, 1],
  ],
};

function Swelling({ children }: { children: ReactNode }) {
  const playback = usePlayback(320);
  return (
    <Played playback={playback} motion={SWELL}>
      {children}
    </Played>
  );
}

const styles = StyleSheet.create({
  chip: {
    height: 28,
    flexDirection: "row",
    alignItems: "center",
    gap: 5,
    paddingHorizontal: 10,
    borderWidth: 1,
    borderRadius: 14,
  },
  count: { fontSize: 13, fontWeight: typography.fontWeight.semibold },
});
