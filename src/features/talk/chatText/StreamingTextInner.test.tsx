import { act, render, screen } from "@testing-library/react-native";
import { StreamingTextInner } from "./StreamingTextInner";

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test("what was shown at once stays, also when the reply has grown meanwhile", () => {
  const draw = (text: string, immediate: boolean) => (
    <StreamingTextInner text={text} immediate={immediate} getAudioPlayedMs={() => 500} />
  );
  const { rerender } = render(draw("Well, I looked", true));
  rerender(draw("Well, I looked everywhere", true));
  rerender(draw("Well, I looked everywhere", false));
  act(() => jest.advanceTimersByTime(20));
  expect(screen.getByText("Well, I looked everywhere")).toBeTruthy();
});
