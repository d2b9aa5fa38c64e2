/*
 * Pins down the geometry of the beam with small boards whose points can be worked out by hand.
 * Values are rounded to two decimals before they are compared, since the corners come from sines
 * and cosines.
 */
import {
  beamOutlineRounded,
  computeBottomProjectorGeometry,
  convexHull,
  formatBeamPoints,
  roundedRectPoints,
  roundPt,
} from "./projectorGeometry";

const board = { x: 0, y: 0, w: 100, h: 50 };
const lens = { x: 150, y: 100 };

test("the beam meets the side of the board that faces the lens", () => {
  // Four corners of 7 points make 28. The 10 that lie between the two outermost rays fall inside
  // the hull, and the lens adds one: 19.
  expect(convexHull([lens, ...roundedRectPoints(board, 10)])).toHaveLength(19);
  const outline = beamOutlineRounded(lens, board, 10).map(roundPt);
  expect(outline).toHaveLength(13);
  expect(outline[0]).toEqual(lens);
  // The lower left corner has its centre at (10, 40); 15 degrees past its lowest point gives 10 −
  // 2.59 and 40 + 9.66.
  expect(outline[1]).toEqual({ x: 7.41, y: 49.66 });
  expect(outline).toContainEqual({ x: 100, y: 40 });
  expect(outline.at(-1)).toEqual({ x: 98.66, y: 5 });
});

const room = {
  zoneW: 390,
  zoneH: 844,
  deviceAnchor: { right: 16, bottom: 50 },
  deviceW: 46,
  deviceH: 29,
  screenRadius: 16,
  lensOffset: { x: 15, y: 13 },
};

test("a projector throws its light from its lens", () => {
  const {
    device,
    lens: at,
    beam,
  } = computeBottomProjectorGeometry({
    ...room,
    screenRect: { left: 16, top: 490, width: 358, height: 220 },
  });
  // 390 − 16 − 46 is 328 and 844 − 50 − 29 is 765; the lens offset then leads to (343, 778).
  expect(device).toEqual({ left: 328, top: 765, width: 46, height: 29 });
  expect(at).toEqual({ cx: 343, cy: 778 });
  expect(beam.hull).toContainEqual({ x: 343, y: 778 });
  expect(beam.reach).toBeGreaterThan(300);
});

test.each([
  ["a lens in the board", { left: 300, top: 700, width: 90, height: 140 }],
  ["a board without a height", { left: 16, top: 490, width: 358, height: 0 }],
])("%s gives no beam", (_, screenRect) => {
  expect(computeBottomProjectorGeometry({ ...room, screenRect }).beam).toMatchObject({ hull: [], reach: 0 });
});

test("corners meet on a low board, and a shape is written as drawings take it", () => {
  // A height of 10 limits the radius to 5, so the outline starts at half the height.
  expect(roundedRectPoints({ ...board, h: 10 }, 16).map(roundPt)[0]).toEqual({ x: 0, y: 5 });
  // A negative radius counts as 0, yet each corner still yields its 7 points, all in one spot.
  expect(roundedRectPoints(board, -1)).toHaveLength(28);
  expect(
    formatBeamPoints([
      { x: 10, y: 20.5 },
      { x: 3.25, y: 4 },
    ]),
  ).toBe("10,20.5 3.25,4");
  expect(formatBeamPoints([])).toBe("");
});
