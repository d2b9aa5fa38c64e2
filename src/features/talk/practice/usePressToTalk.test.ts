/*
 * Takes usePressToTalk through two presses with a fake session and fake timers. In the first, the
 * block appears while the finger is down; in the second it is there from the start.
 */
import { renderHook } from "@testing-library/react-native";
import type { PracticeSessionHandle } from "@/features/talk/practiceSession/practiceHandle";
import { usePressToTalk } from "./usePressToTalk";

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test("a blocked microphone explains itself once the finger is gone, and not again to who has just refused it", () => {
  const startPractice = jest.fn(async () => {});
  const session = { startPractice, currentAiText: "" } as unknown as PracticeSessionHandle;
  const onBlocked = jest.fn();
  const { result, rerender } = renderHook<ReturnType<typeof usePressToTalk>, { onBlocked?: () => void }>(
    (props) => usePressToTalk(session, props.onBlocked),
    { initialProps: {} },
  );
  result.current.onMicPressIn();
  // The press has already started practice by now, so its release must not call onBlocked too.
  rerender({ onBlocked });
  result.current.onMicPressOut();
  jest.runAllTimers();
  expect([startPractice.mock.calls.length, onBlocked.mock.calls.length]).toEqual([1, 0]);

  result.current.onMicPressIn();
  // Nothing may be explained before the release and the delay after it.
  expect(onBlocked).not.toHaveBeenCalled();
  result.current.onMicPressOut();
  jest.runAllTimers();
  expect([startPractice.mock.calls.length, onBlocked.mock.calls.length]).toEqual([1, 1]);
});
