/*
 * Draws one line of a tutor as a pressable cell: a disc with a glyph, a label and, below it, a
 * smaller text. It holds no state. The caller says whether the line is current and how far it is,
 * and learns of a press through onPress. current and phase choose the glyph, which in turn sets
 * the busy state and the error colours of the disc.
 */
import { type Animated, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { type AuditionPhase, cellGlyph } from "@/features/tutors/audition/auditionRules";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Fill, Glyph } from "./Glyph";
import type { TutorStagePalette } from "./palette";

interface LineCellProps {
  palette: TutorStagePalette;
  label: string;
  /**
   * An empty text leaves out the second row, and the label then stands alone in the middle of the
   * cell.
   */
  sub: string;
  /** The tutor's own line. */
  sig: boolean;
  /** The line that the player has. */
  current: boolean;
  phase: AuditionPhase;
  /**
   * Handed on to Fill and not read here; only the current cell draws it.
   */
  progress: Animated.Value;
  onPress: () => void;
}

/** A line that can be heard. */
export function LineCell({ palette, label, sub, sig, current, phase, progress, onPress }: LineCellProps) {
  // The phase belongs to the current line. With the phase "error" the current cell gets "alert",
  // and another cell still gets "play".
  const glyph = cellGlyph(current, phase);
  const isAlert = glyph === "alert";
  const look = sig
    ? { backgroundColor: palette.sigBg, borderColor: palette.sigBorder }
    : { backgroundColor: palette.cellBg, borderColor: palette.cellBorder };
  // Being current wins over sig for background and border, while the text below the label keeps
  // its sig colour.
  const currentLook = { backgroundColor: palette.cellOnBg, borderColor: palette.cellOnBorder };
  // An alert overrides both of these colours further down, so a failed line does not look like one
  // that plays.
  const [discColor, glyphColor] = current
    ? [palette.cellOnIconBg, palette.cellOnIconFg]
    : [palette.cellIconBg, palette.cellIconFg];
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={{ selected: current, busy: glyph === "spinner" }}
      onPress={onPress}
      style={dimsWhenPressed([styles.cell, current ? currentLook : look])}
    >
      {current ? (
        <Fill
          style={{ backgroundColor: palette.cellFill, opacity: palette.cellFillOpacity }}
          progress={progress}
          ended={phase === "ended"}
        />
      ) : null}
      <View style={[styles.disc, { backgroundColor: isAlert ? palette.errIconBg : discColor }]}>
        <Glyph place="cell" glyph={glyph} color={isAlert ? palette.errIconFg : glyphColor} />
      </View>
      <View style={styles.texts}>
        <ControlText numberOfLines={1} style={[styles.label, { color: palette.tx }]}>
          {label}
        </ControlText>
        {sub ? (
          <ControlText numberOfLines={1} style={[styles.sub, { color: sig ? palette.sigSub : palette.tx3 }]}>
            {sub}
          </ControlText>
        ) : null}
      </View>
    </AnalyticsPressable>
  );
}

/**
 * In a row that wraps, a basis of 45% puts two cells side by side and leaves 10% for the gap, and
 * flexGrow then shares out the rest. The hidden overflow cuts the fill off at the round corners.
 */
const styles = StyleSheet.create({
  cell: {
    flexGrow: 1,
    flexBasis: "45%",
    height: 44,
    flexDirection: "row",
    alignItems: "center",
    gap: 9,
    paddingHorizontal: 11,
    borderWidth: 1,
    borderRadius: 12,
    overflow: "hidden",
  },
  disc: { width: 20, height: 20, borderRadius: 10, alignItems: "center", justifyContent: "center" },
  texts: { flex: 1 },
  label: { fontSize: 13.5, lineHeight: 18, fontWeight: "600" },
  sub: { fontSize: 10.5, lineHeight: 14 },
});
