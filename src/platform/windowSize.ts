import { Dimensions, useWindowDimensions } from "react-native";
import type { WindowSize } from "./types";

/** Everything that depends on the window's size asks here: on no device does the on-screen keyboard change it. */
export const useWindowSize: () => WindowSize = useWindowDimensions;

export const windowSize = (): WindowSize => Dimensions.get("window");
