import { APP_ENV } from "@/platform/environment";
import {
  activateAnalyticsIdentity,
  getAnalyticsConfig,
  initializeAnalyticsClient,
  resetAnalyticsIdentity,
  sendAnalyticsEvent,
  setAnalyticsCommonProperties,
} from "./client";
import { type AnalyticsGateInput, createAnalyticsSession } from "./createSession";
import type { AnalyticsEnvironment, ProductAnalyticsEvent } from "./events";
import { sanitizeProductAnalyticsEvent } from "./sanitize";

const appEnv: AnalyticsEnvironment =
  APP_ENV === "production" || APP_ENV === "live-canary" ? "production" : "test";

/** Every phone counts as one platform: the stored figures do not tell them apart. */
export const commonProperties = () => ({ platform: "android", appEnv }) as const;

setAnalyticsCommonProperties(commonProperties);

const session = createAnalyticsSession(appEnv, {
  initialize: () => {
    const { apiKey, host } = getAnalyticsConfig();
    return initializeAnalyticsClient(apiKey, host);
  },
  activate: activateAnalyticsIdentity,
  reset: resetAnalyticsIdentity,
  capture: sendAnalyticsEvent,
});

/** Called whenever sign-in, consent or the account changes. */
export const syncAnalyticsGate = (input: AnalyticsGateInput): void => session.sync(input);

/** Counts one product event, if the user allows it. Never throws and never tells. */
export function captureProductEvent(event: ProductAnalyticsEvent): void {
  try {
    const result = sanitizeProductAnalyticsEvent(commonProperties(), event);
    if (result.ok) session.capture(result.event);
  } catch {
    // Counting use must never disturb it.
  }
}
