import { deviceFacts } from "@/platform/device";
import {
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "@/services/diagnostics/automaticErrorReporting";
import { type CompatEnvelope, compatEnvelopeError } from "./envelope";
import { compatClient } from "./http";

const PREFIX = "[Push]";
const PATH = "/v1/user/device-token";

/** Called whenever somebody is signed in. This app obtains no push token, so there is none to register. */
export async function registerPushTokenIfNeeded(): Promise<void> {}

export const getDevicePushToken = async (): Promise<string | null> => null;

/** Asks the server to send the account's notifications to this device. Never fails. */
export function registerDeviceTokenWithBackend(deviceToken: string, deviceId: string): Promise<void> {
  const platform = deviceFacts().osName?.toLowerCase();
  return changeRegistration("register", () => compatClient.post(PATH, { deviceId, deviceToken, platform }));
}

/** Asks the server to send this device no more of the account's notifications. Never fails. */
export function unregisterDeviceToken(deviceId: string): Promise<void> {
  return changeRegistration("unregister", () => compatClient.delete(PATH, { data: { deviceId } }));
}

const WORDS = {
  register: {
    done: "Device token registered",
    failed: "Register device token failed:",
    errorCode: "PUSH_TOKEN_REGISTER_FAILED",
    operation: "push_register",
  },
  unregister: {
    done: "Device token unregistered",
    failed: "Unregister device token failed:",
    errorCode: "PUSH_TOKEN_UNREGISTER_FAILED",
    operation: "push_unregister",
  },
};

async function changeRegistration(
  change: keyof typeof WORDS,
  send: () => Promise<{ data: CompatEnvelope | "" }>,
): Promise<void> {
  const { done, failed, errorCode, operation } = WORDS[change];
  const context = captureAutomaticErrorContext();
  try {
    const { data: envelope } = await send();
    if (envelope && envelope.code !== 0) throw compatEnvelopeError(envelope, "refused by the server");
    console.warn(PREFIX, done);
  } catch (error) {
    // Its text alone: the error itself carries the request with its session token.
    console.warn(PREFIX, failed, String(error));
    await reportAutomaticError({
      ...context,
      category: "push",
      errorCode,
      operation,
      screen: "App",
      error,
      finalFailure: true,
    });
  }
}
