/*
 * Exercises the microphone permission hook with the platform modules mocked, so each test scripts
 * what the system reports on a read and what the user answers to a request. The hook is opened
 * through one helper that waits for the read made on mounting; the tests then call `ensureGranted`
 * and look at the returned status.
 */
import { act, renderHook, waitFor } from "@testing-library/react-native";
import { onAppStateChange } from "@/platform/appState";
import { openSystemSettings } from "@/platform/outside/links";
import {
  type MicrophonePermission,
  readMicrophonePermission,
  requestMicrophonePermission,
} from "@/platform/sound/microphone";
import { useMicrophonePermission } from "./useMicrophonePermission";

jest.mock("@/platform/appState");
jest.mock("@/platform/outside/links");
jest.mock("@/platform/sound/microphone");

const ASKABLE = { granted: false, canAskAgain: true };
const BLOCKED = { granted: false, canAskAgain: false };
const GRANTED = { granted: true, canAskAgain: true };

const readIs = (answer: MicrophonePermission) =>
  jest.mocked(readMicrophonePermission).mockResolvedValue(answer);
const userSays = (answer: MicrophonePermission) =>
  jest.mocked(requestMicrophonePermission).mockResolvedValue(answer);

/**
 * Expects exactly one read, which holds because the recorded calls are cleared before each test.
 * `ensure` runs in `act` so that the new status is rendered before the next expectation.
 */
async function openScreen() {
  const { result } = renderHook(useMicrophonePermission);
  await waitFor(() => expect(readMicrophonePermission).toHaveBeenCalledTimes(1));
  const ensure = () => act(() => result.current.ensureGranted());
  return { result, ensure };
}

// Clears the recorded calls but keeps scripted answers, so each test sets its own.
beforeEach(() => jest.clearAllMocks());

test("the user is asked as often as the system allows, and never when it has no use", async () => {
  readIs(ASKABLE);
  userSays(ASKABLE);
  const { result, ensure } = await openScreen();
  expect([await ensure(), await ensure()]).toEqual([false, false]);
  expect(requestMicrophonePermission).toHaveBeenCalledTimes(2);
  userSays(GRANTED);
  expect([await ensure(), await ensure()]).toEqual([true, true]);
  expect(result.current.isGranted).toBe(true);
  // Two refusals and one grant make three requests; the fourth `ensure` finds the status already
  // granted and neither reads nor asks.
  expect(requestMicrophonePermission).toHaveBeenCalledTimes(3);
});

test("a blocked microphone is guided to the settings and noticed when the user comes back", async () => {
  readIs(BLOCKED);
  const { result, ensure } = await openScreen();
  expect(await ensure()).toBe(false);
  expect(result.current.isBlocked).toBe(true);
  expect(requestMicrophonePermission).not.toHaveBeenCalled();
  jest.mocked(openSystemSettings as () => Promise<void>).mockRejectedValue(new Error("none"));
  jest.spyOn(console, "warn").mockImplementation(() => {});
  expect(await result.current.openSettings?.()).toBe(false);

  readIs(GRANTED);
  // The first argument of the first call is the listener that the hook's effect registered.
  const comeBack = jest.mocked(onAppStateChange).mock.calls[0]?.[0];
  await act(async () => comeBack?.("active"));
  expect(result.current.status).toBe("granted");
});

test("a device that fails to answer changes nothing and grants nothing", async () => {
  jest.mocked(readMicrophonePermission).mockRejectedValue(new Error("no device"));
  jest.mocked(requestMicrophonePermission).mockRejectedValue(new Error("no device"));
  const { result, ensure } = await openScreen();
  // The failed read leaves the status undetermined, so the request is still tried, and its
  // rejection becomes false.
  expect(await ensure()).toBe(false);
  expect(result.current.status).toBe("undetermined");
});
