import { renderHook } from "@testing-library/react-native";
import { useTodayQuery } from "@/features/progress/queries";
import { useCurrentToday } from "./useCurrentToday";

jest.mock("@react-navigation/native", () => ({ useFocusEffect: () => {} }));
jest.mock("@/features/progress/queries", () => ({ useTodayQuery: jest.fn() }));

const record = { streakDays: 3 };
const readAt = (...time: [number, number]) =>
  jest.mocked(useTodayQuery).mockReturnValue({
    data: record,
    dataUpdatedAt: new Date(2027, 2, ...time).getTime(),
  } as ReturnType<typeof useTodayQuery>);

test("a record counts for the day on which it was read, also for whoever stays past midnight", () => {
  jest.useFakeTimers({ now: new Date(2027, 2, 4, 23) });
  readAt(3, 23);
  const { result, rerender } = renderHook(useCurrentToday);
  expect(result.current).toMatchObject({ day: "2027-03-04", today: undefined });
  readAt(4, 23);
  rerender({});
  expect(result.current).toMatchObject({ day: "2027-03-04", today: record });
  readAt(5, 0);
  rerender({});
  expect(result.current).toMatchObject({ day: "2027-03-05", today: record });
});
