import type { View } from "react-native";

type Tell = (x: number, y: number, width: number, height: number) => void;

/** Tells where something stands in the window. Android's own `measureInWindow` leaves out the status bar. */
export function measureInWindow(view: View | null, tell: Tell): void {
  view?.measure((_x, _y, width, height, pageX, pageY) => tell(pageX, pageY, width, height));
}
