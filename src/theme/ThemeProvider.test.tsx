import { act, renderHook } from "@testing-library/react-native";
import { useColorScheme } from "react-native";
import { clearCachedUserSettings, saveCachedUserSettings, type UserSettings } from "@/services/userSettings";
import { darkColors, lightColors, type ThemeColors } from "./colors";
import { ThemeProvider, useTheme, useThemedStyles } from "./ThemeProvider";

jest.mock("react-native/Libraries/Utilities/useColorScheme", () => ({
  __esModule: true,
  default: jest.fn(),
}));

const save = (settings: UserSettings) => act(() => saveCachedUserSettings(settings));

beforeEach(async () => {
  await clearCachedUserSettings();
  jest.mocked(useColorScheme).mockReturnValue("light");
});

test("the theme is the device's until the settings name one, and stays when they are cleared", async () => {
  jest.mocked(useColorScheme).mockReturnValue("dark");
  const { result, rerender } = renderHook(useTheme, { wrapper: ThemeProvider });
  await act(async () => {});
  expect(result.current).toMatchObject({ mode: "system", scheme: "dark", isDark: true });

  await save({ theme: "light" });
  expect(result.current).toMatchObject({ mode: "light", isDark: false });
  expect(result.current.colors).toBe(lightColors);

  await save({ theme: "neon" as "dark" });
  await act(clearCachedUserSettings);
  expect(result.current.mode).toBe("light");

  await save({ theme: "system" });
  jest.mocked(useColorScheme).mockReturnValue("unspecified");
  rerender({});
  expect(result.current.scheme).toBe("light");
});

test("a stored theme is taken up at the start", async () => {
  await save({ theme: "dark" });
  const { result } = renderHook(useTheme, { wrapper: ThemeProvider });
  await act(async () => {});
  expect(result.current.colors).toBe(darkColors);
});

test("styles are built once a palette, however often the screen is drawn", async () => {
  const createStyles = jest.fn((colors: ThemeColors) => ({ page: { backgroundColor: colors.background } }));
  const { result, rerender } = renderHook(() => useThemedStyles(createStyles), { wrapper: ThemeProvider });
  await act(async () => {});
  const light = result.current;
  rerender({});
  expect(result.current).toBe(light);

  await save({ theme: "dark" });
  expect(result.current.page.backgroundColor).toBe(darkColors.background);
  expect(createStyles.mock.calls).toEqual([[lightColors], [darkColors]]);
});

test("outside the provider everything is light", () => {
  const { result } = renderHook(useTheme);
  expect(result.current).toMatchObject({
    colors: lightColors,
    mode: "system",
    scheme: "light",
    isDark: false,
  });
});
