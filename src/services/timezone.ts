/*
 * Reads the device's time zone, throwing where there is none, and offers it as a request header
 * that is left out in that case.
 */
import { deviceTimeZone } from "@/platform/device";

/** The device's zone, for example "Asia/Shanghai". */
export function getCurrentTimezone(): string {
  const timeZone = deviceTimeZone();
  if (!timeZone) throw new Error("timezone unavailable");
  return timeZone;
}

export function getTimezoneHeaders(): { "X-User-Timezone"?: string } {
  try {
    return { "X-User-Timezone": getCurrentTimezone() };
  } catch {
    return {};
  }
}
