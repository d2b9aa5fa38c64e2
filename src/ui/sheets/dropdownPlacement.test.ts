import { placeDropdown } from "./dropdownPlacement";

test.each([
  [
    "opens upward near the bottom",
    { x: 16, y: 700, width: 368, height: 40 },
    { maxHeight: 320, bottom: 104 },
  ],
  ["opens downward with room below", { x: 16, y: 100, width: 368, height: 40 }, { maxHeight: 320, top: 144 }],
  ["stays within the right margin", { x: 300, y: 100, width: 80, height: 40 }, { left: 164, width: 220 }],
  [
    "opens downward with little room on both sides",
    { x: 0, y: 20, width: 80, height: 700 },
    { maxHeight: 60 },
  ],
])("%s", (_, trigger, expected) => {
  expect(placeDropdown(trigger, { width: 400, height: 800 })).toMatchObject(expected);
});

test("a narrow window leaves the panel its margins", () => {
  const trigger = { x: 100, y: 100, width: 80, height: 40 };
  expect(placeDropdown(trigger, { width: 240, height: 800 })).toMatchObject({ left: 16, width: 208 });
});
