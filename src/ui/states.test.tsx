import { render, screen } from "@testing-library/react-native";
import { EmptyState } from "./EmptyState";
import { ErrorState } from "./ErrorState";

const act = () => {};

function seen() {
  return {
    texts: screen.queryAllByText(/./).map((text) => text.props.children),
    buttons: screen.queryAllByRole("button").length,
  };
}

test.each([
  [{ mode: "banner", description: "No network", onDismiss: act }, ["Something went wrong"], 0],
  [{ mode: "inline", title: "", onRetry: act }, ["Something went wrong", "Retry"], 1],
  [{ onRetry: act }, ["Retry"], 1],
  [{ title: "Load Failed", description: "No network" }, ["Load Failed", "No network"], 0],
  [{ mode: "card", onDismiss: act }, ["Go Back"], 1],
])("a failure with %j shows %j", (props, texts, buttons) => {
  render(<ErrorState {...(props as Parameters<typeof ErrorState>[0])} />);
  expect(seen()).toEqual({ texts, buttons });
});

test.each([
  [{ title: "Empty", actionLabel: "Add" }, ["Empty"], 0],
  [{ title: "Empty", onAction: act }, ["Empty"], 0],
  [
    { title: "Empty", hint: "Tap a word", actionLabel: "Add", onAction: act },
    ["Empty", "Tap a word", "Add"],
    1,
  ],
  [
    { title: "Empty", actionLabel: "Add", onAction: act, actionVariant: "link" as const },
    ["Empty", "Add"],
    1,
  ],
])("nothing there, with %j, shows %j", (props, texts, buttons) => {
  render(<EmptyState {...props} />);
  expect(seen()).toEqual({ texts, buttons });
});
