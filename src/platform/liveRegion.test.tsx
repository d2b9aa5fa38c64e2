/*
 * Draws a live region again and again under changing labels and checks which texts are announced.
 */
import { render } from "@testing-library/react-native";
import { AccessibilityInfo, Text } from "react-native";
import { LiveView } from "./liveRegion";

it("says on iPhones what appears and what changes, and nothing twice", () => {
  const say = jest.spyOn(AccessibilityInfo, "announceForAccessibilityWithOptions").mockReturnValue();
  const region = (label?: string) => (
    <LiveView accessibilityLabel={label}>
      <Text>badge</Text>
    </LiveView>
  );
  // No label yet, and test views yield no text, so nothing is said. The second "Right" equals the
  // last text said.
  const { rerender } = render(region());
  for (const label of ["Right", "Right", "Wrong"]) rerender(region(label));
  expect(say.mock.calls.map(([text]) => text)).toEqual(["Right", "Wrong"]);
});
