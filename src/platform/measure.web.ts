import type { View } from "react-native";

type Tell = (x: number, y: number, width: number, height: number) => void;

/** Tells where something stands in the window. */
export function measureInWindow(view: View | null, tell: Tell): void {
  view?.measureInWindow(tell);
}
