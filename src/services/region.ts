import { deviceLocales, deviceTimeZone } from "@/platform/device";
import { IS_PRODUCTION } from "@/platform/environment";
import { keyValueStore } from "@/platform/storage/keyValueStore";

/** Selects the ways to sign in, the support address and the legal texts. */
export type Region = "cn" | "global";

const OVERRIDE_KEY = "selvano_dev_region_override";
const CHINESE_TIME_ZONES = ["Asia/Shanghai", "Asia/Urumqi"];

/** The region code decides; the time zone is asked only where there is none. */
export function resolveRegionFromSignals(regionCode?: string | null, timeZone?: string | null): Region {
  const code = (regionCode ?? "").trim().toUpperCase();
  if (code) return code === "CN" ? "cn" : "global";
  return CHINESE_TIME_ZONES.includes((timeZone ?? "").trim()) ? "cn" : "global";
}

export const parseRegionOverride = (value: unknown): Region | null =>
  value === "cn" || value === "global" ? value : null;

function signal<T>(read: () => T): T | undefined {
  try {
    return read();
  } catch {
    return undefined;
  }
}

const deviceRegion = resolveRegionFromSignals(
  signal(() => deviceLocales()[0]?.regionCode),
  signal(deviceTimeZone),
);

let override: Region | null = null;

export const getRegion = (): Region => override ?? deviceRegion;

export const getRegionOverride = (): Region | null => override;

/** For developers; a production build keeps the device's region. */
export function setRegionOverride(region: Region | null): void {
  if (IS_PRODUCTION) return;
  override = region;
  const written = region
    ? keyValueStore.setItem(OVERRIDE_KEY, region)
    : keyValueStore.removeItem(OVERRIDE_KEY);
  written.catch(() => {});
}

/** Brings back the override of an earlier run; true when that changed the region. */
export async function loadRegionOverride(): Promise<boolean> {
  if (IS_PRODUCTION) return false;
  const before = getRegion();
  try {
    override = parseRegionOverride(await keyValueStore.getItem(OVERRIDE_KEY));
  } catch {
    return false;
  }
  return getRegion() !== before;
}
