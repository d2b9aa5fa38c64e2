import { darkColors, lightColors } from "./colors";
import { leading, topInsetPadding } from "./tokens";

test("every colour of both palettes is written in a form that all platforms read", () => {
  const channel = "(25[0-5]|2[0-4]\\d|1?\\d?\\d)";
  const colour = new RegExp(`^(#[0-9A-F]{6}|rgba\\(${channel},${channel},${channel},0\\.\\d+\\))$`);
  const faulty = [lightColors, darkColors].flatMap((palette) =>
    Object.entries(palette).filter(([, value]) => !colour.test(value)),
  );
  expect(faulty).toEqual([]);
});

test("line heights are whole, a half rounds up", () => {
  expect([leading(11), leading(13, 1.5), leading(14, 1.6), leading(15, 1.7)]).toEqual([17, 20, 22, 26]);
});

test("the top of a screen keeps clear of the status bar, and of the edge without one", () => {
  expect([0, 24, 44].map(topInsetPadding)).toEqual([48, 48, 52]);
});
