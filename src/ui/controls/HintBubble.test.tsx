import { act, render, screen } from "@testing-library/react-native";
import { giveAnimationsTheirTime } from "@/ui/motionForTests";
import { HintBubble } from "./HintBubble";

jest.mock("@/theme/reduceMotion", () => ({ useReduceMotion: () => false }));
jest.useFakeTimers();
giveAnimationsTheirTime();

const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms));
const hint = () => screen.queryByText("Three stars", { includeHiddenElements: true });

test("a hint leaves the screen only after it has faded, and comes back half-way", () => {
  const bubble = (visible: boolean) => <HintBubble text="Three stars" visible={visible} />;
  const { rerender } = render(bubble(false));
  expect(hint()).toBeNull();
  rerender(bubble(true));
  pass(300);
  rerender(bubble(false));
  pass(100);
  rerender(bubble(true));
  pass(300);
  expect(hint()).not.toBeNull();
  rerender(bubble(false));
  pass(250);
  expect(hint()).toBeNull();
});
