/*
 * Blends the mouth of the mood with the one being spoken and writes its outline, teeth and tongue.
 * Corners, upper and lower middle are computed first, and everything inside the mouth is placed
 * relative to them. The result is the chin drop, which the face needs in the same frame.
 */
import { n1 } from "../drawing";
import { MOUTH_PARTS, type Mouth, REST } from "../lipSync/mouthShapes";
import { clamp, ease, lerp } from "../maths";
import type { Targets } from "../springs";
import type { Tutor } from "../tutors/tutor";
import type { SetPart } from "./markup";

/** The mouth between what is felt and what is spoken. */
function mixMouth(s: Targets, spoken: Mouth): Mouth {
  const grin = clamp(s.grin);
  // Parts not named here keep their value at rest.
  const mouth: Mouth = {
    ...REST,
    w: 21 + s.smile * 3 + grin * 3,
    up: grin * 2,
    down: grin * 15,
    round: grin * 0.22,
    teeth: grin,
    tongue: grin * 0.45,
  };
  // A `talk` of 0 leaves the felt mouth, 1 gives the spoken one, and values between let speech
  // fade in and out.
  for (const part of MOUTH_PARTS) mouth[part] = lerp(mouth[part], spoken[part], clamp(s.talk));
  return mouth;
}

/** Gives how far the chin goes down. */
export function drawMouth(set: SetPart, tutor: Tutor, s: Targets, spoken: Mouth, yaw: number): number {
  const own = tutor.mouth;
  const p = mixMouth(s, spoken);
  // Lips part with a jump: a slit thinner than the line would only look like a thick line.
  const amount = lerp(1, tutor.move.talk, clamp(s.talk)) * ease((p.up + p.down) / 4);
  const w = p.w * own.size * (1 + clamp(s.smile) * 0.06);
  const [up, down] = [p.up * amount, p.down * amount];
  const open = up + down;
  const flat = 1 - p.round;
  // Rounded lips can't smile as broadly: at a `round` of 1 only a quarter of the lift is left.
  const lift = clamp(own.smile + s.smile, -0.6, 1.25) * 6.5 * (1 - p.round * 0.75);
  const x = s.mouthX + yaw * 1.5;
  const { y } = own;
  const skew = own.skew * flat;
  const [left, right] = [x - w, x + w];
  // Corners rise with the lift while the middle sinks by about half of it, which bends the line
  // into a smile. Skew acts mostly on the right corner.
  const [leftY, rightY] = [y - lift + skew * 0.1, y - lift - skew * 1.9];
  const [top, low] = [y - up + lift * 0.45, y + down + lift * 0.55];
  const slope = skew * 0.35;
  const bend = w * lerp(0.5, 0.56, p.round);
  const rise = lerp(0.55, lerp(0.15, 0.56, p.round), p.round);

  // Goes from the left corner to the right and stays open; `lower` has no start of its own and
  // must follow it directly, leading back and closing the shape.
  const upper =
    `M${n1(left)} ${n1(leftY)}C${n1(left + flat * w * 0.3)} ${n1(lerp(leftY, top, rise))} ` +
    `${n1(x - bend)} ${n1(top + slope)} ${n1(x)} ${n1(top)}` +
    `S${n1(right - flat * w * 0.3)} ${n1(lerp(rightY, top, rise))} ${n1(right)} ${n1(rightY)}`;
  const lower =
    `C${n1(right - flat * w * 0.16)} ${n1(lerp(rightY, low, 0.58))} ${n1(x + bend)} ${n1(low - slope)} ` +
    `${n1(x)} ${n1(low)}S${n1(left + flat * w * 0.16)} ${n1(lerp(leftY, low, 0.58))} ${n1(left)} ${n1(leftY)}Z`;
  // One outline for fill, line and clip keeps teeth and tongue inside the lips.
  for (const part of ["mouth", "lips", "clipMouth"]) set(part, "d", upper + lower);
  set("lips", "stroke-width", n1(lerp(5.4, 4.2, clamp(open / 8))));
  set("mouth", "data-open", n1(open));

  // 0 stands for no teeth, as the test below reads it. With `open` 10 and `teeth` 1 the edge lies
  // 7.5 under the upper lip, and never more than 9.5 for that value.
  const bite = open < 2 ? 0 : top + Math.min(open * 0.5 * p.teeth + 2.5 * p.teeth, 9.5 * p.teeth);
  const biteY = n1(bite - lift * 0.6);
  const teeth = `M${n1(left - 4)} ${n1(top - 14)}H${n1(right + 4)}V${biteY}Q${n1(x)} ${n1(bite + 2)} ${n1(left - 4)} ${biteY}Z`;
  set("teeth", "d", bite ? teeth : "");
  // At 0 the edge lies on the lower lip, at 1 about halfway up to the upper one.
  const lowTeethY = n1(lerp(low, lerp(top, low, 0.52), p.lowTeeth));
  const lowTeeth = `M${n1(left)} ${n1(low + 4)}H${n1(right)}V${lowTeethY}H${n1(left)}Z`;
  set("teethLow", "d", p.lowTeeth > 0.3 && open > 2 ? lowTeeth : "");
  // Measured up from the lower lip, so the tongue sinks along with the jaw.
  const tongueY = n1(low - clamp(p.tongue, 0, 1.25) * open * 0.62);
  const tongue =
    `M${n1(x - w * 0.72)} ${n1(low + 6)}C${n1(x - w * 0.7)} ${tongueY} ` +
    `${n1(x + w * 0.7)} ${tongueY} ${n1(x + w * 0.72)} ${n1(low + 6)}Z`;
  set("tongue", "d", p.tongue > 0.05 && open > 4 ? tongue : "");
  const [tipLeft, tipRight] = [n1(x - w * 0.42), n1(x + w * 0.42)];
  const tip = `M${tipLeft} ${n1(bite + 1)}Q${n1(x)} ${n1(bite - 4)} ${tipRight} ${n1(bite + 1)}V${n1(low)}H${tipLeft}Z`;
  set("tip", "d", p.tongue > 1.5 ? tip : "");
  set("lip", "d", `M${tipLeft} ${n1(low + 9)}Q${n1(x)} ${n1(low + 11)} ${tipRight} ${n1(low + 9)}`);
  // The chin follows less than the lip: a drop of 15 moves it by 6.3.
  return down * 0.42;
}
