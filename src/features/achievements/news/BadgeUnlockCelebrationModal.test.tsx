import { fireEvent, render, screen } from "@testing-library/react-native";
import { BadgeUnlockCelebrationModal } from "./BadgeUnlockCelebrationModal";

jest.useFakeTimers();

const badge = { id: "streak:2", name: "The Lighthouse", level: 2 };

test.each([
  ["tide", "growth", 0, "🏅 New Badge Unlocked"],
  ["mint", "growth", 0.9, "🏅 New Badge Unlocked"],
  ["tide", "hidden", 0, "✨ Hidden Badge Revealed"],
  ["mint", "hidden", 0.9, "✨ Hidden Badge Revealed"],
] as const)("the %s card of a %s badge is complete and closes once", (_, zone, chance, kicker) => {
  const random = jest.spyOn(Math, "random").mockReturnValue(chance);
  const close = jest.fn();
  render(<BadgeUnlockCelebrationModal badge={{ ...badge, zone }} gamification={null} onClose={close} />);
  expect(screen.getByText(kicker)).toBeOnTheScreen();
  expect(screen.getByRole("header", { name: "The Lighthouse" })).toBeOnTheScreen();
  fireEvent.press(screen.getByRole("button", { name: "Continue" }));
  expect(close).toHaveBeenCalledTimes(1);
  random.mockRestore();
});
