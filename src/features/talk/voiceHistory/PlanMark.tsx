/*
 * Draws the mark on a plan's bar, placed by the same percentage that fills the bar. A stopped plan
 * is settled first, then a completed one, and whatever is left gets the boat. The mark is
 * absolutely placed, so its parent has to be the box around the bar.
 */
import Anchor from "lucide-react-native/icons/anchor";
import { View } from "react-native";
import Svg, { Path } from "react-native-svg";
import type { PlanHistoryItem } from "@/features/tutors/planHistory";
import { lightColors } from "@/theme/colors";
import { useTheme } from "@/theme/ThemeProvider";
import { hasStopped, percentDone } from "./planRules";

/** Stands on the bar of a plan, as far as the learner came: a boat that sails, a flag at the end, or an anchor. */
export function PlanMark({ plan }: { plan: PlanHistoryItem }) {
  const { colors, isDark } = useTheme();
  const ink = isDark ? "#FFFFFF" : lightColors.homeHeroText;
  const line = { stroke: ink, strokeWidth: 1.7, strokeLinejoin: "round", strokeLinecap: "round" } as const;
  // If percentDone gives 50, this is "50%", measured against the width of the parent.
  const left = `${percentDone(plan.doneLessons, plan.totalLessons)}%` as const;
  const place = { position: "absolute", left, pointerEvents: "none" } as const;
  if (hasStopped(plan)) {
    // left places the mark's left edge, so half the icon's 16 is taken back to centre it on the
    // point.
    return (
      <View aria-hidden style={[place, { bottom: 9, marginLeft: -8 }]}>
        <Anchor size={16} color={colors.gray400} />
      </View>
    );
  }
  if (plan.status === "completed") {
    // Pulled back by 19 with a width of 18, so at 100% the flag stays within the bar's end.
    return (
      <View aria-hidden style={[place, { bottom: 4, marginLeft: -19 }]}>
        <Svg width={18} height={22} viewBox="0 0 18 22">
          <Path d="M2 3H16L12.6 7.2L16 11.4H2Z" fill="#F5B83D" {...line} />
          <Path d="M2 2V21" {...line} strokeWidth={2} />
        </Svg>
      </View>
    );
  }
  // Half of 26, which centres the boat.
  return (
    <View aria-hidden style={[place, { bottom: 1, marginLeft: -13 }]}>
      <Svg width={26} height={20} viewBox="0 0 26 20">
        <Path d="M13 1.5L19.5 11.5H6.5Z" fill={colors.surface} {...line} />
        <Path d="M1.5 10L7 11.5H19L24.5 10L20.5 18.5H5.5Z" fill={colors.surface} {...line} />
      </Svg>
    </View>
  );
}
