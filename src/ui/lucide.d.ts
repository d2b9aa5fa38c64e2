import type { ColorValue, StyleProp, ViewStyle } from "react-native";

/** The drawing library's types for browsers leave out what every icon takes. */
declare module "lucide-react-native" {
  interface LucideProps {
    color?: ColorValue;
    fill?: ColorValue;
    strokeWidth?: string | number;
    style?: StyleProp<ViewStyle>;
  }
}
