import { fireEvent, render, screen } from "@testing-library/react-native";
import { DataBlocks } from "./DataBlocks";

test("figures that could not be loaded do not read as none, and can be asked for again", () => {
  const refetch = jest.fn();
  const failed = { isLoadingError: true, isLoading: false, refetch } as never;
  render(<DataBlocks counts={failed} trend={failed} current={undefined} isMine onOpenWordbook={() => {}} />);
  expect(screen.queryByText(/0|Building/)).toBeNull();
  for (const button of screen.getAllByText("Retry")) fireEvent.press(button);
  expect(refetch).toHaveBeenCalledTimes(2);
});
