/*
 * Plays a learner who picks and words weak points in WeakPointChips, and checks each list that is
 * passed to onChange. Chips stands in for the parent that holds the value, since the component
 * keeps no list itself.
 */
import { fireEvent, render, screen } from "@testing-library/react-native";
import { useState } from "react";
import WeakPointChips from "./WeakPointChips";

jest.mock("@/platform/device", () => ({ deviceLocales: () => [{ languageTag: "en-US", regionCode: "US" }] }));

const onChange = jest.fn();

function Chips({ initial }: { initial: string[] }) {
  const [value, setValue] = useState(initial);
  // The mock records the call and also sets the state, so the chips are rendered again with the
  // list they have just reported.
  onChange.mockImplementation(setValue);
  return <WeakPointChips value={value} onChange={onChange} />;
}

const point = (name: string) => screen.getByRole("checkbox", { name });

function write(text: string) {
  fireEvent.press(screen.getByText("+ Write your own"));
  const field = screen.getByPlaceholderText(/^Add your own/);
  fireEvent.changeText(field, text);
  // The enter key does both.
  fireEvent(field, "submitEditing");
  fireEvent(field, "blur");
}

test("a learner names up to three things, in their own words too, each once", () => {
  render(<Chips initial={["Not enough vocabulary"]} />);
  write("  ");
  write("Not enough vocabulary");
  // Blank text and a point that is already chosen both come down to an empty entry, which changes
  // nothing.
  expect(onChange).not.toHaveBeenCalled();

  write(" Polite, but not a mouse ");
  expect(onChange.mock.calls).toEqual([[["Not enough vocabulary", "Polite, but not a mouse"]]]);

  fireEvent.press(point("I'm afraid to speak up"));
  // Three points are chosen now, so the way to a fourth is gone until one is taken back.
  expect(screen.queryByText("+ Write your own")).toBeNull();
  expect(point("Pronunciation isn't accurate")).toBeDisabled();

  fireEvent.press(point("Not enough vocabulary"));
  expect(onChange).toHaveBeenLastCalledWith(["Polite, but not a mouse", "I'm afraid to speak up"]);
  expect(point("Pronunciation isn't accurate")).toBeEnabled();
});
