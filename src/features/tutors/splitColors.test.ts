/*
 * Checks the lookup of tutor tones and the colour arithmetic against fixed results.
 */
import { splitHexA, splitHslToRgb, splitPersonaKey } from "./splitColors";

// "constructor" exists on every plain object, so it shows that inherited names do not count as
// tutors.
test.each([
  [" Kai ", "kai"],
  ["custom-7", null],
  ["constructor", null],
  ["", null],
  [null, null],
])("the tone of the tutor %p is %p", (personaKey, tone) => {
  expect(splitPersonaKey(personaKey)).toBe(tone);
});

// Hue -30 wraps to 330; with p 0.25 and q 0.75 the channels 0.75, 0.25 and 0.5 round to 191, 64
// and 128.
test("colours are mixed as browsers mix them", () => {
  expect(splitHexA("#F8C4A4", 0.6)).toBe("rgba(248,196,164,0.6)");
  expect(splitHslToRgb(-30, 0.5, 0.5)).toEqual([191, 64, 128]);
  expect(splitHslToRgb(0, 0, 0.62)).toEqual([158, 158, 158]);
  expect(splitHslToRgb(166, 0.6, 0.62)).toEqual([100, 216, 189]);
});
