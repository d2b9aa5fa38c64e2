/*
 * Draws a progress bar from a done and a total count, grey when muted and in the accent colour
 * otherwise.
 */
import { ProgressBar } from "@/ui/controls/ProgressBar";
import { percentDone } from "./planRules";

interface PlanProgressBarProps {
  done: number;
  total: number;
  /** Nothing will be added. */
  muted?: boolean;
}

export const PlanProgressBar = ({ done, total, muted = false }: PlanProgressBarProps) => (
  <ProgressBar percent={percentDone(done, total)} color={muted ? "gray300" : "accent"} />
);
