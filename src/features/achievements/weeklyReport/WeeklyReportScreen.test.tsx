/*
 * Runs the report screen against a scripted server: a first request that fails, a retry that
 * succeeds, then the help texts of two figures.
 */
import { act, fireEvent, render, screen } from "@testing-library/react-native";
import { CacheForTests } from "@/data/cacheForTests";
import { type ScriptedAnswer, scriptServer } from "@/data/scriptedServer";
import { WeeklyReportScreen } from "./WeeklyReportScreen";

// The screen reads its week from the route, so useRoute is replaced and the rest of the navigation
// library stays real.
jest.mock("@react-navigation/native", () => ({
  ...jest.requireActual("@react-navigation/native"),
  useRoute: () => ({ params: { weekOffset: 1 } }),
}));

/**
 * Only the fields checked below are given. The report also reads the lengths of other lists, so
 * those have to be filled in between the server and the screen.
 */
const WEEK = {
  weekRange: "3/1 – 3/7",
  kpis: [
    { key: "readWords", value: 3240, delta: 4 },
    { key: "studyMinutes", value: 60, delta: -3 },
  ],
};

test("last week comes at the second attempt, and explains one figure at a time", async () => {
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
  // Read anew by the callback at each request, so assigning to it later changes the next answer;
  // this must happen before Retry is pressed.
  let answer: ScriptedAnswer = { status: 400, data: { message: "The week is being counted." } };
  const sent = scriptServer(() => answer);
  render(<WeeklyReportScreen />, { wrapper: CacheForTests });
  expect(await screen.findByText("The week is being counted.")).toBeOnTheScreen();
  answer = { data: WEEK };
  await act(async () => fireEvent.press(screen.getByRole("button", { name: "Retry" })));
  expect(await screen.findByText("Previous week · 3/1 – 3/7")).toBeOnTheScreen();
  // The retry has to ask for the same week as the first attempt.
  expect(sent.map(({ query }) => query)).toEqual([{ weekOffset: 1 }, { weekOffset: 1 }]);
  expect(screen.getByText("+4")).toBeOnTheScreen();
  expect(screen.getByText("-3")).toBeOnTheScreen();

  fireEvent.press(screen.getByRole("button", { name: "Words Read" }));
  expect(screen.getByText(/real word counts/)).toBeOnTheScreen();
  fireEvent.press(screen.getByRole("button", { name: "Study Time" }));
  expect(screen.queryByText(/real word counts/)).toBeNull();
  expect(screen.getByText(/Voice conversation time/)).toBeOnTheScreen();
});
