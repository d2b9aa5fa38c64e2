import { render, screen } from "@testing-library/react-native";
import { StyleSheet } from "react-native";
import { openUrl } from "@/platform/outside/links";
import { Markdown } from "./Markdown";

jest.mock("@/platform/outside/links", () => ({ openUrl: jest.fn() }));

const styleOf = (text: string) => StyleSheet.flatten(screen.getByText(text).props.style);

test("bold marks count beside Chinese punctuation", () => {
  render(<Markdown text={"请注意：**验证码不要告诉他人。**这很重要。"} />);
  expect(styleOf("验证码不要告诉他人。")).toMatchObject({ fontWeight: "700" });
});

test("lists count on from their first number, quotes become typographic, links open", () => {
  render(<Markdown text={'3. "three"\n4. four\n\n## Contact\n\n<help@selvano.example>'} />);
  expect(screen.getByText("4.")).toBeTruthy();
  expect(screen.getByText("“three”")).toBeTruthy();
  expect(screen.getByRole("heading", { name: "Contact" })).toBeTruthy();
  screen.getByText("help@selvano.example").props.onPress();
  expect(openUrl).toHaveBeenCalledWith("mailto:help@selvano.example");
});

test.each([
  "corvane://auth?token=t",
  "tel:110",
  "intent://scan/#Intent;end",
  "http://plain.example",
  "/reading",
])("%s is mere text", (address) => {
  render(<Markdown text={`[tap](${address})`} />);
  expect(screen.getByText("tap")).toBeTruthy();
  expect(screen.queryByRole("link")).toBeNull();
});

test("a text cannot smuggle in a script", () => {
  render(<Markdown text={"[tap](javascript:alert(1)) <b>raw</b>"} />);
  expect(screen.queryByRole("link")).toBeNull();
  expect(screen.getByText(/<b>raw<\/b>/)).toBeTruthy();
});
