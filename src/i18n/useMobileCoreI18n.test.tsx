import { act, renderHook, waitFor } from "@testing-library/react-native";
import { clearCachedUserSettings, saveCachedUserSettings } from "@/services/userSettings";
import { type Dictionary, isLocaleLoaded, loadLocale } from "./messages";
import { useMobileCoreI18n } from "./useMobileCoreI18n";

jest.mock("@/platform/device", () => ({ deviceLocales: () => [{ languageTag: "en-US", regionCode: "US" }] }));
jest.mock("./messages", () => {
  const actual = jest.requireActual("./messages");
  return { ...actual, loadLocale: jest.fn(actual.loadLocale) };
});

/** Holds the next load back until it is let go. */
function heldLoad() {
  let finish = (_result: Promise<Dictionary>) => {};
  jest.mocked(loadLocale).mockReturnValueOnce(new Promise((resolve) => (finish = resolve)));
  return {
    succeed: () => act(async () => finish(Promise.resolve({}))),
    fail: () => act(async () => finish(Promise.reject())),
  };
}

const save = (settings: Parameters<typeof saveCachedUserSettings>[0]) =>
  act(() => saveCachedUserSettings(settings));

afterEach(async () => {
  await save({ effectiveUiLocale: "en", uiLocale: undefined });
});

test("texts follow the settings: the language that counts first, then the chosen one", async () => {
  const { result } = renderHook(() => useMobileCoreI18n());
  const { t } = result.current;

  await save({ effectiveUiLocale: "zh", uiLocale: "de" });
  await waitFor(() => expect(result.current.locale).toBe("zh-CN"));
  expect(result.current.t).not.toBe(t);
  expect(result.current.t("core_cancel")).toBe("取消");
  expect(result.current.learningLanguageLabel("it")).toBe("意大利文");

  await save({ effectiveUiLocale: "xx" });
  await act(clearCachedUserSettings);
  expect(result.current.locale).toBe("zh-CN");

  await save({ effectiveUiLocale: "", uiLocale: "pt" });
  await waitFor(() => expect(result.current.locale).toBe("pt-BR"));
});

test("a screen that opens later begins in the language of the settings", async () => {
  await save({ effectiveUiLocale: "zh-CN" });
  const seen: string[] = [];
  renderHook(() => seen.push(useMobileCoreI18n().locale));
  expect(seen).toEqual(["zh-CN"]);
});

test("the latest choice wins although its dictionary comes first", async () => {
  const { result } = renderHook(() => useMobileCoreI18n());
  const korean = heldLoad();
  await save({ effectiveUiLocale: "ko-KR" });
  expect(result.current.locale).toBe("en");
  await save({ effectiveUiLocale: "vi" });
  await korean.succeed();
  expect(result.current.locale).toBe("vi");
});

test("a language whose dictionary does not come is shown in English, and asked for by the next screen", async () => {
  const { result } = renderHook(() => useMobileCoreI18n());
  const hindi = heldLoad();
  await save({ effectiveUiLocale: "hi" });
  await hindi.fail();
  expect(result.current.locale).toBe("hi");
  expect(result.current.t("core_cancel")).toBe("Cancel");

  expect(isLocaleLoaded("hi")).toBe(false);
  renderHook(() => useMobileCoreI18n());
  await waitFor(() => expect(isLocaleLoaded("hi")).toBe(true));
});

test("a language that is asked for holds, whatever the settings say", async () => {
  const { result, rerender } = renderHook(({ locale }: { locale: string }) => useMobileCoreI18n(locale), {
    initialProps: { locale: "ja" },
  });
  await save({ effectiveUiLocale: "fr" });
  expect(result.current.locale).toBe("ja-JP");

  const thai = heldLoad();
  rerender({ locale: "th" });
  expect(result.current.locale).toBe("ja-JP");
  rerender({ locale: "zh-Hant" });
  await thai.succeed();
  expect(result.current.locale).toBe("zh-TW");
});
