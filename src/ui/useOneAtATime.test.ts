import { act, renderHook } from "@testing-library/react-native";
import { useOneAtATime } from "./useOneAtATime";

test("a second press waits for nothing and does nothing; the next one after the end counts", async () => {
  const { result } = renderHook(useOneAtATime);
  let end = () => {};
  const action = jest.fn(
    () =>
      new Promise<void>((resolve) => {
        end = resolve;
      }),
  );
  const press = () => result.current[1](action);
  act(() => {
    press();
    press();
  });
  expect(result.current[0]).toBe(true);
  await act(async () => end());
  expect(result.current[0]).toBe(false);
  act(press);
  expect(action).toHaveBeenCalledTimes(2);
});
