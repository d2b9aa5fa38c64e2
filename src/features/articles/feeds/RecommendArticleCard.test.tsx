/*
 * Renders the card with few props and checks what it says and which presses get through. `show`
 * supplies a title and two mock handlers, and returns them so that a test can count the calls.
 */
import { fireEvent, render, screen } from "@testing-library/react-native";
import type { ComponentProps } from "react";
import { RecommendArticleCard } from "./RecommendArticleCard";

// Knows one topic, "sea", so that any other slug takes the fallback. `isPending` is absent and
// reads as false, which lets the card show topics at once.
jest.mock("@/features/articles/queries", () => ({
  useLocalizedTopicsQuery: () => ({ data: [{ slug: "sea", label: "The sea", sortOrder: 0 }] }),
}));

type Props = ComponentProps<typeof RecommendArticleCard>;

function show(props: Partial<Props>) {
  const onPress = jest.fn();
  const onToggleCollect = jest.fn();
  render(<RecommendArticleCard title="Tide" {...{ onPress, onToggleCollect }} {...props} />);
  return { onPress, onToggleCollect };
}

// Each case sets only the props that its text depends on. The topic cases cover an empty tag being
// skipped and an unknown slug standing for itself; the image case has no URL and expects the
// emoji.
test.each([
  [{ wordCount: 90 }, "~1 min"],
  [{ wordCount: 270 }, "~2 min"],
  [{ difficultyCode: " c1 " }, "C1"],
  [{ topicTags: ["", "sea"] }, "· The sea"],
  [{ topicTags: ["moon"] }, "· moon"],
  [{ learningWordHits: 3 }, "Covers 3 learning words"],
  [{ read: true }, "Read"],
  [{ coverKind: "image", coverEmoji: "🌊" }, "🌊"],
  [{ originalTitle: "Ebbe" }, "Ebbe"],
] satisfies [Partial<Props>, string][])("%j says %p", (props, text) => {
  show(props);
  expect(screen.getByText(text, { includeHiddenElements: true })).toBeOnTheScreen();
});

// The test renderer does no layout, so the height is sent by hand: 84, well above the card's title
// line height of 21.
test("a title of two lines leaves no room for the original one", () => {
  show({ originalTitle: "Ebbe" });
  fireEvent(screen.getByText("Tide"), "layout", { nativeEvent: { layout: { height: 84 } } });
  expect(screen.queryByText("Ebbe")).toBeNull();
});

test("an article that was taken down can neither be opened nor kept", () => {
  const { onPress } = show({ archived: true, read: true });
  expect(screen.getByText("Taken down — kept for history")).toBeOnTheScreen();
  expect(screen.queryByText("Read")).toBeNull();
  expect(screen.queryByRole("button", { name: "Favorite" })).toBeNull();
  fireEvent.press(screen.getByText("Tide"));
  expect(onPress).not.toHaveBeenCalled();
});

test("the star does not open the article", () => {
  const { onPress, onToggleCollect } = show({});
  fireEvent.press(screen.getByRole("button", { name: "Favorite" }));
  expect(onToggleCollect).toHaveBeenCalledTimes(1);
  expect(onPress).not.toHaveBeenCalled();
});
