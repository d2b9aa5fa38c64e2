import Svg, { Circle, G, Path } from "react-native-svg";
import { useTheme } from "@/theme/ThemeProvider";
import { LOGO_MARK, SEA } from "@/ui/drawings/brandArt";

/** The mascot, leaping out of the sea. */
export function AuthLogo({ size }: { size: number }) {
  const { colors } = useTheme();
  return (
    <Svg width={size} height={size} viewBox="0 0 100 100">
      <Circle cx={50} cy={50} r={50} fill={colors.accentSubtle} />
      <Path d={SEA.farWave} fill={colors.accentLight} />
      <G transform={SEA.leap} fill="none" strokeLinecap="round" strokeLinejoin="round">
        {LOGO_MARK.shapes.map((shape) => (
          <Path key={shape.d} {...shape} />
        ))}
      </G>
      <Path d={SEA.nearWave} fill={colors.accent} fillOpacity={0.55} />
    </Svg>
  );
}
