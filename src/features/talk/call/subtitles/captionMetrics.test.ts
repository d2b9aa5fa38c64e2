import {
  splitCaptionScrim,
  splitCaptionScrimTop,
  splitCaptionShrink,
  splitCaptionSize,
  splitTextScale,
} from "./captionMetrics";

test.each([
  [1.25, "stacked", 1.125],
  [1.08, "stacked", 0.972],
  [1.08, "wide", 1.08],
])("letters scaled by %p are %s by %p", (scale, mode, expected) => {
  expect(splitTextScale(scale, mode)).toBe(expected);
});

test.each([
  ["ai", -2, 20, 27.5],
  ["ai", 1, 17.4, 26.1],
  ["ai", 2, 14.8, 22.2],
  ["ai", 7, 12.4, 18.6],
  ["user", 0, 16, 25.6],
  ["user", 1, 16, 24],
  ["user", 2, 14.8, 22.2],
  ["ai", Number.NaN, 20, 30],
])("a line of %s, %p steps back", (role, depth, fontSize, lineHeight) => {
  expect(splitCaptionSize(role, depth)).toEqual({ fontSize, lineHeight });
});

test("a veil fades in above the captions and out below them", () => {
  expect(splitCaptionShrink(3)).toBe(0.62);
  expect([splitCaptionScrimTop(10), splitCaptionScrimTop(200)]).toEqual([-36, 144]);
  const { height, stops } = splitCaptionScrim(100);
  expect(height).toBe(184);
  expect(stops.map(({ offset, alpha }) => [offset, alpha])).toEqual([
    [0, 0],
    [0.0652, 0.102],
    [0.1304, 0.325],
    [0.1957, 0.548],
    [0.2609, 0.65],
    [0.8478, 0.65],
    [0.9239, 0.26],
    [1, 0],
  ]);
  expect(splitCaptionScrim(Number.NaN)).toEqual(splitCaptionScrim(-3));
});
