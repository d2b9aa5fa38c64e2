/*
 * Draws the sign in a control that plays a line, and the bar behind it that grows with what has
 * been heard. Place and glyph together pick the size from one table, so each control keeps its own
 * proportions.
 */
import CircleAlert from "lucide-react-native/icons/circle-alert";
import Pause from "lucide-react-native/icons/pause";
import Play from "lucide-react-native/icons/play";
import RotateCcw from "lucide-react-native/icons/rotate-ccw";
import { Animated, type StyleProp, StyleSheet, type ViewStyle } from "react-native";
import type { CellGlyph } from "@/features/tutors/audition/auditionRules";
import { Spinner } from "@/ui/controls/Spinner";

/** By the control that the glyph stands in; the spinner's is a scale. */
const SIZES = {
  chip: { play: 9, pause: 10, replay: 10, alert: 11, spinner: 0.55 },
  cell: { play: 9, pause: 11, replay: 11, alert: 12, spinner: 0.6 },
  pill: { play: 11, pause: 12, replay: 12, alert: 13, spinner: 0.65 },
} satisfies Record<string, Record<CellGlyph, number>>;

interface GlyphProps {
  place: keyof typeof SIZES;
  /**
   * Undefined is drawn as "play".
   */
  glyph: CellGlyph | undefined;
  color: string;
}

/** What a tap on a line does next. */
export function Glyph({ place, glyph = "play", color }: GlyphProps) {
  // Points for the icons, but a factor for the spinner: 0.6 in a cell makes its box of 12 look 7.2
  // wide.
  const size = SIZES[place][glyph];
  if (glyph === "spinner") {
    return <Spinner tint={color} style={[styles.spinner, { transform: [{ scale: size }] }]} />;
  }
  if (glyph === "pause") return <Pause size={size} color={color} fill={color} />;
  if (glyph === "replay") return <RotateCcw size={size} strokeWidth={2.4} color={color} />;
  if (glyph === "alert") return <CircleAlert size={size} strokeWidth={2.4} color={color} />;
  return <Play size={size} color={color} fill={color} />;
}

interface FillProps {
  style: StyleProp<ViewStyle>;
  /**
   * From 0 to 1. It scales the bar from its left edge, so 0.25 covers the left quarter.
   */
  progress: Animated.Value;
  /**
   * Shows the bar full, whatever the progress value says.
   */
  ended: boolean;
}

/** How much of a line has been heard, behind its control. */
export const Fill = ({ style, progress, ended }: FillProps) => (
  <Animated.View style={[styles.fill, style, { transform: [{ scaleX: ended ? 1 : progress }] }]} />
);

const styles = StyleSheet.create({
  spinner: { width: 12, height: 12 },
  fill: { ...StyleSheet.absoluteFill, transformOrigin: "left", pointerEvents: "none" },
});
