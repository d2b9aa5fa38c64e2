/*
 * Scatters seven pieces of paper at fixed places along the top of a card. Without a start time
 * they simply lie there, which is how the level-up card uses them; with one, each becomes a layer
 * on the clock of the surrounding card and drops into the same place.
 */
import { StyleSheet, View } from "react-native";
import { Timed } from "./CardClock";

const GOLD = "#d9a93f";
const NAVY = "#243a5e";
const COPPER = "#c5803f";

/** Top, left edge in percent, width, height, colour, degrees. */
const PIECES = [
  [6, 14, 7, 11, GOLD, -18],
  [2, 30, 6, 6, NAVY, 0],
  [14, 47, 5, 5, COPPER, 0],
  [3, 63, 7, 10, GOLD, 24],
  [10, 82, 6, 9, NAVY, -28],
  [20, 90, 5, 5, GOLD, 0],
  [22, 8, 5, 5, COPPER, 0],
] as const;

/** Along the upper edge of a card. With `dropsAt`, a moment of the card's clock, the pieces come falling one by one. */
export const ConfettiStrip = ({ dropsAt }: { dropsAt?: number }) => (
  <View style={styles.strip}>
    {PIECES.map(([top, left, width, height, backgroundColor, degrees], index) => {
      // The left edge also serves as the React key, so no two pieces may share it.
      const place = { position: "absolute", top, left: `${left}%` } as const;
      // The tilt is on this inner view, so the fall of the outer layer stays straight down.
      const paper = (
        <View
          style={{
            width,
            height,
            borderRadius: width === height ? width / 2 : 2,
            backgroundColor,
            transform: [{ rotate: `${degrees}deg` }],
          }}
        />
      );
      // Plain views are needed here, because a timed layer outside a `CardClockContext` renders
      // nothing.
      if (dropsAt === undefined) {
        return (
          <View key={left} style={place}>
            {paper}
          </View>
        );
      }
      // Each piece starts 40 ms after the one before. From 1700 the last of the seven starts at
      // 1940 and lies still at 2440, before that card's clock ends at 2600.
      const start = dropsAt + 40 * index;
      return (
        <Timed
          key={left}
          style={place}
          motion={({ during }) => ({
            opacity: during(start, start + 500, [
              [0, 0],
              [1, 1],
            ]),
            path: during(start, start + 500, [
              [0, 0, -26],
              [1, 0, 0],
            ]),
          })}
        >
          {paper}
        </Timed>
      );
    })}
  </View>
);

const styles = StyleSheet.create({
  strip: { position: "absolute", top: 0, right: 0, left: 0, height: 64, pointerEvents: "none" },
});
