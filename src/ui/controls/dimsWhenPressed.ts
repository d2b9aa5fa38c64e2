import type { PressableStateCallbackType, StyleProp, ViewStyle } from "react-native";

/** The look of a control that answers to the finger: `style={dimsWhenPressed(styles.button)}`. */
export const dimsWhenPressed =
  (style?: StyleProp<ViewStyle>, opacity = 0.7) =>
  ({ pressed }: PressableStateCallbackType): StyleProp<ViewStyle> => [style, pressed && { opacity }];
