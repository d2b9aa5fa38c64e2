/*
 * Lays the blackboard bar in a centred row, with the tutor's figure to its left when one is given.
 * The caller decides whether there is room for the figure; the other props go to the bar
 * untouched.
 */
import { StyleSheet, View } from "react-native";
import { BlackboardCarouselBar } from "@/features/talk/board/BlackboardCarouselBar";
import { LAYOUT_MAX_WIDTHS } from "@/theme/deviceClass";
import { TutorFigure } from "./tutor/TutorFigure";
import type { StandingTutor } from "./tutor/TutorInHero";

/**
 * Taken from the bar itself, so a change to its props reaches this component's callers through the
 * type checker.
 */
type BoardProps = Parameters<typeof BlackboardCarouselBar>[0];

interface PracticeBoardProps extends BoardProps {
  /** Stands beside the board where it is wide enough. */
  tutor: StandingTutor | null;
}

export function PracticeBoard({ tutor, ...board }: PracticeBoardProps) {
  return (
    <View style={styles.row}>
      {tutor ? (
        <View style={styles.tutor}>
          <TutorFigure {...tutor} size={FIGURE} />
        </View>
      ) : null}
      <View style={styles.board}>
        <BlackboardCarouselBar {...board} />
      </View>
    </View>
  );
}

/** The hair ends where the bar begins. */
const FIGURE = 330;

/**
 * The tutor's column has no height and aligns its content to the bottom, so the 330 figure rises
 * out of it without making the row taller than the board.
 */
const styles = StyleSheet.create({
  row: {
    width: "100%",
    maxWidth: LAYOUT_MAX_WIDTHS.voiceChat + 24,
    flexDirection: "row",
    alignSelf: "center",
    paddingHorizontal: 12,
  },
  tutor: {
    width: 236,
    height: 0,
    alignSelf: "flex-end",
    alignItems: "center",
    justifyContent: "flex-end",
    pointerEvents: "none",
  },
  board: { flex: 1 },
});
