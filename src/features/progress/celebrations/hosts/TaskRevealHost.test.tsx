/*
 * Checks that finished tasks are announced by comparing the day's first remembered record with the
 * one a host finds on arrival. That first record lives outside the components, so it outlasts a
 * host until one takes it or a sign-out clears it.
 */
import { QueryClient, QueryClientProvider } from "@tanstack/react-query";
import { render, screen } from "@testing-library/react-native";
import { queryKeys } from "@/data/queryKeys";
import { runSignOutCleanUps } from "@/data/signOut";
import { rememberFirstToday } from "@/features/progress/firstToday";
import type { GamificationToday } from "@/features/progress/todayApi";
import { ThemeProvider } from "@/theme/ThemeProvider";
import { TaskRevealHost } from "./TaskRevealHost";

/**
 * The two variants differ in task "a" alone, so at most one task card can come of comparing them.
 */
const day = (completed: boolean): GamificationToday => ({
  dayKey: "2027-03-01",
  streakDays: 7,
  checkedToday: false,
  paths: [],
  tasks: [
    { taskId: "a", type: "reading", xp: 20, completed, xpAwarded: completed },
    { taskId: "b", type: "practice", xp: 20, completed: false, xpAwarded: false },
  ],
  perfectDone: 0,
  perfectTotal: 2,
  perfectAchieved: false,
  perfectXp: 30,
  todayXp: {},
  month: {},
  cta: null,
});

/**
 * Each host gets a new query client, so two hosts in one test share only what modules remember.
 */
function arrive(today: GamificationToday) {
  const client = new QueryClient();
  client.setQueryData(queryKeys.user.today(), today);
  return render(
    <QueryClientProvider client={client}>
      <TaskRevealHost />
    </QueryClientProvider>,
    { wrapper: ThemeProvider },
  );
}

beforeEach(() => {
  jest.useFakeTimers();
  runSignOutCleanUps();
});

test("what was done since the start is announced by a host that comes late, and by no second one", () => {
  rememberFirstToday(day(false));
  // This does not replace the first record; if it did, there would be no difference left to
  // announce.
  rememberFirstToday(day(true));
  const { unmount } = arrive(day(true));
  expect(screen.getByText(/Reading done/)).toBeTruthy();
  unmount();
  arrive(day(true));
  expect(screen.queryByText(/Reading done/)).toBeNull();
});

test("nothing is announced of what the last account did", () => {
  rememberFirstToday(day(false));
  // The finished day now becomes the first record of the next account, and it equals what the host
  // finds.
  runSignOutCleanUps();
  rememberFirstToday(day(true));
  arrive(day(true));
  expect(screen.queryByText(/Reading done/)).toBeNull();
});
