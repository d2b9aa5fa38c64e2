/*
 * Feeds SoundClock late, stuck and reset reports, and checks where it puts the sound.
 */
import { SoundClock } from "./soundClock";

test("old news do not hold back the lips, and a sound that stands still does", () => {
  const clock = new SoundClock();
  expect(clock.at(900)).toBe(0);
  // The sound began at 1000; each report is between 10 and 90 ms old.
  const ages = [90, 50, 10, 40, 70, 90, 60];
  ages.forEach((age, index) => {
    clock.tell((index + 1) * 100 - age, true, 1000 + (index + 1) * 100);
  });
  // By now the clock has drifted to about 693, 27 ms short.
  expect(Math.abs(clock.at(1720) - 720)).toBeLessThan(40);
  // The last move was at 1700, so the report at 2000 is past the 260 ms limit and stops the clock.
  for (let now = 1800; now <= 2100; now += 100) clock.tell(640, true, now);
  expect([clock.moves, clock.at(2150)]).toEqual([false, 640]);
  clock.tell(700, true, 2200);
  expect(clock.at(2250)).toBe(750);
  clock.tell(0, false, 2300);
  expect(clock.at(2400)).toBe(0);
});
