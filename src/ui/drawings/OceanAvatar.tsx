import Svg, { Circle, Ellipse, Line, Path } from "react-native-svg";
import type { CreaturePart, OceanCreature } from "./oceanCreatures";
import { pickOceanAvatar } from "./pickOceanAvatar";

interface OceanAvatarProps {
  /** Whose picture it is: an account id or a name. */
  seed?: string | null;
  size?: number;
  creature?: OceanCreature;
  color?: string;
}

/** The picture of somebody who has none. */
export function OceanAvatar({ seed, size = 44, creature, color }: OceanAvatarProps) {
  const picked = pickOceanAvatar(seed);
  const { parts } = creature ?? picked.creature;
  return (
    <Svg width={size} height={size} viewBox="-50 -50 100 100">
      <Circle r={50} fill={color ?? picked.color} />
      {parts.map((part) => (
        <Part key={part.join(" ")} part={part} />
      ))}
    </Svg>
  );
}

function Part({ part }: { part: CreaturePart }) {
  switch (part[0]) {
    case "c":
      return <Circle cx={part[1]} cy={part[2]} r={part[3]} fill={part[4]} />;
    case "e":
      return <Ellipse cx={part[1]} cy={part[2]} rx={part[3]} ry={part[4]} fill={part[5]} />;
    case "p":
      return <Path d={part[1]} fill={part[2]} />;
    case "s":
      return <Path d={part[1]} fill="none" stroke={part[2]} strokeWidth={part[3]} strokeLinecap="round" />;
    case "l": {
      const [, x1, y1, x2, y2, stroke, width] = part;
      return <Line {...{ x1, y1, x2, y2, stroke }} strokeWidth={width} strokeLinecap="round" />;
    }
  }
}
