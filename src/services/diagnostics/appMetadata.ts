import { deviceFacts, deviceTimeZone, formattingLocale } from "@/platform/device";
import { APP_ENV } from "@/platform/environment";

/** The build and the device, as every export and upload describes them. */
export interface AppMetadata {
  appEnv: string;
  appVersion: string;
  iosBuildNumber?: string;
  androidVersionCode?: number;
  platform: string;
  platformVersion?: string;
  deviceManufacturer?: string;
  deviceModel?: string;
  osName?: string;
  osVersion?: string;
  timezone: string;
  locale: string;
}

export function appMetadata(): AppMetadata {
  const facts = deviceFacts();
  return {
    appEnv: APP_ENV,
    appVersion: facts.appVersion ?? "unknown",
    iosBuildNumber: facts.buildNumber,
    androidVersionCode: facts.versionCode,
    // Support's tools expect this one value, whatever the device.
    platform: "android",
    platformVersion: facts.platformVersion,
    deviceManufacturer: facts.manufacturer,
    deviceModel: facts.model,
    osName: facts.osName,
    osVersion: facts.osVersion,
    timezone: deviceTimeZone(),
    locale: formattingLocale(),
  };
}
