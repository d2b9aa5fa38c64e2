/*
 * Renders the screen over a scripted ledger whose reviews fill more than two pages, to show that
 * the pages after the first are fetched although they add no rows.
 */
import { render, screen } from "@testing-library/react-native";
import { CacheForTests } from "@/data/cacheForTests";
import { scriptServer } from "@/data/scriptedServer";
import { CurrencyGuideScreen } from "./CurrencyGuideScreen";

jest.mock("@react-navigation/native", () => ({
  ...jest.requireActual("@react-navigation/native"),
  useRoute: () => ({ params: { xpTotal: 110 } }),
}));

test("a long review is one row of the history, and what was earned before it is there, too", async () => {
  jest.spyOn(console, "log").mockImplementation(() => {});
  // Fifty reviews run into the third page of 20 and fold into one row. The check-in is entry 51,
  // so it can only appear once three pages have come, and the test itself never scrolls.
  const earned = [...Array(50).fill("gam_review_word_done"), "checkin_xp_base"].map((eventType, place) => ({
    id: 100 - place,
    eventType,
    xpDelta: 2,
    createdAt: "2027-03-04T08:00:00Z",
  }));
  scriptServer(({ query }) => {
    const { page, pageSize } = query as { page: number; pageSize: number };
    const items = earned.slice((page - 1) * pageSize, page * pageSize);
    return { data: { page, pageSize, total: earned.length, items } };
  });
  render(<CurrencyGuideScreen />, { wrapper: CacheForTests });
  expect(await screen.findByText("Learn · 50 words")).toBeOnTheScreen();
  expect(screen.getByText("Daily check-in")).toBeOnTheScreen();
});
