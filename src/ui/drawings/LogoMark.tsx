import Svg, { Path } from "react-native-svg";
import { LOGO_MARK, type SvgStyle } from "./brandArt";

/** The mascot in colour, fitted into a square. */
export function LogoMark({ size = 44, style }: { size?: number; style?: SvgStyle }) {
  return (
    <Svg width={size} height={size} viewBox={LOGO_MARK.viewBox} style={style}>
      {LOGO_MARK.shapes.map((shape) => (
        <Path key={shape.d} fill="none" strokeLinecap="round" strokeLinejoin="round" {...shape} />
      ))}
    </Svg>
  );
}
