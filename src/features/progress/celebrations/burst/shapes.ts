import type { ParticleShape } from "./simulate";

/** Width and height, as shares of the size. Every other shape fills a square. */
const BOXES: { [shape in ParticleShape]?: [width: number, height: number] } = {
  rect: [1, 0.64],
  drop: [0.72, 0.72],
  fan: [0.9, 0.45],
  diamond: [0.55, 0.55],
  ring: [0.8, 0.8],
};

export function shapeBox(shape: ParticleShape, size: number) {
  const [width, height] = BOXES[shape] ?? [1, 1];
  return { width: width * size, height: height * size };
}

/** The colour with little of it left. */
export const hexA = (color: string) =>
  `rgba(${[1, 3, 5].map((at) => Number.parseInt(color.slice(at, at + 2), 16)).join(",")},0.16)`;

export const ringWidth = (width: number) => Math.max(1.5, 0.13 * width);
export const BUBBLE_LINE = 1.4;
