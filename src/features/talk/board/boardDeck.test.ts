import { followBoards, openDeck } from "./boardDeck";

const start = { slideCount: 2, newSlideEpoch: 2, isVisible: true };
const closedAt = (page: number) => ({ ...openDeck(start), isOpen: false, page });

test.each([
  ["a new slide opens the deck at it", closedAt(0), { ...start, slideCount: 3, newSlideEpoch: 3 }, true, 2],
  ["an update of a slide moves nothing", closedAt(0), start, false, 0],
  ["a board taken down closes the deck", openDeck(start), { ...start, isVisible: false }, false, 1],
  [
    "the first slide of the next conversation opens it",
    closedAt(1),
    { ...start, slideCount: 1, newSlideEpoch: 1 },
    true,
    0,
  ],
])("%s", (_, deck, boards, isOpen, page) => {
  expect(followBoards(deck, boards)).toMatchObject({ isOpen, page });
});

test("boards that were cleared are forgotten", () => {
  const cleared = followBoards(openDeck(start), { slideCount: 0, newSlideEpoch: 0, isVisible: false });
  const next = { slideCount: 2, newSlideEpoch: 2, isVisible: true };
  expect(followBoards(cleared, next)).toMatchObject({ isOpen: true, page: 1 });
});
