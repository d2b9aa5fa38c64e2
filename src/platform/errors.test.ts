/*
 * Puts a fake global `ErrorUtils` in place and checks that a listener which throws does not keep
 * an error from the handler installed before it.
 */
import { onUncaughtError } from "./errors";

it("passes an error on to the handler that was there, also when the listener fails over it", () => {
  const previous = jest.fn();
  let handler = previous;
  const ErrorUtils = {
    getGlobalHandler: () => handler,
    setGlobalHandler(next: typeof previous) {
      handler = next;
    },
  };
  Object.assign(globalThis, { ErrorUtils });
  const listener = jest.fn(() => {
    throw new Error("no text to be had");
  });
  expect(onUncaughtError(listener)).toBe(true);
  // The listener's own error still comes out: `finally` runs the previous handler without
  // swallowing it.
  expect(() => handler("broken", true)).toThrow("no text to be had");
  expect(listener).toHaveBeenCalledWith("broken", true);
  expect(previous).toHaveBeenCalledWith("broken", true);
});
