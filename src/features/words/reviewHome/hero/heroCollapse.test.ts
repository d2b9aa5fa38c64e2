import { heroHeights } from "./heroCollapse";

test.each([
  [{ hasShelf: true }, { expanded: 241, collapsed: 121, travel: 120, swap: 109 }],
  [{ hasShelf: false }, { expanded: 151, collapsed: 129, travel: 22, swap: 11 }],
  [
    { hasShelf: true, subtitleHeight: 42 },
    { expanded: 261, collapsed: 121, travel: 140, swap: 119 },
  ],
])("the hero with %j", (parts, heights) => {
  expect(heroHeights({ topInset: 48, titleHeight: 41, subtitleHeight: 22, ...parts })).toMatchObject(heights);
});
