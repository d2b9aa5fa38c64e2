/*
 * A round button around the icon it is given, with its look taken from the shared stage styles.
 */
import type { ReactNode } from "react";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import type { TutorStageStyles } from "./stageStyles";

interface RoundButtonProps {
  styles: TutorStageStyles;
  label: string;
  /**
   * Leave it out for a plain action: undefined sends no selected state at all, while false tells
   * screen readers "not selected".
   */
  selected?: boolean;
  onPress: () => void;
  children: ReactNode;
}

export const RoundButton = ({ styles, label, selected, onPress, children }: RoundButtonProps) => (
  <AnalyticsPressable
    accessibilityRole="button"
    accessibilityLabel={label}
    accessibilityState={selected === undefined ? undefined : { selected }}
    hitSlop={8}
    onPress={onPress}
    style={dimsWhenPressed(styles.round)}
  >
    {children}
  </AnalyticsPressable>
);
