/*
 * Runs the overlay host against the real store with a faked clock, to pin down order, waiting
 * times and what happens to a perfect day that is no longer today's. Time moves only through pass,
 * which wraps the timers in act so that their redraws are done before the next check.
 */
import { act, render, screen } from "@testing-library/react-native";
import {
  type CelebrationOverlay,
  useCelebrationStore,
} from "@/features/progress/celebrations/celebrationStore";
import { localDayKey } from "@/services/localDay";
import { ThemeProvider } from "@/theme/ThemeProvider";
import { CelebrationOverlayHost } from "./CelebrationOverlayHost";

const store = useCelebrationStore.getState;
const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms));

const milestone: CelebrationOverlay = { kind: "milestone", id: "streak-3", payload: { days: 3 } };
const perfectDay = (dayKey: string, readyAt?: number): CelebrationOverlay => ({
  kind: "perfectDay",
  id: `perfect-${dayKey}`,
  readyAt,
  payload: { dayKey, taskCount: 3, taskXp: 60, perfectXp: 30, checkinXp: 0, totalXp: 90, weight: "micro" },
});

beforeEach(() => {
  // Ten seconds before local midnight on 1 March (months count from 0). The first test uses 2
  // seconds and stays within the day; the second one crosses it.
  jest.useFakeTimers({ now: new Date(2027, 2, 1, 23, 59, 50) });
  store().resetForDebug();
  store().setHomeFocused(true);
  render(<CelebrationOverlayHost />, { wrapper: ThemeProvider });
});

test("one after the other, each when it is ready, and only on Home", () => {
  act(() => {
    store().enqueueOverlay(milestone);
    store().enqueueOverlay(perfectDay(localDayKey(), Date.now() + 1600));
  });
  // The perfect day was added second but comes first, and its 1600 ms hold the milestone back too:
  // nothing at 1500, the sheet at 1600.
  pass(1500);
  expect(store().activeOverlay).toBeNull();
  pass(100);
  expect(screen.getByText("Perfect day!")).toBeTruthy();

  act(() => store().setHomeFocused(false));
  expect(screen.queryByText("Perfect day!")).toBeNull();
  act(() => store().setHomeFocused(true));
  expect(screen.getByText("Perfect day!")).toBeTruthy();

  act(() => store().dismissOverlay());
  pass(399);
  expect(store().activeOverlay).toBeNull();
  pass(1);
  expect(screen.getByText("3-day streak")).toBeTruthy();
});

test("yesterday's perfect day is dropped, in the queue and when Home comes back", () => {
  act(() => {
    // The day before 1 March 2027. It is dropped in the same timer run that activates the
    // milestone, so one gap of 400 ms is enough.
    store().enqueueOverlay(perfectDay("2027-02-28"));
    store().enqueueOverlay(milestone);
  });
  pass(400);
  expect(store().activeOverlay?.id).toBe("streak-3");

  act(() => store().dismissOverlay());
  act(() => store().enqueueOverlay(perfectDay(localDayKey())));
  pass(400);
  expect(screen.getByText("Perfect day!")).toBeTruthy();
  act(() => store().setHomeFocused(false));
  // From about 23:59:51 this leads into 2 March, so the sheet hidden since then has the wrong day
  // key when Home returns.
  pass(20_000);
  act(() => store().setHomeFocused(true));
  expect(screen.queryByText("Perfect day!")).toBeNull();
  expect(store().activeOverlay).toBeNull();
});
