/*
 * Checks which page comes to the front and whether the projector is on as slides and plan come and
 * go. Each case starts from a projection, hands it changed boards and looks at the result.
 */
import { beginProjection, followBoards, type ProjectedBoards } from "./projection";

const boards = (change: Partial<ProjectedBoards>): ProjectedBoards => ({
  slideCount: 2,
  hasPlan: true,
  newSlideEpoch: 2,
  isVisible: true,
  ...change,
});

test("a call that begins with a plan alone leaves the projector off", () => {
  // The plan alone makes one page, so the last is 0; the first slide then lands on page 1.
  const begun = beginProjection(boards({ slideCount: 0, newSlideEpoch: 0, isVisible: false }));
  expect(begun).toMatchObject({ isOn: false, page: 0 });
  expect(followBoards(begun, boards({ slideCount: 1, newSlideEpoch: 1 }))).toMatchObject({
    isOn: true,
    page: 1,
  });
});

/**
 * On, with the plan in front of two slides, so a jump to a new slide shows as a change of page.
 */
const known = { ...beginProjection(boards({})), page: 0 };

// The second case keeps two slides and raises just the epoch: three pages, so the last is 2.
test.each([
  ["a new slide", { slideCount: 3, newSlideEpoch: 3 }, { isOn: true, page: 3 }],
  ["a new slide in place of the oldest", { newSlideEpoch: 3 }, { isOn: true, page: 2 }],
  [
    "the first slide after the boards were cleared",
    { slideCount: 1, newSlideEpoch: 1 },
    { isOn: true, page: 1 },
  ],
  ["a board that is taken down", { isVisible: false }, { isOn: false, page: 0 }],
])("%s", (_, change, expected) => {
  expect(followBoards(known, boards(change))).toMatchObject(expected);
});

test("a verdict on the same slide moves nothing, and fewer pages leave the last in front", () => {
  // `toBe` asks for the very same object, because the dock sets state whenever it gets another
  // one.
  expect(followBoards(known, boards({}))).toBe(known);
  const cleared = boards({ slideCount: 0, newSlideEpoch: 0, isVisible: false });
  expect(followBoards({ ...known, page: 2 }, cleared).page).toBe(0);
});

test("a plan that becomes known meanwhile leaves the slide in front", () => {
  const begun = beginProjection(boards({ hasPlan: false }));
  // Two slides without a plan end on page 1; the plan takes page 0 and pushes that slide to 2.
  expect([begun.page, followBoards(begun, boards({})).page]).toEqual([1, 2]);
});
