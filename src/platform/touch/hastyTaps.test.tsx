import { fireEvent, render, screen } from "@testing-library/react-native";
import { View } from "react-native";
import { useWithoutHastyTaps } from "./hastyTaps";

function Sheet({ isOpen }: { isOpen: boolean }) {
  const withoutHastyTaps = useWithoutHastyTaps();
  return isOpen && <View testID="sheet" {...withoutHastyTaps} />;
}

test("leaves out the second half of a double tap, however often the view opens", () => {
  const now = jest.spyOn(performance, "now").mockReturnValue(1000);
  const { rerender } = render(<Sheet isOpen />);
  const isLeftOut = () => screen.getByTestId("sheet").props.onStartShouldSetResponderCapture();
  const seen: boolean[] = [];
  for (const opened of [1000, 9000]) {
    rerender(<Sheet isOpen={false} />);
    now.mockReturnValue(opened);
    rerender(<Sheet isOpen />);
    fireEvent(screen.getByTestId("sheet"), "layout");
    seen.push(isLeftOut());
    now.mockReturnValue(opened + 300);
    fireEvent(screen.getByTestId("sheet"), "layout");
    seen.push(isLeftOut());
  }
  expect(seen).toEqual([true, false, true, false]);
  now.mockRestore();
});
