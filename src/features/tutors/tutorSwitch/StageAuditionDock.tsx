/*
 * Lays a dock over the bottom of the stage with a caption, an optional strip of lines and a row of
 * controls. It holds no state: what is active, open or translated comes in through props, and each
 * press goes out through a callback. One progress value serves all the line buttons, of which only
 * active ones draw it. The dock also reports how much room it takes, so that the owner can keep
 * other things clear of it.
 */
import ChevronDown from "lucide-react-native/icons/chevron-down";
import ChevronUp from "lucide-react-native/icons/chevron-up";
import Languages from "lucide-react-native/icons/languages";
import type { ReactNode } from "react";
import { type Animated, ScrollView, StyleSheet, View } from "react-native";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import type { CellGlyph } from "@/features/tutors/audition/auditionRules";
import { Fill, Glyph } from "@/features/tutors/audition/kit/Glyph";
import type { TutorStagePalette } from "@/features/tutors/audition/kit/palette";
import { radius } from "@/theme/tokens";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";

/**
 * One line that can be played, drawn as the large button or as a small one in the strip.
 */
export interface StageDockControl {
  /**
   * Has to be unique within `lines`, as React tells the buttons of the strip apart by it.
   */
  key: string;
  label: string;
  /**
   * "spinner" also makes the large button count as busy, and "alert" takes the error colour.
   */
  glyph?: CellGlyph;
  /** Its line is the one that is heard or held. */
  active: boolean;
  /**
   * Handed to the fill, so it has an effect only while `active` is true as well.
   */
  ended: boolean;
  /** the tutor's own line */
  sig?: boolean;
  onPress: () => void;
}

interface StageAuditionDockProps {
  palette: TutorStagePalette;
  caption?: ReactNode;
  /**
   * May be left out; the row then holds only the other controls.
   */
  primary?: StageDockControl;
  /**
   * Without it there is neither a strip nor the link that opens it, whatever `more` says.
   */
  lines?: StageDockControl[];
  /** The lines are shown. */
  more: boolean;
  /**
   * Also what a screen reader says for the link. It is the caller's task to change it between open
   * and closed if the words should differ.
   */
  moreLabel: string;
  onToggleMore: () => void;
  /**
   * Left out where there is nothing to translate; the switch is then not drawn.
   */
  translate?: { on: boolean; label: string; onToggle: () => void };
  progress: Animated.Value;
  /**
   * Called after each layout change, so also when the caption grows or the strip opens.
   */
  onHeight: (height: number) => void;
}

/** What can be heard of the tutor on the stage, and what is being said. */
export function StageAuditionDock({
  palette,
  caption,
  primary,
  lines,
  more,
  moreLabel,
  onToggleMore,
  translate,
  progress,
  onHeight,
}: StageAuditionDockProps) {
  // The open state shows in the colour and in the direction of the arrow.
  const linkColor = more ? palette.accentText : palette.tx2;
  const Chevron = more ? ChevronUp : ChevronDown;
  // In the light theme the round button borrows the border of the cells.
  const look = {
    backgroundColor: palette.roundBg,
    borderColor: palette.dark ? palette.roundBorder : palette.cellBorder,
  };
  // The gap below the dock is added: a dock 80 high reports 92, the distance from the bottom of
  // the stage to the dock's upper edge.
  return (
    <View style={styles.dock} onLayout={({ nativeEvent }) => onHeight(nativeEvent.layout.height + EDGE)}>
      {caption ? <View style={styles.caption}>{caption}</View> : null}
      {more && lines ? (
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          style={styles.strip}
          contentContainerStyle={styles.lines}
        >
          {lines.map((line) => (
            <DockButton key={line.key} small control={line} palette={palette} progress={progress} />
          ))}
        </ScrollView>
      ) : null}
      <View style={styles.row}>
        {primary ? <DockButton control={primary} palette={palette} progress={progress} /> : null}
        {lines ? (
          <AnalyticsPressable
            accessibilityRole="button"
            accessibilityLabel={moreLabel}
            accessibilityState={{ expanded: more }}
            hitSlop={6}
            onPress={onToggleMore}
            style={dimsWhenPressed(styles.link)}
          >
            <ControlText style={[styles.linkText, { color: linkColor }]}>{moreLabel}</ControlText>
            <Chevron size={15} strokeWidth={2.4} color={linkColor} />
          </AnalyticsPressable>
        ) : null}
        {translate ? (
          <AnalyticsPressable
            accessibilityRole="switch"
            accessibilityLabel={translate.label}
            accessibilityState={{ checked: translate.on }}
            hitSlop={6}
            onPress={translate.onToggle}
            style={dimsWhenPressed([styles.translate, look])}
          >
            <Languages size={16} color={translate.on ? palette.accent : palette.tx2} />
          </AnalyticsPressable>
        ) : null}
      </View>
    </View>
  );
}

interface DockButtonProps {
  control: StageDockControl;
  /**
   * A chip in the strip instead of the large pill.
   */
  small?: boolean;
  palette: TutorStagePalette;
  progress: Animated.Value;
}

/**
 * The fill comes before glyph and text, so it is painted beneath them.
 */
function DockButton({ control, small = false, palette, progress }: DockButtonProps) {
  const { label, glyph, active, ended, sig, onPress } = control;
  // Only announced: the button can still be pressed while it loads.
  const isBusy = glyph === "spinner";
  // The active border wins in both themes; only the resting one depends on dark or light.
  const border = active ? palette.cellOnBorder : palette.dark ? palette.roundBorder : palette.cellBorder;
  // A chip says whether it is selected, being one of several, while the pill says whether it is
  // busy.
  return (
    <AnalyticsPressable
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityState={small ? { selected: active } : { busy: isBusy }}
      onPress={onPress}
      style={dimsWhenPressed([
        styles.button,
        small ? styles.chip : styles.pill,
        { backgroundColor: palette.roundBg, borderColor: border },
      ])}
    >
      {active ? (
        <Fill
          style={{ backgroundColor: palette.cellFill, opacity: palette.cellFillOpacity }}
          progress={progress}
          ended={ended}
        />
      ) : null}
      <Glyph
        place={small ? "chip" : "pill"}
        glyph={glyph}
        color={glyph === "alert" ? palette.errIconFg : palette.accentText}
      />
      <ControlText
        numberOfLines={1}
        style={[small ? styles.chipText : styles.pillText, { color: sig ? palette.sigSub : palette.tx }]}
      >
        {label}
      </ControlText>
    </AnalyticsPressable>
  );
}

/**
 * Also used in the styles of the strip: its negative margin undoes the dock's inset, so lines
 * scroll right to the edges of the stage, and the same padding inside brings the first one back
 * into line.
 */
const EDGE = 12;

/**
 * "box-none" on the dock and its rows lets touches between the buttons through to the stage
 * behind. The lines may grow to the full width, so a few are centred and many scroll.
 */
const styles = StyleSheet.create({
  dock: {
    position: "absolute",
    right: EDGE,
    bottom: EDGE,
    left: EDGE,
    alignItems: "center",
    gap: 8,
    pointerEvents: "box-none",
  },
  caption: { width: "100%", paddingHorizontal: 10, alignItems: "center", pointerEvents: "box-none" },
  strip: { flexGrow: 0, marginHorizontal: -EDGE, alignSelf: "stretch" },
  lines: { flexGrow: 1, justifyContent: "center", gap: 8, paddingHorizontal: EDGE },
  row: {
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "center",
    gap: 14,
    pointerEvents: "box-none",
  },
  button: {
    flexDirection: "row",
    alignItems: "center",
    borderWidth: 1,
    borderRadius: radius.full,
    overflow: "hidden",
  },
  pill: { height: 34, gap: 8, paddingHorizontal: 16 },
  chip: { height: 30, gap: 7, paddingHorizontal: 12 },
  pillText: { fontSize: 14, fontWeight: "600" },
  chipText: { fontSize: 12.5, fontWeight: "500" },
  link: { flexDirection: "row", alignItems: "center", gap: 4, height: 34 },
  linkText: { fontSize: 13.5, fontWeight: "600" },
  translate: {
    width: 34,
    height: 34,
    borderRadius: 17,
    borderWidth: 1,
    alignItems: "center",
    justifyContent: "center",
  },
});
