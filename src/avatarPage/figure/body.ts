/*
 * Turns the current spring values into transforms and outlines for the torso, head, hair, face and
 * arm, once per drawn frame. Nothing here moves by itself: the values come in from the figure, and
 * results go out through `set`. The face needs the chin drop that the mouth gives, so the mouth
 * has to be drawn first. Only the arm keeps something between frames, the name of the hand it last
 * drew.
 */
import { curve, mirrored, n1, n2, n3, type Point } from "../drawing";
import { drawHand, HANDS, type HandName } from "../hands";
import { clamp, ease, lerp, noise } from "../maths";
import type { Targets } from "../springs";
import type { Tutor } from "../tutors/tutor";
import { FOREARM, type SetPart } from "./markup";

/** How far the parts of the head shift when it turns and nods. */
const DEPTH = [
  ["features", 13, 8],
  ["cheeks", 9, 6],
  ["glasses", 14, 8.5],
  ["nose", 20, 10],
  ["ears", -5, -4],
] as const;

/** `chest` is how full of air it is; the head follows a little later. */
export function drawBody(set: SetPart, { move }: Tutor, s: Targets, chest: number, chestBefore: number) {
  const yaw = clamp(s.yaw, -1, 1);
  const pitch = clamp(s.pitch, -1, 1);
  const x = 200 + (move.lean + s.shift) * 3.4 + s.tilt * 0.9 + s.turn * 3;
  const y = 200 - chestBefore * 1.5 - s.lift + Math.max(0, pitch) * 7;
  const width = n3(1 - Math.abs(s.turn) * 0.03 + chest * 0.003);
  const height = n3(1 + chest * 0.006 + s.lift * 0.003);
  // `swing` trails a target of six times the yaw plus the tilt, so this settles at about six times
  // the yaw.
  const sway = s.swing - s.tilt;
  // SVG applies the rightmost step first: the point at y 530 moves to the origin, is scaled there
  // and is put back. Breath therefore stretches the torso upwards, while its base below the stage
  // of 500 stays in place.
  set(
    "torso",
    "transform",
    `translate(200 530) rotate(${n1(move.lean + s.shift + s.sway * 0.12)} 0 -30) skewY(${n2(s.turn * 2.2)}) ` +
      `scale(${width} ${height}) translate(${n1(s.turn * 5)} -530)`,
  );
  set("head", "transform", `translate(${n1(x)} ${n1(y)}) rotate(${n1(s.tilt)} 0 92)`);
  set(
    "hairBack",
    "transform",
    `translate(${n1(x - yaw * 6)} ${n1(y - pitch * 2)}) rotate(${n1(s.sway * 0.75 + sway * 0.2)} 0 -40)`,
  );
  // With the settled part of the yaw taken off, only the lag is left: the top hair swings while
  // the head turns and comes back to 0 afterwards.
  const hairTurn = n1((sway - s.yaw * 6) * 0.25);
  set("hairTop", "transform", `translate(${n1(yaw * 3.5)} ${n1(pitch * 3)}) rotate(${hairTurn} 0 -60)`);
  set("cast", "transform", `translate(${n1(yaw * 4 + 3)} ${n1(pitch * 4 + 8)})`);
  for (const [part, byYaw, byPitch] of DEPTH) {
    set(part, "transform", `translate(${n1(yaw * byYaw)} ${n1(pitch * byPitch)})`);
  }
}

export function drawFace(set: SetPart, { face: f, stubble, beard }: Tutor, yaw: number, chin: number) {
  // The chin goes further round than the temples, which stay under the hair.
  const turn = ([x, y, corner]: Point): Point => {
    // 1 on the middle line and 0 at the full width of the face. At yaw 1 and y 60 the middle
    // shifts by 3.5 + 9 = 12.5, a point at the edge by 3.5.
    const nearness = Math.max(0, 1 - Math.abs(x) / f.w);
    return [x + yaw * (3.5 + 9 * clamp(y / 60) * nearness), y, corner];
  };
  // Runs from the crown down to the chin. Both ends need x = 0, because `mirrored` leaves such
  // points out of the second half and would otherwise double them.
  const half: Point[] = [
    [0, -92],
    [f.w * 0.72, -76],
    [f.w, -26],
    [f.w * 0.99, 14],
    [f.jaw, 54 + chin * 0.4],
    [f.chin, f.low - 7 + chin],
    [0, f.low + chin],
  ];
  const face = curve(mirrored(half).map(turn));
  // Fill, clip and edge line share one outline, so that what is clipped to the face ends exactly
  // under its line.
  for (const part of ["face", "clipFace", "edge"]) set(part, "d", face);
  if (stubble) {
    const [near, far] = [f.w - 7, f.w - 12];
    set(
      "stubble",
      "d",
      `M-90 10H${-near}Q${-far} 44 -36 50Q-14 38 0 42Q14 38 36 50Q${far} 44 ${near} 10H90V130H-90Z`,
    );
  }
  if (!beard) return;
  // Down the middle, up along the outer edge and back along the inner one; the 1 makes a corner
  // where the beard meets the temple.
  const lower: Point[] = [
    [0, f.low + 17 + chin],
    [f.chin + 4, f.low + 10 + chin],
    [f.jaw + 4, 70 + chin * 0.5],
    [f.w + 3, 36],
    [f.w + 1, 4, 1],
    [f.w - 13, 30],
    [42, 46],
    [16, 42],
    [0, 46],
  ];
  set("beard", "d", curve(mirrored(lower).map(turn)));
}

interface Gesture {
  hand: HandName;
  /** from 0 to 1 */
  waving: number;
  /** seconds since it began, and since the tutor lives */
  since: number;
  time: number;
  armSpeed: number;
}

export function createArm(set: SetPart, hand: Element | undefined, { skin, elbow: side }: Tutor) {
  let shown: HandName | undefined;
  return (s: Targets, { hand: name, waving, since, time, armSpeed }: Gesture) => {
    // Stands before the early return so that folded arms also come back up once the raised arm is
    // hidden.
    set("folded", "transform", `translate(0 ${n1(ease(s.arm * 1.8) * 110)})`);
    set("arm", "visibility", s.arm > 0.02 ? "visible" : "hidden");
    if (s.arm <= 0.02) return;
    // Parsing markup is costly, so the hand is rebuilt only when its name changes.
    if (shown !== name && hand) hand.innerHTML = drawHand(name, skin);
    shown = name;
    const { elbow, turn, wrist } = HANDS[name];
    const away = 1 - s.arm;
    const isClose = "isClose" in HANDS[name];
    // The hand trails the arm by 0.9 of a radian, at 9.5 radians a second about 0.09 s.
    const [swing, late] = [Math.sin(since * 9.5) * waving, Math.sin(since * 9.5 - 0.9) * waving];
    // A hand that explains is never still, and follows the arm a little later.
    const explains = (at: number) => (name === "talk" ? noise(at * 3.2, side) : 0);
    const y = lerp(elbow[1] ?? 0, 742, away) - s.lift + s.beat * 9;
    const armTurn =
      turn + swing * 5 + away * (isClose ? 42 : -48) + Math.sin(time * 1.7) + explains(time) * 5;
    const handTurn = wrist + late * 11 + clamp(armSpeed, -4, 4) * 4 + s.beat * 12 + explains(time - 0.2) * 14;
    set("arm", "transform", `translate(${n1(200 + side + (elbow[0] ?? 0))} ${n1(y)}) rotate(${n1(armTurn)})`);
    set("hand", "transform", `translate(0 ${-FOREARM - 36}) rotate(${n1(handTurn)} 0 34) scale(1.08)`);
  };
}
