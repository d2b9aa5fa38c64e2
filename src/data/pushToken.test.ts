import { reportAutomaticError } from "@/services/diagnostics/automaticErrorReporting";
import { registerDeviceTokenWithBackend, unregisterDeviceToken } from "./pushToken";
import { type ScriptedAnswer, scriptServer } from "./scriptedServer";

jest.mock("@/services/diagnostics/automaticErrorReporting", () => ({
  captureAutomaticErrorContext: () => ({ accountSegmentId: "segment" }),
  reportAutomaticError: jest.fn(async () => {}),
}));

const refused = { data: { code: 7, message: "no such device", data: null } };

test.each<[string, () => Promise<void>, ScriptedAnswer | "offline", string | undefined]>([
  ["removal", () => unregisterDeviceToken("d"), { data: { code: 0, message: "", data: null } }, undefined],
  ["removal", () => unregisterDeviceToken("d"), refused, "PUSH_TOKEN_UNREGISTER_FAILED"],
  ["removal", () => unregisterDeviceToken("d"), "offline", "PUSH_TOKEN_UNREGISTER_FAILED"],
  ["registration", () => registerDeviceTokenWithBackend("t", "d"), refused, "PUSH_TOKEN_REGISTER_FAILED"],
])(
  "the push token's %s never fails; a refusal is told apart from success",
  async (_name, send, answer, errorCode) => {
    const log = jest.spyOn(console, "warn").mockImplementation(() => {});
    jest.spyOn(console, "log").mockImplementation(() => {});
    jest.mocked(reportAutomaticError).mockClear();
    scriptServer(() => answer);
    await send();
    expect(jest.mocked(reportAutomaticError).mock.calls).toEqual(
      errorCode ? [[expect.objectContaining({ errorCode, accountSegmentId: "segment" })]] : [],
    );
    expect(log).toHaveBeenLastCalledWith(
      "[Push]",
      ...(errorCode ? [expect.stringContaining("failed"), expect.anything()] : ["Device token unregistered"]),
    );
  },
);
