import Svg, { Path } from "react-native-svg";

const INK = "#0E7A54";
const TINT = "#8FD3B2";
const PAPER = "#FFFFFF";

/** A desk with a lamp, an open book and something warm to drink, in two colours. */
export function DeskIllustration() {
  return (
    <Svg
      width="100%"
      height="100%"
      viewBox="0 0 210 225"
      fill="none"
      stroke={INK}
      strokeWidth={2.5}
      strokeLinecap="round"
      strokeLinejoin="round"
    >
      <Path d="M140 34 L98 100 H170 L158 42 Z" fill={PAPER} fillOpacity={0.45} stroke="none" />

      <Path d="M116 104 H194 V225 H116 Z" fill={TINT} fillOpacity={0.5} stroke="none" />
      <Path d="M116 104 V225 M194 104 V225 M116 134 H194 M149 120 H161 M149 148 H161" stroke={TINT} />
      <Path d="M54 102 H206" strokeWidth={4} />

      <Path d="M166 100 C166 94 170 92 176 92 C182 92 186 94 186 100 Z" fill={TINT} />
      <Path d="M176 92 L188 58 L164 26" />
      <Path d="M170 20 C160 10 146 14 140 34 L158 42 C170 38 176 30 170 20 Z" fill={TINT} />

      <Path d="M132 98 C124 90 112 88 100 90 V74 C112 72 124 75 132 82 Z" fill={PAPER} />
      <Path d="M132 98 C140 90 150 88 160 90 V74 C150 72 140 75 132 82 Z" fill={PAPER} />
      <Path
        d="M107 79 C113 78 119 80 125 84 M107 84 C113 83 118 85 123 88 M139 84 C144 80 149 79 154 79"
        stroke={TINT}
      />
      <Path d="M98 96 C110 94 122 95 132 100 C142 95 152 94 162 96" />

      <Path d="M66 80 H84 V93 C84 97 81 100 77 100 H73 C69 100 66 97 66 93 Z" fill={TINT} />
      <Path d="M84 84 C91 83 91 94 84 93" />
      <Path d="M72 73 C69 69 75 67 72 62 M79 73 C76 69 82 67 79 62" stroke={TINT} />
    </Svg>
  );
}
