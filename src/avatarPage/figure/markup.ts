/*
 * Builds the SVG of a tutor once and gives the means to change it afterwards. Elements that move
 * carry a `data-part` name, and the drawing functions reach them only by that name, so a renamed
 * part silently stops moving. Many paths have no outline here and stay empty until the first draw.
 * The figure is shown twice: a `use` copy in the tutor's tone with a wider line lies behind and
 * follows each change, which makes the rim. The markup must be in the host before `createParts`
 * runs.
 */
import { bothSides, CORAL, flat, INK, LINE, path, shape, stroke, WHITE } from "../drawing";
import type { Tutor } from "../tutors/tutor";

/** Heads are drawn a little smaller than they are shown. */
const GROWN = 'transform="translate(0 92) scale(1.12) translate(0 -92)" class="grown"';

/** from the elbow to the wrist */
export const FOREARM = 112;

/**
 * White and lid lie outside the clipped group, the iris and its spark inside, so a falling lid
 * covers them. The lid comes last to draw its line over their edge.
 */
const eye = (side: "L" | "R", iris: number) => `
  <path data-part="white${side}" fill="${WHITE}" stroke="none"/>
  <g clip-path="url(#eye${side})" stroke="none">
    <circle data-part="iris${side}" r="${iris}" fill="${INK}"/>
    <circle data-part="spark${side}" r="${iris * 0.32}" fill="${WHITE}"/>
  </g>
  <path data-part="lid${side}"/>`;

/**
 * Later parts cover earlier ones: the teeth hide the tongue, the tip lies over the teeth, and the
 * lips close the edge of all that is clipped.
 */
const MOUTH = `
  <path data-part="mouth" fill="#7B2A35" stroke="none"/>
  <g clip-path="url(#mouth)" stroke="none">
    <path data-part="tongue" fill="${CORAL}"/>
    <path data-part="teeth" fill="${WHITE}"/>
    <path data-part="teethLow" fill="${WHITE}" stroke="${INK}" stroke-width="2.4"/>
    <path data-part="tip" fill="${CORAL}" stroke="${INK}" stroke-width="3"/>
  </g>
  <path data-part="lips"/>`;

/**
 * Drawn around x = 0, since the torso group moves it to the middle of the stage. It starts at y
 * 240, and the head, which comes later in the markup, covers that upper end.
 */
function neck({ neck: half, skin, shade }: Tutor) {
  const outline = [
    [-half, 240, 1],
    [-half, 292],
    [-half - 24, 318, 1],
    [0, 400],
    [half + 24, 318, 1],
    [half, 292],
    [half, 240, 1],
  ] as const;
  // Stays 3 inside the neck on both sides, half a line width, so it doesn't run over the ink: a
  // half width of 30 gives -27 to 27.
  const shadow = `M${3 - half} 286Q0 316 ${half - 3} 286V240H${3 - half}Z`;
  return shape(outline, skin) + path(shadow, shade, flat);
}

/**
 * The clipped group covers the inner half of the face's line, so `edge` draws that line again on
 * top. The top hair is used here a second time as the shadow it casts, cut off at the face.
 */
function face(tutor: Tutor) {
  const { eye: eyes, skin, shade, hair, brow, browShape, lips, marks, top } = tutor;
  const { width, slit } = browShape;
  return `
    <path data-part="face" fill="${skin}"/>
    <g clip-path="url(#face)" class="cut">
      <g data-part="cast" class="cast" style="--shade:${shade}">${top}</g>
      ${tutor.stubble ? `<path data-part="stubble" fill="${shade}" stroke="none"/>` : ""}
      <g data-part="cheeks" fill="${tutor.blush ?? CORAL}" fill-opacity=".5" stroke="none">
        ${bothSides((side) => `<ellipse cx="${side * (eyes.x + 14)}" cy="36" rx="11" ry="7"/>`)}
      </g>
    </g>
    <path data-part="edge"/>
    ${tutor.beard ? `<path data-part="beard" fill="${hair}"/>` : ""}
    <g data-part="features" class="cut">
      ${eye("L", eyes.iris)}${eye("R", eyes.iris)}${marks ?? ""}
      ${lips ? `<path data-part="lip" stroke="${lips}" stroke-width="5"/>` : ""}${MOUTH}
      <path data-part="browL" stroke="${brow}" stroke-width="${width}"/>
      <path data-part="browR" stroke="${brow}" stroke-width="${width}" stroke-dasharray="${slit ?? "none"}"/>
    </g>
    <g data-part="nose" class="cut">${stroke(tutor.nose, INK, 5)}</g>`;
}

/**
 * Stand 3 beyond the width of the face; being drawn before it, their inner part is hidden.
 */
const ears = ({ face: { w }, skin }: Tutor) =>
  bothSides((side) => `<ellipse cx="${side * (w + 3)}" cy="12" rx="12" ry="16" fill="${skin}"/>`);

/** The whole figure on its stage of 400 by 500, with a thin rim that lifts it off dark grounds. */
export const figureMarkup = (tutor: Tutor): string => `
  <defs>
    <clipPath id="eyeL"><path data-part="clipL"/></clipPath>
    <clipPath id="eyeR"><path data-part="clipR"/></clipPath>
    <clipPath id="mouth"><path data-part="clipMouth"/></clipPath>
    <clipPath id="face"><path data-part="clipFace"/></clipPath>
  </defs>
  <g stroke="${INK}" stroke-linejoin="round" stroke-linecap="round" fill="none" style="--line:${LINE}px"
    transform="translate(0 ${tutor.low ?? 0})">
    <use href="#figure" stroke="${tutor.tone}" style="--line:${LINE + 5}px"/>
    <g id="figure" style="stroke-width:var(--line)">
      <g data-part="hairBack"><g ${GROWN}>${tutor.back ?? ""}</g></g>
      <g data-part="torso" transform="translate(200 0)">
        ${neck(tutor)}${tutor.body}
        ${tutor.folded ? `<g data-part="folded">${tutor.folded}</g>` : ""}
      </g>
      <g data-part="head"><g ${GROWN}>
        <g data-part="ears">${tutor.noEars ? "" : ears(tutor)}</g>
        ${face(tutor)}
        <g data-part="hairTop">${tutor.top}</g>
        ${tutor.glasses ? path(tutor.glasses.d, "none", { "data-part": "glasses", class: "cut", stroke: tutor.glasses.color, "stroke-width": 5 }) : ""}
      </g></g>
      <g data-part="arm" visibility="hidden">
        <g data-part="hand"></g>
        ${path(`M-40 100L-23 ${6 - FOREARM}H23L40 100Z`, tutor.sleeve)}
        ${path(`M-26 ${-FOREARM - 8}H26V${8 - FOREARM}H-26Z`, tutor.cuff)}
      </g>
    </g>
  </g>`;

export type SetPart = (part: string, attribute: string, value: string | number) => void;

/** Touches the document only for what has changed. */
export function createParts(host: Element): { set: SetPart; get(part: string): Element | undefined } {
  // Collected once, so elements added later are not found, such as those inside a redrawn hand. If
  // two elements share a name, the last one is used.
  const parts = new Map<string, Element>();
  for (const part of host.querySelectorAll("[data-part]"))
    parts.set(part.getAttribute("data-part") ?? "", part);
  // Knows only what went through `set`. Changing an attribute by another way would let a later
  // equal value be skipped.
  const last = new Map<string, string | number>();
  return {
    get: (part) => parts.get(part),
    set(part, attribute, value) {
      const key = `${part} ${attribute}`;
      // Values are mostly rounded by the callers, so small movements often end here without
      // touching the document.
      if (last.get(key) === value) return;
      last.set(key, value);
      // A part this tutor doesn't have is passed over, so callers may set "lip" or "glasses"
      // without asking first.
      parts.get(part)?.setAttribute(attribute, String(value));
    },
  };
}
