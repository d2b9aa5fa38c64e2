import {
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "@/services/diagnostics/automaticErrorReporting";
import { type CompatEnvelope, compatEnvelopeError } from "./envelope";
import { compatClient } from "./http";

const PREFIX = "[Push]";
const PATH = "/v1/user/device-token";

/** Asks the server to send this device no more of the account's notifications. Never fails. */
export async function unregisterDeviceToken(deviceId: string): Promise<void> {
  const context = captureAutomaticErrorContext();
  try {
    const { data } = await compatClient.delete<CompatEnvelope | "">(PATH, { data: { deviceId } });
    if (data && data.code !== 0) throw compatEnvelopeError(data, "device token refused");
    console.warn(PREFIX, "Device token unregistered");
  } catch (error) {
    console.warn(PREFIX, "Unregister device token failed:", error);
    await reportAutomaticError({
      ...context,
      category: "push",
      errorCode: "PUSH_TOKEN_UNREGISTER_FAILED",
      operation: "push_unregister",
      screen: "App",
      error,
      finalFailure: true,
    });
  }
}

/** Called whenever somebody is signed in. This app obtains no push token, so there is none to register. */
export async function registerPushTokenIfNeeded(): Promise<void> {}

export const getDevicePushToken = async (): Promise<string | null> => null;
