import { fireEvent, render, screen } from "@testing-library/react-native";
import { ConfirmDialog } from "./ConfirmDialog";

const calls: string[] = [];
const call = (name: string) => () => void calls.push(name);

test.each([
  ["Confirm", {}, ["confirm", "close"]],
  ["Cancel", {}, ["close"]],
  ["Cancel", { onCancel: call("cancel") }, ["cancel"]],
  ["Close", { onCancel: call("cancel") }, ["close"]],
  ["Pause", { extraAction: { text: "Pause", onPress: call("extra") } }, ["extra", "close"]],
])("%s with %j calls %j", (name, props, expected) => {
  calls.length = 0;
  render(
    <ConfirmDialog
      visible
      title="End?"
      message="Really?"
      onConfirm={call("confirm")}
      onClose={call("close")}
      {...props}
    />,
  );
  fireEvent.press(screen.getByRole("button", { name }));
  expect(calls).toEqual(expected);
});

test("the checkbox shows what its owner says", () => {
  const toggle = jest.fn();
  const dialog = (checked: boolean, label?: string) => (
    <ConfirmDialog
      visible
      title="End?"
      message="Really?"
      onConfirm={() => {}}
      onClose={() => {}}
      checkboxLabel={label}
      checkboxChecked={checked}
      onToggleCheckbox={toggle}
    />
  );
  const { rerender } = render(dialog(false, "Don't ask again"));
  fireEvent.press(screen.getByRole("checkbox", { name: "Don't ask again" }));
  expect(toggle).toHaveBeenCalledTimes(1);
  expect(screen.getByRole("checkbox")).not.toBeChecked();
  rerender(dialog(true, "Don't ask again"));
  expect(screen.getByRole("checkbox")).toBeChecked();
  rerender(dialog(true, ""));
  expect(screen.queryByRole("checkbox")).toBeNull();
});
