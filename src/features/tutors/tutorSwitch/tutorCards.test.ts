/*
 * Checks the order and content of the cards, and the scroll offsets for a viewport 500 high.
 */
import type { CustomPersona, VoicePersona } from "@/features/tutors/personasApi";
import { selectedCardScrollOffset, tutorCards } from "./tutorCards";

test("the house's tutors stand in the order of the showcase, the learner's own after them", () => {
  // The stranger is not in the showcase and gets no card, whereas aarav gets one without being
  // passed in.
  const personas = ["kai", "jasmine", "stranger"].map((key) => ({ key }) as VoicePersona);
  const own = { id: "c1", displayName: "Leo", summary: "", styleDescription: "Slow" } as CustomPersona;
  const cards = tutorCards(personas, [own], (key: string) => key, true);
  expect(cards.map(({ key }) => key)).toEqual(["jasmine", "kai", "aarav", "c1"]);
  expect(cards.at(-1)).toMatchObject({ name: "Leo", tagline: "Slow", source: null });
  expect(tutorCards(personas, [], (key: string) => key, false)[0]?.accent).toBeUndefined();
});

// In the second row the card ends at 550, plus 12 of margin makes 562, and less 500 that is 62. A
// card 600 high cannot fit and aligns its top: 1000 less 12.
test.each([
  [100, 50, 0, null],
  [100, 450, 0, 62],
  [100, 200, 300, 188],
  [600, 1000, 0, 988],
  [600, 1000, 988, null],
  [0, 1000, 0, null],
])("a card %d high at %d, scrolled to %d: %d", (height, top, scrollY, offset) => {
  expect(selectedCardScrollOffset({ top, height, viewportHeight: 500, scrollY })).toBe(offset);
});
