import { type StyleProp, View, type ViewStyle } from "react-native";
import { OrvoPicture } from "@/ui/drawings/OrvoPicture";

/** The curious examiner stands behind whatever follows, so that its edge hides his feet. */
export const PeepingOrvo = ({ size, style }: { size: number; style?: StyleProp<ViewStyle> }) => (
  <View style={[{ height: size * 0.85, overflow: "hidden", pointerEvents: "none" }, style]}>
    <OrvoPicture name="examiner" size={size} />
  </View>
);
