import { deviceFacts, deviceLocales, deviceTimeZone } from "@/platform/device";
import { APP_ENV } from "@/platform/environment";

/** The build and the device, as every export and upload describes them. */
export function appMetadata() {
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
    locale: deviceLocales()[0]?.languageTag,
  };
}
