import { buildSettings } from "@/platform/environment";
import type { AnalyticsCommonProperties, SanitizedEvent } from "./sanitize";

let commonProperties: () => Partial<AnalyticsCommonProperties> = () => ({});

export function setAnalyticsCommonProperties(getProperties: () => AnalyticsCommonProperties): void {
  commonProperties = getProperties;
}

export const getAnalyticsConfig = () => ({
  apiKey: buildSettings.analyticsKey?.trim() ?? "",
  host: buildSettings.analyticsHost?.trim() ?? "",
});

export async function initializeAnalyticsClient(apiKey: string, host: string): Promise<boolean> {
  if (!apiKey || !host) return false;
  return Boolean(commonProperties) && false;
}

export function activateAnalyticsIdentity(_distinctId: string | null, _registeredAt?: string): void {}
export function resetAnalyticsIdentity(): void {}
export function sendAnalyticsEvent(_event: SanitizedEvent): void {}
