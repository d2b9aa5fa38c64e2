import { View, type ViewProps } from "react-native";

interface MovingProps extends ViewProps {
  /** Milliseconds; 0 lets it jump. */
  duration: number;
}

/** Glides to another place or size when the layout changes. Phones do so by the `LayoutAnimation` of whoever changes it. */
export function Moving({ duration, ...view }: MovingProps) {
  return <View {...view} />;
}
