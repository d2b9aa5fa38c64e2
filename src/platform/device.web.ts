import Constants from "expo-constants";
import type { DeviceFacts, DeviceLocale } from "./types";

export type { DeviceFacts, DeviceLocale };

// The order matters: Android also says Linux, an iPhone also says Mac OS X.
const SYSTEMS: [name: string, pattern: RegExp][] = [
  ["Android", /Android ([\d.]+)/],
  ["iOS", /(?:iPhone|CPU) OS ([\d_]+)/],
  ["Windows", /Windows NT ([\d.]+)/],
  ["macOS", /Mac OS X ([\d_.]+)/],
  ["Linux", /Linux()/],
];
const BROWSERS: [name: string, pattern: RegExp][] = [
  ["Edge", /Edg\w*\/([\d.]+)/],
  ["Firefox", /(?:Firefox|FxiOS)\/([\d.]+)/],
  ["Chrome", /(?:Chrome|CriOS)\/([\d.]+)/],
  ["Safari", /Version\/([\d.]+).*Safari/],
];

function recognise(known: [string, RegExp][]): { name?: string; version?: string } {
  for (const [name, pattern] of known) {
    const match = pattern.exec(navigator.userAgent);
    if (match) return { name, version: match[1]?.replaceAll("_", ".") || undefined };
  }
  return {};
}

/** The browser stands for the device's model. */
export function deviceFacts(): DeviceFacts {
  const system = recognise(SYSTEMS);
  const browser = recognise(BROWSERS);
  const config = Constants.expoConfig;
  return {
    isPhysicalDevice: false,
    model: browser.name && [browser.name, browser.version].filter(Boolean).join(" "),
    osName: system.name,
    osVersion: system.version,
    platformVersion: system.version,
    appVersion: config?.version,
    // The browser's copy of the configuration leaves out the phones' parts.
    buildNumber: config?.extra?.release?.split("+")[1],
  };
}

/** The user's languages, the preferred one first. */
export const deviceLocales = (): DeviceLocale[] =>
  navigator.languages.map((languageTag) => ({
    languageTag,
    regionCode: new Intl.Locale(languageTag).region ?? null,
  }));

// The first date format takes a slow phone a tenth of a second, and nothing at the start needs one.
export const deviceTimeZone = (): string =>
  globalThis.Temporal?.Now.timeZoneId() ?? Intl.DateTimeFormat().resolvedOptions().timeZone;

/** The language in which the device writes dates and numbers. */
export const formattingLocale = (): string => new Intl.PluralRules().resolvedOptions().locale;

/** `crypto.randomUUID` exists on secure origins only; the app also runs at plain addresses of a home network. */
export function generateUUID(): string {
  if (typeof crypto.randomUUID === "function") return crypto.randomUUID();
  return "10000000-1000-4000-8000-100000000000".replace(/[018]/g, (digit) =>
    (
      Number(digit) ^
      ((crypto.getRandomValues(new Uint8Array(1))[0] ?? 0) & (15 >> (Number(digit) / 4)))
    ).toString(16),
  );
}
