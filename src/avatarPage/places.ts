/*
 * Builds the SVG markup around a figure, either plain on a stage or leaning out of a round window.
 * The window is put together from back to front: water, bubbles and upper rim, then the clipped
 * figure, then the lower rim over it. Rim, clip and water take their measures from WINDOW, so that
 * they move together.
 */
import { SPLIT_GREEN_TONE, SPLIT_PERSONA_TONES } from "@/theme/personaTones";
import { figureMarkup } from "./figure/markup";
import type { AvatarPlace } from "./slots";
import type { Tutor } from "./tutors/tutor";

// Where the tutor stands. In a call the picture is 420 by 533, and the figure leans out of a round window.

const WINDOW = { x: 210, y: 296, radius: 193 };
/**
 * 3% of the radius, 5.79 here.
 */
const RIM = WINDOW.radius * 0.03;
/** The figure's own stage of 400 by 500 within the picture. */
const FIGURE = 'x="22.5" y="53" width="366.7" height="458.4"';

const BUBBLES = [
  [52, 372, 12],
  [78, 420, 7],
  [106, 190, 6],
  [352, 272, 15],
  [372, 330, 6],
  [330, 222, 8],
];

/** The upper half of the rim, or the lower one. */
const halfRim = (side: 1 | -1) => {
  // Half a rim further in, so that a line as wide as RIM ends at the window's edge: 193 - 2.895 =
  // 190.105.
  const radius = WINDOW.radius - RIM / 2;
  // Both arcs run clockwise. Side 1 goes from left (19.895) to right (400.105) and so over the
  // top; side -1 goes back along the bottom.
  const [from, to] = [WINDOW.x - side * radius, WINDOW.x + side * radius];
  return `M${from} ${WINDOW.y}A${radius} ${radius} 0 0 1 ${to} ${WINDOW.y}`;
};

function porthole(key: string, tutor: Tutor) {
  const { bg, accent } = (SPLIT_PERSONA_TONES[key] ?? SPLIT_GREEN_TONE).dark;
  const { x, y, radius } = WINDOW;
  const inner = radius * 0.98;
  // Open above the window's middle, where the figure may lean out, and the lower half of a circle
  // below it. The figure's box ends at y 511.4 and the window at 489, so without this clip it
  // would hang out below.
  const hole = `M-60 -60H480V${y}H${x + inner}A${inner} ${inner} 0 0 1 ${x - inner} ${y}H-60Z`;
  // Each bubble starts 0.4 s after the one before, and its spark sits up and to the left by 0.35
  // of its radius.
  const bubbles = BUBBLES.map(
    ([cx = 0, cy = 0, r = 0], index) =>
      `<g class="bubble" style="--late:${index * 0.4}s"><circle cx="${cx}" cy="${cy}" r="${r}"/>` +
      `<circle cx="${cx - r * 0.35}" cy="${cy - r * 0.35}" r="${r * 0.18}" class="spark"/></g>`,
  );
  return `
    <svg class="call" viewBox="0 0 420 533" style="--bg:${bg};--accent:${accent}" aria-hidden="true">
      <defs>
        <radialGradient id="water" cx="50%" cy="36%" r="68%">
          <stop offset="0" stop-color="${accent}" stop-opacity=".4"/>
          <stop offset=".55" stop-color="${accent}" stop-opacity=".22"/>
          <stop offset="1" stop-color="${accent}" stop-opacity=".1"/>
        </radialGradient>
        <clipPath id="hole"><path d="${hole}"/></clipPath>
      </defs>
      <g class="window">
        <circle cx="${x}" cy="${y}" r="${radius}" fill="url(#water)"/>
        ${bubbles.join("")}
        <path d="M46 238A172 172 0 0 1 106 158" class="shine"/>
        <path d="${halfRim(1)}" class="rim"/>
      </g>
      <g clip-path="url(#hole)"><g class="rising">
        <svg ${FIGURE} viewBox="0 0 400 500" overflow="visible">${figureMarkup(tutor)}</svg>
      </g></g>
      <path d="${halfRim(-1)}" class="rim window"/>
    </svg>`;
}

const stage = (tutor: Tutor) =>
  `<svg class="stage rising" viewBox="0 0 400 500" preserveAspectRatio="xMidYMax" aria-hidden="true">${figureMarkup(tutor)}</svg>`;

export const placeMarkup = (place: AvatarPlace, key: string, tutor: Tutor): string =>
  place === "call" ? porthole(key, tutor) : stage(tutor);
