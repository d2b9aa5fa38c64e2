import { QueryClient, QueryClientProvider } from "@tanstack/react-query";
import { act, fireEvent, render, screen } from "@testing-library/react-native";
import { getUserSettings } from "@/data/userApi";
import { skipGuide } from "@/features/levelTests/assessment/api";
import type { UserSettings } from "@/services/userSettings";
import { useGuideEntry } from "./useGuideEntry";

let mockFocus: () => void;
jest.mock("@react-navigation/native", () => ({
  ...jest.requireActual("@react-navigation/native"),
  useNavigation: () => ({ navigate: jest.fn() }),
  useFocusEffect: (effect: () => void) => {
    mockFocus = effect;
    require("react").useEffect(effect, [effect]);
  },
}));
jest.mock("@/data/userApi", () => ({ getUserSettings: jest.fn() }));
jest.mock("@/features/levelTests/assessment/api", () => ({ skipGuide: jest.fn() }));

const Entry = () => useGuideEntry("")("inCard");

test("a guide that was skipped does not come back with an answer that was asked for before", async () => {
  const answers: ((settings: UserSettings) => void)[] = [];
  jest.mocked(getUserSettings).mockImplementation(() => new Promise((resolve) => answers.push(resolve)));
  const client = new QueryClient({ defaultOptions: { queries: { retry: false, gcTime: 0 } } });
  render(
    <QueryClientProvider client={client}>
      <Entry />
    </QueryClientProvider>,
  );
  await act(async () => answers[0]?.({ guideStatus: "pending" }));

  jest.mocked(skipGuide).mockRejectedValueOnce(new Error("offline"));
  await act(async () => fireEvent.press(screen.getByRole("button", { name: "Skip" })));
  expect(screen.getByRole("button", { name: "Skip" })).toBeTruthy();

  act(() => mockFocus());
  await act(async () => fireEvent.press(screen.getByRole("button", { name: "Skip" })));
  await act(async () => answers[1]?.({ guideStatus: "pending" }));
  expect(screen.queryByRole("button", { name: "Skip" })).toBeNull();
});
