import type { Points } from "../drawing";
import type { Mood, MoodName } from "../moods";

/** The measures of a face, from its middle. */
interface Face {
  /** half the width at the temples, at the jaw and at the chin */
  w: number;
  jaw: number;
  chin: number;
  /** where the chin ends */
  low: number;
}

interface Eye {
  x: number;
  y: number;
  w: number;
  h: number;
  slant: number;
  iris: number;
  lash?: true;
}

/** How a tutor moves; around 1 where nothing else is said. */
interface Manner {
  /** how often a hand helps to explain, from 0 to 1 */
  hands: number;
  /** to one side, in degrees */
  lean: number;
  /** how far the body sways at rest */
  calm: number;
  /** how quick the movements are, and how little they overshoot */
  stiff: number;
  bounce: number;
  /** seconds between two blinks, and how often one is followed by another */
  blink: number;
  twice?: number;
  /** of the head, in degrees */
  tilt: number;
  nod: number;
  /** how wide the mouth opens */
  talk: number;
  /** how open the eyes are */
  lid: number;
}

/**
 * The parts of the head are drawn around its middle, those of the body on a stage of 400 by 500 with the middle line
 * at 0.
 */
export interface Tutor {
  name: string;
  /** the pale colour around the figure */
  tone: string;
  skin: string;
  shade: string;
  hair: string;
  brow: string;
  blush?: string;
  lips?: string;
  face: Face;
  eye: Eye;
  browShape: { y: number; w: number; arch: number; width: number; slit?: string };
  nose: Points;
  mouth: { y: number; size: number; smile: number; skew: number };
  /** half its width */
  neck: number;
  /** how much lower than others the figure stands */
  low?: number;
  noEars?: true;
  beard?: true;
  stubble?: true;
  glasses?: { color: string; d: string };
  /** the hair behind the body, and that over the face */
  back?: string;
  top: string;
  /** freckles, wrinkles and the like */
  marks?: string;
  body: string;
  /** arms that go down before a hand is lifted */
  folded?: string;
  /** from the middle to the elbow of the arm that is lifted */
  elbow: number;
  sleeve: string;
  cuff: string;
  move: Manner;
  /** what is different from others */
  moods: Partial<Record<MoodName, Mood>>;
}
