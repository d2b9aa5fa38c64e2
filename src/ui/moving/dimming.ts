import type { ReactNode, Ref } from "react";
import type { StyleProp, ViewStyle } from "react-native";

export interface Dimmer {
  /** From 0, where it cannot be seen, to 1. */
  shine(strength: number): void;
}

export interface DimmableProps {
  ref: Ref<Dimmer>;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}
