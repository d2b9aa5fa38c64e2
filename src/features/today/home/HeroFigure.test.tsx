import { act, fireEvent, render, screen } from "@testing-library/react-native";
import { giveAnimationsTheirTime } from "@/ui/motionForTests";
import { HeroFigure } from "./HeroFigure";

jest.mock("expo-image", () => {
  const { View } = jest.requireActual("react-native");
  return { Image: (picture: object) => <View {...picture} testID="tutor" /> };
});

const figure = () => screen.queryByTestId("tutor");
const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms));

jest.mock("@/theme/reduceMotion", () => ({ useReduceMotion: () => false }));

beforeEach(() => {
  jest.useFakeTimers();
  giveAnimationsTheirTime();
});
afterEach(() => jest.useRealTimers());

test("a tutor makes room for the next one, and the last one asked for comes", () => {
  render(<HeroFigure source={{ uri: "jasmine" }} size={302} />);
  fireEvent(figure() as never, "load");
  wait(400);
  screen.rerender(<HeroFigure source={{ uri: "kai" }} size={302} />);
  wait(60);
  screen.rerender(<HeroFigure source={{ uri: "quirky" }} size={302} />);
  expect(figure()?.props.source).toEqual({ uri: "jasmine" });
  wait(400);
  expect(figure()?.props.source).toEqual({ uri: "quirky" });
});

test("a picture that fails is not tried again, another one is", () => {
  render(<HeroFigure source={{ uri: "lost" }} size={302} />);
  fireEvent(figure() as never, "error");
  screen.rerender(<HeroFigure source={{ uri: "lost" }} size={302} />);
  expect(figure()).toBeNull();
  screen.rerender(<HeroFigure source={{ uri: "kai" }} size={302} />);
  expect(figure()?.props.source).toEqual({ uri: "kai" });
});
