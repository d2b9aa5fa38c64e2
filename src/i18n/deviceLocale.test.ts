import { deviceLocales } from "@/platform/device";
import { getDeviceAppLocale, pickAppLocale, resolveOnboardingLocale } from "./deviceLocale";

jest.mock("@/platform/device", () => ({ deviceLocales: jest.fn() }));

test("the device is asked once, also when its answer was of no use", () => {
  jest.mocked(deviceLocales).mockImplementationOnce(() => {
    throw new Error("no locales");
  });
  expect(getDeviceAppLocale()).toBeUndefined();
  expect(getDeviceAppLocale()).toBeUndefined();
  expect(deviceLocales).toHaveBeenCalledTimes(1);
});

test("the first preferred language that the interface has decides", () => {
  expect(pickAppLocale(["nb-NO", "de-AT", "en-US"])).toBe("de");
  expect(pickAppLocale(["nb-NO"])).toBeUndefined();
});

test.each([
  [{ deviceLanguageTag: "ko", nativeLocale: "ja", uiLocale: "fr" }, "ko-KR"],
  [{ deviceLanguageTag: "", nativeLocale: "ja", uiLocale: "fr" }, "ja-JP"],
  [{ nativeLocale: "it", uiLocale: "es-MX" }, "es"],
  [{}, "en"],
])("the first-run questions for %j are asked in %s", (choice, locale) => {
  expect(resolveOnboardingLocale(choice)).toBe(locale);
});
