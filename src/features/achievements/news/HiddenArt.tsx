/*
 * Draws a hidden badge coming out of a bursting bubble. A glow, the badge, the bubble, the drops
 * and some effects lie on top of one another, and each follows the clock of the surrounding card.
 * One table holds the times that differ between the two variants, while others stand directly in
 * the motions. The bubble and the drops are passing layers, so a card that stands still shows the
 * badge without them.
 */
import { StyleSheet } from "react-native";
import { BadgeImage } from "@/features/achievements/badges/BadgeImage";
import type { badgeImageSource } from "@/features/achievements/badges/catalogue";
import { HiddenBadgeBubble } from "@/features/achievements/badges/HiddenBadgeBubble";
import { Passing, Timed } from "./CardClock";
import { Flash, Glow, Ring, Shine, SparkSet } from "./effects";

/** Two ways to open a card: gently, or with a bang. */
export type Variant = "tide" | "mint";

/**
 * Shared with `GrowthArt`, so that the card can choose either component and pass it the same
 * props.
 */
export interface ArtProps {
  /**
   * Changes more than the speed: it also decides how the badge arrives and which effects come with
   * it.
   */
  variant: Variant;
  /**
   * Typed by what the catalogue function returns. The card computes it again after a failed load,
   * so it can change while the art is mounted.
   */
  source: ReturnType<typeof badgeImageSource>;
  /** Of this badge alone. */
  uid: string;
  /** The picture cannot be loaded. */
  onError: () => void;
}

/** When things happen, in milliseconds. */
const TIMES = {
  tide: { bloom: 1440, bubble: 300, pop: 1400, popLength: 170, drops: 1410, dropLength: 580 },
  mint: { bloom: 1360, bubble: 350, pop: 1320, popLength: 150, drops: 1330, dropLength: 550 },
};

/** A bubble bursts, and the badge was in it. */
export function HiddenArt({ variant, source, uid, onError }: ArtProps) {
  // The badge starts to show at `bloom`, before the bubble is gone, so no empty moment lies
  // between them. With "tide" that is 1440 against 1400 + 170 = 1570, with "mint" 1360 against
  // 1320 + 150 = 1470. The badge's own stops repeat the `bloom` values as plain numbers and have
  // to be moved along with them.
  const { bloom, bubble, pop, popLength, drops, dropLength } = TIMES[variant];
  // With "mint" the bubble trembles and the badge comes down from 1.72 times its size, with flash
  // and shine. With "tide" it grows from 0.82, slightly past its size, and settles.
  const isMint = variant === "mint";
  // Later siblings are drawn over earlier ones: the glow lies behind the badge and the bubble in
  // front of it. A drop that flies -52 and -40 is at about -42.6 and -24.8 after 58 percent of its
  // time and ends at -52 and -10, since 30 is added to y so that it falls.
  return (
    <>
      <Timed
        style={styles.bloom}
        motion={({ at }) => ({
          opacity: at([
            [bloom, 0],
            [bloom + 360, 0.85],
            [bloom + 900, 0.3],
          ]),
          scale: at([
            [bloom, 0.7],
            [bloom + 360, 1],
            [bloom + 900, 1.05],
          ]),
        })}
      >
        <Glow color="#F2C14E" strength={0.5} reach={0.66} />
      </Timed>
      <Timed
        style={styles.shield}
        motion={({ at }) =>
          isMint
            ? {
                scale: at([
                  [1360, 1.72],
                  [1760, 1],
                ]),
                opacity: at([
                  [1360, 0],
                  [1580, 1],
                ]),
              }
            : {
                scale: at([
                  [1440, 0.82],
                  [1824, 1.05],
                  [2060, 1],
                ]),
                opacity: at([
                  [1440, 0],
                  [1824, 1],
                ]),
              }
        }
      >
        <BadgeImage
          source={source}
          badgeKey={`buc-${uid}-shield`}
          contentFit="contain"
          onError={onError}
          style={{ width: "100%", height: "100%" }}
        />
      </Timed>
      <Passing
        style={StyleSheet.absoluteFill}
        motion={({ at }) => ({
          scale: at([
            [bubble, 1],
            [pop, 1.15],
            [pop + popLength, 1.42],
          ]),
          opacity: at([
            [pop, 1],
            [pop + popLength, 0],
          ]),
          path: isMint ? at(TREMBLING) : undefined,
        })}
      >
        <HiddenBadgeBubble progress={92} delayIndex={0} uid={`buc-${uid}`} />
      </Passing>
      {isMint && <Flash start={1280} end={1540} />}
      {isMint ? <Ring start={1720} end={2220} /> : <Ring start={1400} end={1950} color={SEA_RING} />}
      {isMint && <Shine start={1850} end={2470} />}
      {DROPS.map(([left, top, x, y, isSmall]) => (
        <Passing
          key={x}
          style={[styles.drop, { left: `${left}%`, top: `${top}%` }, isSmall && styles.smallDrop]}
          motion={({ appearing, during }) => ({
            opacity: appearing(drops, drops + dropLength, [
              [0, 0.95],
              [0.58, 0.9],
              [1, 0],
            ]),
            path: during(drops, drops + dropLength, [
              [0, 0, 0],
              [0.58, 0.82 * x, 0.62 * y],
              [1, x, y + 30],
            ]),
            scale: during(drops, drops + dropLength, [
              [0, 1],
              [0.58, 0.92],
              [1, 0.6],
            ]),
          })}
        />
      ))}
      {isMint ? <SparkSet start={1950} step={90} count={4} /> : <SparkSet start={1680} step={80} count={4} />}
    </>
  );
}

/**
 * Used by the "tide" ring alone. Like the tables below it is read during render, when the module
 * has long been evaluated, so it may stand after the component.
 */
const SEA_RING = "rgba(125,211,252,0.8)";

/**
 * Time, x and y. The swings widen from 1 to 4 while the bubble grows and are back at 0 by 1350,
 * just after it begins to burst at 1320. The times are fixed, so they belong to the "mint" values
 * of `bubble` and `pop` and must move with them.
 */
const TREMBLING = [
  [350, 0, 0],
  [650, -1, 0],
  [800, 2, 0],
  [950, -3, 0],
  [1070, 3, 0],
  [1170, -4, 0],
  [1260, 4, 0],
  [1350, 0, 0],
] as const;

/** Left and top in percent, how far they fly, and whether they are small. */
const DROPS = [
  [46, 22, -52, -40, false],
  [56, 24, 44, -52, true],
  [38, 40, -64, -6, false],
  [64, 42, 62, -14, true],
  [42, 62, -48, 34, false],
  [60, 64, 50, 30, true],
  [50, 70, 6, 48, true],
  [52, 18, 10, -58, false],
] as const;

/**
 * `smallDrop` is applied after `drop` and replaces its size and colour. The radius of 5 stays,
 * which is still enough to make a view of 6 by 6 round.
 */
const styles = StyleSheet.create({
  bloom: { position: "absolute", top: "-14%", left: "-14%", width: "128%", height: "128%" },
  shield: { position: "absolute", top: "-9%", left: "-9%", width: "118%", height: "118%" },
  drop: { position: "absolute", width: 9, height: 9, borderRadius: 5, backgroundColor: "#7DD3FC" },
  smallDrop: { width: 6, height: 6, backgroundColor: "#BAE6FD" },
});
