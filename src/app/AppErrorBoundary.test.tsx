/*
 * Checks that retrying after a crash also empties the query cache, since the same kept data would
 * bring the screen down again.
 */
import { fireEvent, render } from "@testing-library/react-native";
import { queryClient } from "@/data/queryClient";
import { Text } from "@/ui/controls/Text";
import { AppErrorBoundary } from "./AppErrorBoundary";

const KEY = ["user", "info"];

function Name() {
  const kept = queryClient.getQueryData<{ info: { name: string } }>(KEY);
  return <Text>{kept ? kept.info.name : "Nothing kept"}</Text>;
}

test("a screen that falls over what was kept can be tried again without it", () => {
  // React reports a caught render error on the console, which would clutter the test's output.
  for (const method of ["log", "warn", "error"] as const) {
    jest.spyOn(console, method).mockImplementation(() => {});
  }
  // The entry exists but its info is null, so reading the name throws while drawing.
  queryClient.setQueryData(KEY, { info: null });
  const { getByText } = render(
    <AppErrorBoundary>
      <Name />
    </AppErrorBoundary>,
  );
  fireEvent.press(getByText("Retry"));
  expect(getByText("Nothing kept")).toBeTruthy();
});
