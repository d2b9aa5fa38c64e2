/*
 * Draws the small icon in a line's play control and the bar that fills behind it. The caller
 * decides which state holds; nothing is kept here, and an undefined glyph shows as play.
 */
import CircleAlert from "lucide-react-native/icons/circle-alert";
import Pause from "lucide-react-native/icons/pause";
import Play from "lucide-react-native/icons/play";
import RotateCcw from "lucide-react-native/icons/rotate-ccw";
import { Animated, type StyleProp, StyleSheet, type ViewStyle } from "react-native";
import type { CellGlyph } from "@/features/audition/auditionRules";
import { Spinner } from "@/ui/controls/Spinner";

interface GlyphProps {
  glyph: CellGlyph | undefined;
  color: string;
  small?: boolean;
}

/** What a tap on a line does next. */
export function Glyph({ glyph = "play", color, small = false }: GlyphProps) {
  // The icons differ by a point or two from this base: at 11, pause is 12 and alert 13.
  const size = small ? 9 : 11;
  if (glyph === "spinner") {
    // A transform shrinks only the drawing, so the spinner keeps its box of 12 in the layout.
    const transform = [{ scale: small ? 0.55 : 0.65 }];
    return <Spinner tint={color} style={[styles.spinner, { transform }]} />;
  }
  if (glyph === "pause") return <Pause size={size + 1} color={color} fill={color} />;
  if (glyph === "replay") return <RotateCcw size={size + 1} strokeWidth={2.4} color={color} />;
  if (glyph === "alert") return <CircleAlert size={size + 2} strokeWidth={2.4} color={color} />;
  return <Play size={size} color={color} fill={color} />;
}

interface FillProps {
  style: StyleProp<ViewStyle>;
  /**
   * Used as a horizontal scale, so it has to run from 0 to 1.
   */
  progress: Animated.Value;
  /**
   * Shows the bar full, wherever the progress stands.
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
