/** The sea that a learner's word crosses, in units: one is a pixel on phones. */
export const SEA_HEIGHT = 100;
const WATER = 66;
export const FLOAT_LINE = 80;

/** The steps of the way, each with where its float lies. */
export function stepsOfWay(width: number, target: number) {
  const start = 18;
  const step = (width - 74 - start) / Math.max(1, target);
  return Array.from({ length: target + 1 }, (_, index) => start + index * step);
}

/** A wave across the whole width; `shift` moves its crests. */
export function wave(width: number, top: number, shift: number): string {
  const length = 60;
  const crests = Math.ceil(width / length) + 2;
  const swell = Array.from({ length: crests }, () => `q15 -7 30 0t30 0`).join("");
  return `M${shift - length} ${top}${swell}V${SEA_HEIGHT}H0Z`;
}

export const WAVES = { back: WATER - 3, middle: WATER + 3, front: WATER + 24 };

export const LIGHTHOUSE = {
  y: WATER,
  fromRight: 34,
  tower: "M-8.5-4L-6-42H6L8.5-4Z",
  stripes: "M-7.9-13L-7.2-23H7.2L7.9-13Z M-6.6-33L-6-42H6L6.6-33Z",
  gallery: "M-8.5-42H8.5",
  lamp: "M-4.8-52h9.6v10h-9.6Z",
  roof: "M-7-52Q0-62 7-52Z",
  rock: "M-24 8q3-14 14-13q10-5 20 0q11 0 14 13z",
  beam: "M0-47L-175-62V-32Z M0-47L60-54V-40Z",
};
