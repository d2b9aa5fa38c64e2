/*
 * Holds the table of mouth poses by shape id that the mouth motion blends between. Each pose is a
 * row of numbers; the server's ids 0 to 21 take theirs by place in a list, and finer ids are laid
 * over them, often sharing a pose. Shapes 9, 10 and 11 also have a second pose to glide to.
 */
import { EXTENDED_VISEME_CLASSES, type VisemeClass } from "./phones";

export interface Mouth {
  /** half its width */
  w: number;
  /** how far the lips are above and below the line between the corners */
  up: number;
  down: number;
  /** from flat to round */
  round: number;
  /**
   * Goes beyond 1 where the upper teeth rest on the lip, as in `bite`.
   */
  teeth: number;
  lowTeeth: number;
  /** 2 between the teeth */
  tongue: number;
}
export const MOUTH_PARTS = ["w", "up", "down", "round", "teeth", "lowTeeth", "tongue"] as const;

/** A shape asserts itself against its neighbours, more or less. */
export interface Pose extends Mouth {
  /**
   * Multiplies the weight of the pose when neighbours are averaged, so `bite` with 4 holds its
   * form where `back` with 0.5 gives way.
   */
  force: number;
}

const pose = (
  ...[w, up, down, round, teeth, lowTeeth, tongue, force]: [
    w: number,
    up: number,
    down: number,
    round: number,
    teeth: number,
    lowTeeth: number,
    tongue: number,
    force: number,
  ]
): Pose => ({ w, up, down, round, teeth, lowTeeth, tongue, force });

/**
 * Also stands in for ids that have no pose, and for the mouth after the last shape.
 */
export const REST = pose(21, 0, 0, 0, 0, 0, 0, 1);
/**
 * The mouth motion recognizes this very object, not its numbers: a copy would still be blended but
 * would no longer force the lips shut.
 */
export const PRESSED = pose(18, 0, 0, 0, 0, 0, 0, 3);
const ee = pose(26, 4.5, 8, 0.4, 1, 0, 0.3, 1);
const eh = pose(22, 5, 13, 0.55, 0.9, 0, 0.5, 1);
const weak = pose(20, 4.5, 9, 0.5, 0.8, 0, 0.4, 0.7);
const ae = pose(25, 6, 19, 0.55, 1, 0, 0.55, 1.1);
const uh = pose(22, 6, 16, 0.6, 0.9, 0, 0.5, 1);
const ah = pose(20, 7, 24, 0.8, 0.8, 0, 0.5, 1.2);
const oh = pose(14, 9, 16, 1, 0.25, 0, 0.4, 1.4);
const oo = pose(9, 6.5, 9, 1, 0, 0, 0.2, 1.9);
const er = pose(15, 6, 10, 0.85, 0.7, 0, 0.6, 1.2);
const hiss = pose(21, 5, 8, 0.5, 1, 1, 0, 1.5);
const hush = pose(13.5, 8, 10, 0.9, 1, 1, 0, 2);
const bite = pose(18, 5.5, 3.5, 0.5, 1.8, 0, 0, 4);
const tip = pose(18, 5, 10, 0.6, 0.7, 0, 2, 2);
const tap = pose(19, 5, 10, 0.55, 0.9, 0.1, 0.95, 0.8);
const ell = pose(18, 5, 14, 0.6, 0.7, 0, 1.25, 1);
const back = pose(19, 5, 11, 0.55, 0.7, 0, 0.4, 0.5);

interface VisemeRig {
  classes: Record<number, VisemeClass>;
  poses: Record<number, Pose>;
  /** where a shape goes while it sounds */
  glides?: Record<number, Pose>;
}

/**
 * The place in the list is the shape's id, so inserting or moving a row would shift the ones after
 * it.
 */
const SERVER_POSES = [
  ...[
    REST,
    uh,
    ah,
    oh,
    eh,
    er,
    ee,
    oo,
    oh,
    ah,
    oh,
    ah,
    back,
    er,
    ell,
    hiss,
    hush,
    tip,
    bite,
    tap,
    back,
    PRESSED,
  ],
];

/**
 * Ids 1 to 11 are vowels. The classes decide which shapes without a known sound may carry a beat.
 */
const SERVER_RIG: VisemeRig = {
  classes: Object.fromEntries(
    SERVER_POSES.map((_, id) => [id, id === 0 ? "silence" : id < 12 ? "vowel" : "consonant"]),
  ),
  poses: { ...SERVER_POSES },
};

/**
 * The extension comes last, so it wins where both have a pose for the same id.
 */
export const extendVisemeRig = (
  rig: VisemeRig,
  extension: Pick<VisemeRig, "poses" | "glides">,
): Required<VisemeRig> => ({
  classes: { ...rig.classes, ...EXTENDED_VISEME_CLASSES },
  poses: { ...rig.poses, ...extension.poses },
  glides: extension.glides ?? {},
});

/** "ow", "oy" and "eye" begin as one vowel and end as another. */
export const VISEME_RIG = extendVisemeRig(SERVER_RIG, {
  poses: { 22: oo, 23: ae, 24: weak, 25: uh, 26: oo, 28: ee, 29: er, 30: hush, 31: weak },
  glides: { 9: oo, 10: ee, 11: ee },
});
