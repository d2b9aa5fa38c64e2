/*
 * Holds the drawing to exact coordinates where seeds or formulas fix them, and to bounds where the
 * shape may vary.
 */
import { blobd, buildChartSketch, chartPinPos, polyd, sketchCircled, wobble, wobblyRoute } from "./sketch";

const numbersOf = (path: string) => (path.match(/-?[\d.]+/g) ?? []).map(Number);

test("the stops swing along the chart", () => {
  // Five stops lie 79 / 4 = 19.75 apart, from x = 7 to x = 86. The first y is 30 + 14 * sin(0.6),
  // about 37.90.
  const pins = [0, 1, 2, 3, 4].map((index) => chartPinPos(index, 5));
  expect(polyd(pins)).toBe("M7.00 37.90 L26.75 38.38 L46.50 16.68 L66.25 30.24 L86.00 43.17");
  expect(polyd([chartPinPos(0, 1)])).toBe("M7.00 37.90");
});

test("the scenery is the same for everybody", () => {
  expect(buildChartSketch(0, -1)).toMatchObject({
    islandShades: ["M12.06 51.37 L14.40 50.20 M15.06 51.77 L17.40 50.60", "M59.66 9.17 L61.80 8.20"],
    pins: [],
    routeDone: "",
    routeTodo: "",
    arrow: "",
  });
});

test.each([
  // marked, sailed, arrow
  [-1, false, ""],
  [0, false, "M10.12 38.89 L12.20 37.94 M12.13 38.07 L10.21 36.82"],
  [1, true, expect.stringMatching(/^M8\d\.\d\d .+ M\d\d/)],
])("of two stops with the last marked at %d", (last, isSailed, arrow) => {
  const { routeDone, routeTodo, arrow: drawn } = buildChartSketch(2, last);
  expect(Boolean(routeDone)).toBe(isSailed);
  expect(routeTodo).toMatch(/ L97\.00 36\.00$/);
  expect(drawn).toEqual(arrow);
});

test("a hand wobbles by no more than it may, and ends where it should", () => {
  const line = wobble(
    [
      [0, 0],
      [26, 0],
    ],
    0,
  );
  // A length of 26 in steps of 2.6 gives 10 drawn points, and the exact end makes 11.
  expect(line).toHaveLength(11);
  // Seed 0 is taken as 1, so the first draw is 16807 / 2147483647.
  expect(line[0]?.[1]).toBeCloseTo((16807 / 2147483647 - 0.5) * 1.1, 10);
  expect(Math.max(...line.map(([, y]) => Math.abs(y)))).toBeLessThanOrEqual(0.55);
  expect(line.at(-1)).toEqual([26, 0]);
  expect(wobble([[3, 4]], 1)).toEqual([[3, 4]]);
  expect(wobblyRoute([[3, 4]], 1)).toBe("");
});

test("islands and rings stay about their middle", () => {
  for (const path of [blobd(50, 50, 10, 10, 5), sketchCircled(50, 50, 10, 77)]) {
    const numbers = numbersOf(path);
    // The island reaches at most 10 * 1.16 + 0.3 = 11.9 from its middle, the ring less, so 37 and
    // 63 leave a little room.
    expect(Math.min(...numbers)).toBeGreaterThan(37);
    expect(Math.max(...numbers)).toBeLessThan(63);
  }
});
