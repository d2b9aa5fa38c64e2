import { Platform } from "react-native";

/** Older Android phones are too slow to blur what moves. There a darker veil does the same. */
export const canBlur = Platform.OS !== "android" || Number(Platform.Version) >= 31;
