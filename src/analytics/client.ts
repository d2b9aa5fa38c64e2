import { buildSettings } from "@/platform/environment";
import { isAnalyticsAccountId } from "./createSession";
import type { AnalyticsClient } from "./postHogClient";
import { type AnalyticsCommonProperties, type SanitizedEvent, sanitizeSdkProperties } from "./sanitize";

const APP_OPENED = "Application Opened";

let commonProperties: (() => AnalyticsCommonProperties) | undefined;
let client: AnalyticsClient | undefined;
let initialization: Promise<boolean> | undefined;
/** Somebody's use is being counted; while nobody's is, nothing is taken. */
let isActive = false;
/** What was taken may leave. */
let isOpen = false;
let hasSentAppOpened = false;
let lastScreen: string | undefined;

export function setAnalyticsCommonProperties(getProperties: () => AnalyticsCommonProperties): void {
  commonProperties = getProperties;
}

export const getAnalyticsConfig = () => ({
  apiKey: buildSettings.productAnalytics?.apiKey?.trim() ?? "",
  host: buildSettings.productAnalytics?.host?.trim() ?? "",
});

/** Loads and starts the client, once. Resolves false when it cannot be had; a later call tries again. */
export function initializeAnalyticsClient(apiKey: string, host: string): Promise<boolean> {
  if (!apiKey || !host) return Promise.resolve(false);
  initialization ??= startClient(apiKey, host);
  return initialization;
}

async function startClient(apiKey: string, host: string): Promise<boolean> {
  try {
    const { createAnalyticsClient } = await import("./postHogClient");
    client = createAnalyticsClient(apiKey, host, { isOpen: () => isOpen, beforeSend });
    await client.ready();
    return true;
  } catch {
    client = undefined;
    initialization = undefined;
    return false;
  }
}

type ClientEvent = { event: string; properties?: Record<string, unknown> };

/** Every event passes here, the client's own included. */
function beforeSend<Event extends ClientEvent>(event: Event | null): Event | null {
  if (!event || !isActive) return null;
  if (event.event === APP_OPENED) {
    if (hasSentAppOpened) return null;
    hasSentAppOpened = true;
  }
  const properties = {
    ...sanitizeSdkProperties(event.properties, event.event === "$autocapture"),
    ...commonProperties?.(),
    $geoip_disable: true,
  };
  // The client holds the person's properties twice and would bring back what was filtered out.
  const { $set, $set_once }: Record<string, unknown> = properties;
  return { ...event, properties, $set, $set_once };
}

export function activateAnalyticsIdentity(distinctId: string | null, registeredAt?: string | number): void {
  if (!client) return;
  const current = client.getDistinctId();
  if (isAnalyticsAccountId(current) && current !== distinctId) client.reset();
  isActive = true;
  isOpen = true;
  if (distinctId) {
    const registered = new Date(registeredAt ?? Number.NaN);
    if (Number.isNaN(registered.getTime())) client.identify(distinctId);
    else client.identify(distinctId, { $set_once: { registeredAt: registered.toISOString() } });
  }
  if (!hasSentAppOpened) client.capture(APP_OPENED);
  if (lastScreen) sendScreen(lastScreen);
}

/** Events carry the identity they were taken under, so they may leave after it has ended. */
export function resetAnalyticsIdentity(isWithdrawn: boolean): void {
  isActive = false;
  if (isWithdrawn) isOpen = false;
  try {
    if (isWithdrawn) client?.dropQueuedEvents();
    else client?.flush().catch(() => {});
    client?.reset();
  } catch {
    // Nothing is taken any more, whatever the client still believes.
  }
}

export function sendAnalyticsEvent({ name, properties }: SanitizedEvent): void {
  try {
    client?.capture(name, { ...properties, $geoip_disable: true });
  } catch {
    // Counting use must never disturb it.
  }
}

/** Routes that are seen on the way to a screen, at each start. */
const NO_SCREENS = ["AuthLoading", "Main"];

/** Called with the current route; the last one seen is told when somebody's use begins to count. */
export function captureAnalyticsScreen(routeName: string): void {
  if (!routeName || routeName === lastScreen || NO_SCREENS.includes(routeName)) return;
  lastScreen = routeName;
  if (isActive) sendScreen(routeName);
}

function sendScreen(name: string) {
  client?.screen(name).catch(() => {});
}

export type TouchedElement = { tag_name: string };

export function captureAnalyticsTouch(elements: TouchedElement[], target: string | undefined): void {
  if (isActive) client?.autocapture("touch", elements, { ...(target && { target }) });
}
