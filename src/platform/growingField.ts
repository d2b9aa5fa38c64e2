import type { Ref } from "react";
import type { TextInput, TextStyle } from "react-native";

/** Lets a field of several lines grow with them. Phones do so by themselves. */
export const useGrowingField = (
  ref: Ref<TextInput> | undefined,
  _isGrowing: boolean | undefined,
): { ref: Ref<TextInput> | undefined; style?: TextStyle } => ({ ref });
