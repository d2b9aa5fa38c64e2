/*
 * Draws one eye and its brow from the spring values; the figure calls it once for each side with
 * the same blink. Lids are computed first, as one outline that serves both as the white and as the
 * clip, so the iris can't leave the opening. `side` mirrors the x values, which lets both eyes
 * share the same formulas.
 */
import { n1 } from "../drawing";
import { clamp, lerp } from "../maths";
import type { Targets } from "../springs";
import type { Tutor } from "../tutors/tutor";
import type { SetPart } from "./markup";

/** `blink` goes from open, 0, to closed. */
export function drawEye(set: SetPart, tutor: Tutor, s: Targets, side: -1 | 1, yaw: number, blink: number) {
  const { eye, browShape: brow, move } = tutor;
  const name = side < 0 ? "L" : "R";
  // The eye on the side the head turns to gets narrower and moves inwards: at yaw 1 the right one
  // has 0.9 of its width, the left one 1.1.
  const w = eye.w * (1 - 0.1 * yaw * side);
  const x = side * eye.x * (1 - 0.13 * Math.max(0, yaw * side));
  const open = clamp((move.lid + s.lid) * (1 - blink), 0, 1.15);
  const squint = clamp(s.squint);
  // A full squint leaves 0.1 of the height instead of 0.72. The closed upper lid comes down to 1.3
  // times this value, near the 1.35 of the lower curve, so the lids meet.
  const bottom = eye.h * (0.72 - squint * 0.62);
  // The upper lid falls onto the lower one; a smile lifts the lower lid instead.
  const top = lerp(bottom * 1.3, -eye.h * 1.32, open * (1 - squint * 0.12));
  const [inner, outer] = [-side * w, side * w];
  const [innerY, outerY] = [eye.y + eye.slant * 0.4, eye.y - eye.slant * 1.2];
  const corner = `${n1(x + inner)} ${n1(innerY)}`;
  // Stops after the second control point; the caller must append the end point of the curve.
  const arch = (far: number) =>
    `M${corner}C${n1(x + inner * 0.62)} ${n1(eye.y + top)} ${n1(x + outer * far)} ${n1(eye.y + top - eye.slant * 0.4)}`;
  const upper = `${arch(0.55)} ${n1(x + outer)} ${n1(outerY)}`;
  const low = n1(eye.y + bottom * 1.35);
  const whole = `${upper}C${n1(x + outer * 0.7)} ${low} ${n1(x + inner * 0.7)} ${low} ${corner}Z`;
  const lash = `${arch(0.5)} ${n1(x + outer * 0.92)} ${n1(outerY - 2.5 * open)}L${n1(x + outer * 1.32)} ${n1(outerY - 5 * open)}`;
  set(`white${name}`, "d", whole);
  set(`clip${name}`, "d", whole);
  set(`lid${name}`, "d", eye.lash ? lash : upper);

  const irisX = x + s.lookX * w * 0.42;
  const irisY = eye.y + 0.8 + s.lookY * eye.h * 0.42;
  set(`iris${name}`, "cx", n1(irisX));
  set(`iris${name}`, "cy", n1(irisY));
  set(`spark${name}`, "cx", n1(irisX + eye.iris * 0.34));
  set(`spark${name}`, "cy", n1(irisY - eye.iris * 0.36));

  const raised = side < 0 ? s.browL : s.browR;
  const y = brow.y - raised * 10 + blink * 1.5;
  const knit = s.knit * 5;
  const middle = x + side;
  const arched = y - brow.arch * (1 + Math.max(0, raised)) - 2;
  // y grows downwards, so a `knit` of 1 lifts the inner end by 5 and lowers the outer one by 3.5.
  set(
    `brow${name}`,
    "d",
    `M${n1(middle - side * brow.w)} ${n1(y - knit + 2)}Q${n1(middle + side * brow.w * 0.2)} ${n1(arched)} ` +
      `${n1(middle + side * brow.w)} ${n1(y + knit * 0.7 + 3 - eye.slant * 0.5)}`,
  );
}
