import { act, fireEvent, render, screen } from "@testing-library/react-native";
import { View } from "react-native";
import { useWindowSize } from "@/platform/windowSize";
import { BottomSheetSelect } from "./BottomSheetSelect";
import { InlineDropdown } from "./InlineDropdown";

jest.mock("@/platform/windowSize");

const options = [
  { value: "en", label: "English" },
  { value: "zh", label: "中文" },
  { value: "fr", label: "Français", disabled: true },
];
const onSelect = jest.fn();
const setWindow = (width: number, height: number) =>
  jest.mocked(useWindowSize).mockReturnValue({ width, height, fontScale: 1 });

beforeEach(() => {
  jest.clearAllMocks();
  jest.useFakeTimers();
  setWindow(390, 844);
  jest
    .spyOn(View.prototype, "measure")
    .mockImplementation((callback: (...frame: number[]) => void) => callback(0, 0, 200, 40, 20, 100));
});

const open = () => act(() => fireEvent.press(screen.getByRole("button", { name: "Language" })));
const finish = () => act(() => jest.runAllTimers());

describe.each([
  ["sheet", BottomSheetSelect],
  ["dropdown", InlineDropdown],
])("a select with a %s", (_, Select) => {
  test("takes enabled choices, the current one too, and closes after them", () => {
    render(<Select label="Language" options={options} value="en" onSelect={onSelect} />);
    open();
    expect(screen.getByRole("radio", { name: "English" })).toBeChecked();
    fireEvent.press(screen.getByRole("radio", { name: "Français" }));
    expect(onSelect).not.toHaveBeenCalled();
    fireEvent.press(screen.getByRole("radio", { name: "English" }));
    expect(onSelect.mock.calls).toEqual([["en"]]);
    finish();
    expect(screen.queryByRole("radio")).toBeNull();
  });

  test.each([
    ["en", "Choose", "English"],
    ["de", "Choose", "Choose"],
    ["de", undefined, "—"],
  ])("with the value %j and the placeholder %j it shows %j", (value, placeholder, text) => {
    render(<Select label="Language" {...{ options, value, placeholder, onSelect }} />);
    expect(screen.getByText(text)).toBeOnTheScreen();
  });

  test("opens nothing while it is disabled", () => {
    render(<Select label="Language" options={options} value="en" onSelect={onSelect} disabled />);
    open();
    expect(screen.queryByRole("radio")).toBeNull();
  });
});

test("a second tap chooses nothing from a list that is sliding away", () => {
  render(<BottomSheetSelect label="Language" options={options} value="en" onSelect={onSelect} />);
  open();
  for (const name of ["中文", "English"]) fireEvent.press(screen.getByRole("radio", { name }));
  expect(onSelect.mock.calls).toEqual([["zh"]]);
});

test.each([
  ["it is disabled", () => ({ disabled: true })],
  [
    "the device is turned",
    () => {
      setWindow(844, 390);
      return {};
    },
  ],
])("the dropdown's list closes when %s", (_, change) => {
  const dropdown = (props?: object) => (
    <InlineDropdown label="Language" options={options} value="en" onSelect={onSelect} {...props} />
  );
  const { rerender } = render(dropdown());
  open();
  expect(screen.getAllByRole("radio")).toHaveLength(3);
  rerender(dropdown(change()));
  expect(screen.queryByRole("radio")).toBeNull();
});
