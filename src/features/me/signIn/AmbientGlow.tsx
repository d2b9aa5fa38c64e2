import { StyleSheet, View } from "react-native";
import Svg, { RadialGradient, Rect, Stop } from "react-native-svg";
import { useTheme } from "@/theme/ThemeProvider";

/** Two soft lights in opposite corners of the page. */
export function AmbientGlow() {
  const { colors } = useTheme();
  return (
    <View style={StyleSheet.absoluteFill} pointerEvents="none">
      <Svg width="100%" height="100%">
        <RadialGradient id="glow-primary" cx="0%" cy="100%" r="72%">
          <Stop offset="0%" stopColor={colors.ambientGlowPrimary} stopOpacity={0.066} />
          <Stop offset="58%" stopColor={colors.ambientGlowPrimary} stopOpacity={0.03} />
          <Stop offset="100%" stopColor={colors.ambientGlowPrimary} stopOpacity={0} />
        </RadialGradient>
        <RadialGradient id="glow-secondary" cx="100%" cy="0%" r="72%">
          <Stop offset="0%" stopColor={colors.ambientGlowSecondary} stopOpacity={0.036} />
          <Stop offset="62%" stopColor={colors.ambientGlowSecondary} stopOpacity={0.018} />
          <Stop offset="100%" stopColor={colors.ambientGlowSecondary} stopOpacity={0} />
        </RadialGradient>
        <Rect width="100%" height="100%" fill="url(#glow-primary)" />
        <Rect width="100%" height="100%" fill="url(#glow-secondary)" />
      </Svg>
    </View>
  );
}
