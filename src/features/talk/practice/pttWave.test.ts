import { barCountFor, createPttWave } from "./pttWave";

test.each([
  [0, 0],
  [40, 11],
  [70, 11],
  [200, 33],
  [500, 81],
])("%i points have room for %i bars", (width, count) => {
  expect(barCountFor(width)).toBe(count);
});

test("a loud moment begins in the middle and travels outwards", () => {
  const hear = createPttWave(11);
  const loudest = (scales: number[]) => scales.indexOf(Math.max(...scales));
  expect(loudest(hear(1))).toBe(5);
  hear(0);
  hear(0);
  const later = hear(0);
  expect(Math.abs(loudest(later) - 5)).toBeGreaterThan(0);
  for (let tick = 0; tick < 60; tick += 1) hear(0);
  expect(Math.max(...hear(0))).toBeCloseTo(0.14, 1);
});
