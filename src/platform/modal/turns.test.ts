/*
 * Drives the queue of modals with fake timers and records which ones begin, and when. The queue
 * lives in lists shared by the whole module, so the first test lets all its modals leave before
 * the second starts.
 */
import { type Place, takeTurn } from "./turns";

beforeEach(() => jest.useFakeTimers());

it("lets a modal wait until those before it have left, and one inside another open at once", () => {
  const opened: string[] = [];
  const ask = (name: string, outer: Place | null = null) => {
    const place = { outer };
    return { place, leave: takeTurn(place, () => opened.push(name)) };
  };
  const sheet = ask("sheet");
  const question = ask("question in the sheet", sheet.place);
  const badge = ask("badge");
  const nobody = ask("closed before its turn");
  const level = ask("level");
  expect(opened).toEqual(["sheet", "question in the sheet"]);
  // It is still waiting, so it is dropped at once and no timer starts; "level" can therefore
  // follow "badge" directly.
  nobody.leave(400);
  question.leave(400);
  sheet.leave(400);
  jest.advanceTimersByTime(399);
  expect(opened).toHaveLength(2);
  jest.advanceTimersByTime(1);
  expect(opened.slice(2)).toEqual(["badge"]);
  badge.leave(0);
  jest.runAllTimers();
  expect(opened.slice(3)).toEqual(["level"]);
  level.leave(0);
  jest.runAllTimers();
});

it("lets a modal that opens again wait until it has left itself, or is said to have", () => {
  const place = { outer: null };
  const begin = jest.fn();
  const leaveFirst = takeTurn(place, begin);
  leaveFirst(400);
  // A place does not count as inside itself, so the same modal has to queue behind its own
  // departure.
  const leave = takeTurn(place, begin);
  expect(begin).toHaveBeenCalledTimes(1);
  // Cuts the 400 ms short; the older timer later finds nothing to remove.
  leaveFirst(0);
  jest.advanceTimersByTime(0);
  expect(begin).toHaveBeenCalledTimes(2);

  const next = jest.fn();
  takeTurn({ outer: null }, next);
  jest.advanceTimersByTime(1000);
  expect(next).not.toHaveBeenCalled();
  leave(0);
  jest.runAllTimers();
  expect(next).toHaveBeenCalledTimes(1);
});
