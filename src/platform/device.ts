import Constants from "expo-constants";
import { randomUUID } from "expo-crypto";
import * as Device from "expo-device";
import { getLocales } from "expo-localization";
import { Platform } from "react-native";
import type { DeviceFacts, DeviceLocale } from "./types";

export type { DeviceFacts, DeviceLocale };

export function deviceFacts(): DeviceFacts {
  const config = Constants.expoConfig;
  return {
    isPhysicalDevice: Device.isDevice,
    brand: Device.brand ?? undefined,
    manufacturer: Device.manufacturer ?? undefined,
    model: Device.modelName ?? undefined,
    osName: Device.osName ?? undefined,
    osVersion: Device.osVersion ?? undefined,
    platformVersion: String(Platform.Version),
    appVersion: config?.version,
    buildNumber: config?.ios?.buildNumber,
    versionCode: config?.android?.versionCode,
  };
}

/** The user's languages, the preferred one first. */
export const deviceLocales = (): DeviceLocale[] =>
  getLocales().map(({ languageTag, regionCode }) => ({ languageTag, regionCode }));

export const deviceTimeZone = (): string => Intl.DateTimeFormat().resolvedOptions().timeZone;

/** The language in which the device writes dates and numbers. */
export const formattingLocale = (): string => getLocales()[0]?.languageTag ?? "";

export const generateUUID = (): string => randomUUID();
