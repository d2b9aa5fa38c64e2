import { StyleSheet, View } from "react-native";
import Svg, { Path } from "react-native-svg";
import { useTheme } from "@/theme/ThemeProvider";

/** Two quiet waves across the foot of a green card or band. They fill whatever holds them. */
export function Swells() {
  const { colors } = useTheme();
  return (
    <View aria-hidden style={styles.water}>
      <Svg width="100%" height="100%" viewBox="0 0 360 100" preserveAspectRatio="none">
        <Path d={swell(42)} fill={colors.homeHeroBgDeep} opacity={0.45} />
        <Path d={swell(70, 30)} fill={colors.homeHeroBgDeep} opacity={0.8} />
      </Svg>
    </View>
  );
}

const swell = (top: number, shift = 0) =>
  `M${-60 - shift} ${top}q30 -5 60 0t60 0t60 0t60 0t60 0t60 0t60 0t60 0V100H${-60 - shift}Z`;

const styles = StyleSheet.create({ water: { ...StyleSheet.absoluteFill, pointerEvents: "none" } });
