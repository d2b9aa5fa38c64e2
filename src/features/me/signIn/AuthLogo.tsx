import Svg, { Circle, G, Path } from "react-native-svg";
import { useTheme } from "@/theme/ThemeProvider";
import { LOGO_MARK } from "@/ui/drawings/brandArt";

const FAR_WAVE = "M5.1 72 C16 65 27 65 39 72 S63 79 75 72 S89 67 94.9 72 A50 50 0 0 1 5.1 72 Z";
const NEAR_WAVE = "M12.4 83 C22 77 30 77 41 83 S62 89 72 83 S82 79.500 87.600 83 A50 50 0 0 1 12.4 83 Z";

/** The mascot, leaping out of the sea. */
export function AuthLogo({ size }: { size: number }) {
  const { colors } = useTheme();
  return (
    <Svg width={size} height={size} viewBox="0 0 100 100">
      <Circle cx={50} cy={50} r={50} fill={colors.accentSubtle} />
      <Path d={FAR_WAVE} fill={colors.accentLight} />
      <G transform="translate(8.6 4) scale(0.83)" fill="none" strokeLinecap="round" strokeLinejoin="round">
        {LOGO_MARK.shapes.map((shape) => (
          <Path key={shape.d} {...shape} />
        ))}
      </G>
      <Path d={NEAR_WAVE} fill={colors.accent} fillOpacity={0.55} />
    </Svg>
  );
}
