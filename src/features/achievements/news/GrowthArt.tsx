/*
 * Draws the picture of an openly earned badge in one of two ways: filling up with colour, or
 * spinning in like a coin. Both stack copies of the same picture in a square of fixed size and
 * move them by the clock of the surrounding card. Around 1300 ms the badge is whole, and the
 * flash, ring, sparks or flying bits are timed to follow that moment. Passing layers drop out when
 * the card stands still, which leaves the finished badge.
 */
import { StyleSheet } from "react-native";
import { BadgeImage } from "@/features/achievements/badges/BadgeImage";
import { Passing, Timed } from "./CardClock";
import { Flash, Ring, Shine, SparkSet } from "./effects";
import type { ArtProps } from "./HiddenArt";

/**
 * Must agree with the size of the box that `CelebrationCard` gives the art, since the layers here
 * are absolute and do not adapt to it.
 */
const SIZE = 160;
/** So much of the badge is pale at first. */
const PALE = 0.36 * SIZE;
/**
 * Start and end of the rising colour. The window moves down by `PALE`, 57.6, and the picture
 * inside it up by 57.6, so the two cancel out as long as both use this same span. The end also
 * equals the growth card's `hit`, when its light opens, and the start of the swelling and the
 * flash.
 */
const RISE = [500, 1300] as const;

/**
 * Takes `variant` out of the props here, so each version receives just the picture's own props.
 */
export const GrowthArt = ({ variant, ...picture }: ArtProps) =>
  variant === "tide" ? <FillingBadge {...picture} /> : <TossedBadge {...picture} />;

/**
 * Either version shows the picture twice at once. The badge keys differ by a suffix to keep the
 * copies apart, and both report a failure through the same `onError`.
 */
type PictureProps = Omit<ArtProps, "variant">;

/** Colour rises over the pale badge like water. */
const FillingBadge = ({ source, uid, onError }: PictureProps) => (
  <>
    <Timed
      style={styles.fill}
      motion={({ at }) => ({
        scale: at([
          [1300, 1],
          [1510, 1.075],
          [1800, 1],
        ]),
      })}
    >
      <BadgeImage
        source={source}
        badgeKey={`buc-${uid}-base`}
        contentFit="contain"
        onError={onError}
        style={[styles.fill, { opacity: 0.4 }]}
      />
      {/* The window comes up, and the picture in it stays where it is. */}
      <Timed
        style={[styles.fill, { overflow: "hidden" }]}
        motion={({ during }) => ({
          path: during(...RISE, [
            [0, 0, PALE],
            [1, 0, 0],
          ]),
        })}
      >
        <Timed
          style={styles.fill}
          motion={({ during }) => ({
            path: during(...RISE, [
              [0, 0, -PALE],
              [1, 0, 0],
            ]),
          })}
        >
          <BadgeImage
            source={source}
            badgeKey={`buc-${uid}-reveal`}
            contentFit="contain"
            onError={onError}
            style={styles.fill}
          />
        </Timed>
      </Timed>
      <Passing
        style={styles.waterLine}
        motion={({ at, during }) => ({
          path: during(...RISE, [
            [0, 0, 0],
            [1, 0, -0.5 * SIZE],
          ]),
          opacity: at([
            [500, 0],
            [628, 1],
            [1172, 1],
            [1300, 0],
          ]),
        })}
      />
    </Timed>
    <Flash start={1300} end={1620} />
    <Ring start={1330} end={1930} />
    <SparkSet start={1410} step={70} count={6} />
  </>
);

/** Spins in like a coin. */
const TossedBadge = ({ source, uid, onError }: PictureProps) => (
  <>
    <Timed
      style={styles.fill}
      motion={({ at }) => ({
        opacity: at([
          [350, 0],
          [476, 1],
        ]),
        scale: at([
          [350, 0.7],
          [1127, 1.02],
          [1263, 1.15],
          [1337, 0.95],
          [1400, 1],
        ]),
      })}
    >
      {(["back", "front"] as const).map((face) => {
        // The two faces stay half a turn apart, and each is invisible while it looks away. The
        // front goes from 900 degrees, two and a half turns, to 0, so it starts out of sight and
        // ends facing the learner; the back goes from 1080 to 180 and ends hidden.
        const turned = face === "back" ? 180 : 0;
        return (
          <Timed
            key={face}
            style={[styles.fill, { backfaceVisibility: "hidden" }]}
            motion={({ at }) => ({
              turn: at([
                [350, 900 + turned],
                [1127, 48 + turned],
                [1263, turned],
              ]),
            })}
          >
            <BadgeImage
              source={source}
              badgeKey={`buc-${uid}-${face}`}
              contentFit="contain"
              onError={onError}
              style={[styles.fill, face === "back" && { opacity: 0.45 }]}
            />
          </Timed>
        );
      })}
    </Timed>
    <Ring start={1260} end={1760} />
    <Shine start={1500} end={2100} />
    {BITS.map(([x, y, degrees, width, height, backgroundColor, isDot], index) => {
      // Each bit leaves 30 ms after the one before and flies for 900 ms. The second, with x 72 and
      // y -66, is at 61.2 and -52.8 after 62 percent of its flight, then sinks to 72 and -20,
      // because 46 is added to y at the end. Its turn grows from 0 over 120 to 192 degrees. As x
      // is also the key, it must differ from bit to bit.
      const span = [1300 + 30 * index, 2200 + 30 * index] as const;
      return (
        <Passing
          key={x}
          style={[styles.bit, { width, height, backgroundColor, borderRadius: isDot ? width / 2 : 2 }]}
          motion={({ appearing, during }) => ({
            opacity: appearing(...span, [
              [0, 1],
              [0.62, 1],
              [1, 0],
            ]),
            path: during(...span, [
              [0, 0, 0],
              [0.62, 0.85 * x, 0.8 * y],
              [1, x, y + 46],
            ]),
            rotate: during(...span, [
              [0, 0],
              [0.62, degrees],
              [1, 1.6 * degrees],
            ]),
          })}
        />
      );
    })}
  </>
);

/** How far they fly, how they turn, width, height, colour, and whether they are round. */
const BITS = [
  [-78, -58, -130, 7, 11, "#d9a93f", false],
  [72, -66, 120, 6, 6, "#243a5e", true],
  [-104, -8, 90, 5, 5, "#c5803f", true],
  [98, -16, -140, 7, 10, "#d9a93f", false],
  [-52, -88, 110, 6, 9, "#243a5e", false],
  [46, -94, -80, 5, 5, "#d9a93f", true],
  [-88, 36, 150, 6, 9, "#c5803f", false],
  [84, 30, -100, 6, 6, "#d9a93f", true],
  [-18, -108, 70, 5, 5, "#243a5e", true],
  [22, -100, -60, 7, 10, "#c5803f", false],
] as const;

/**
 * Bits are placed at the middle of the square, so the distances in `BITS` count from there.
 */
const styles = StyleSheet.create({
  fill: { position: "absolute", top: 0, left: 0, width: SIZE, height: SIZE },
  waterLine: {
    position: "absolute",
    right: "13%",
    bottom: PALE,
    left: "13%",
    height: 3,
    borderRadius: 2,
    backgroundColor: "rgba(255,255,255,0.65)",
  },
  bit: { position: "absolute", top: SIZE / 2, left: SIZE / 2 },
});
