import { NavigationContext } from "@react-navigation/native";
import { act, fireEvent, render, screen } from "@testing-library/react-native";
import { type ContextType, createRef, type ReactNode } from "react";
import { Text, View } from "react-native";
import { useAuthStore } from "@/data/authStore";
import { AnalyticsModal, AnalyticsOverlay } from "./AnalyticsModal";
import { AnalyticsPressable, AnalyticsTouchableOpacity } from "./AnalyticsPressable";
import type { UiClickTarget } from "./events";
import { captureProductEvent } from "./session";

jest.mock("./session", () => ({ captureProductEvent: jest.fn() }));
jest.mock("@/platform/appState", () => ({
  currentAppState: () => "active",
  onAppStateChange: () => () => {},
}));

const viewed = () =>
  jest
    .mocked(captureProductEvent)
    .mock.calls.map(([{ properties }]) => (properties as { target: string }).target);

const Tracked = ({ target, children }: { target: UiClickTarget; children?: ReactNode }) => (
  <AnalyticsPressable analyticsTarget={target}>
    <Text>{target}</Text>
    {children}
  </AnalyticsPressable>
);

const signIn = (token: string | null) =>
  act(() => {
    useAuthStore.setState({ token });
  });
const press = (text: string) => fireEvent(screen.getByText(text), "pressIn");

beforeEach(() => {
  jest.clearAllMocks();
  signIn("t1");
});

test("a pressed control is reported before it acts, and hands its reference on", () => {
  const order: string[] = [];
  jest.mocked(captureProductEvent).mockImplementation(() => order.push("reported"));
  const ref = createRef<View>();
  render(
    <AnalyticsTouchableOpacity ref={ref} analyticsTarget="daily_pick" onPressIn={() => order.push("pressed")}>
      <Text>pick</Text>
    </AnalyticsTouchableOpacity>,
  );
  press("pick");
  press("pick");
  expect(order).toEqual(["reported", "pressed", "pressed"]);
  expect(ref.current).not.toBeNull();
});

test("a control that is collapsed, disabled or without a target is not tracked, and neither is a stranger's", () => {
  const controls = (
    <View>
      <AnalyticsPressable analyticsTarget="daily_pick" analyticsVisible={false}>
        <Text>collapsed</Text>
      </AnalyticsPressable>
      <AnalyticsPressable analyticsTarget="daily_pick" disabled>
        <Text>disabled</Text>
      </AnalyticsPressable>
      <AnalyticsPressable>
        <Text>untracked</Text>
      </AnalyticsPressable>
    </View>
  );
  render(controls);
  for (const text of ["collapsed", "disabled", "untracked"]) press(text);
  signIn(null);
  render(<Tracked target="voice_entry" />);
  press("voice_entry");
  expect(viewed()).toEqual([]);
});

test("a control is reported anew when its screen comes back, and never while another is in front", () => {
  const listeners: Record<string, () => void> = {};
  let isInFront = true;
  const navigation = {
    isFocused: () => isInFront,
    addListener: (event: string, listener: () => void) => {
      listeners[event] = listener;
      return () => {};
    },
  } as unknown as ContextType<typeof NavigationContext>;
  render(
    <NavigationContext value={navigation}>
      <Tracked target="daily_pick" />
    </NavigationContext>,
  );
  press("daily_pick");
  isInFront = false;
  listeners.blur?.();
  press("daily_pick");
  expect(viewed()).toEqual(["daily_pick"]);
  isInFront = true;
  listeners.focus?.();
  press("daily_pick");
  expect(viewed()).toEqual(["daily_pick", "daily_pick"]);
});

test("only what lies in the topmost overlay can be seen", () => {
  const page = (isModalOpen: boolean) => (
    <View>
      <Tracked target="daily_pick" />
      <AnalyticsModal visible={isModalOpen}>
        <Tracked target="recent_chat" />
        <AnalyticsOverlay>
          <Tracked target="voice_entry" />
        </AnalyticsOverlay>
      </AnalyticsModal>
    </View>
  );
  const { rerender } = render(page(true));
  for (const target of ["daily_pick", "recent_chat", "voice_entry"]) press(target);
  expect(viewed()).toEqual(["voice_entry"]);

  rerender(page(false));
  press("daily_pick");
  expect(viewed()).toEqual(["voice_entry", "daily_pick"]);
});
