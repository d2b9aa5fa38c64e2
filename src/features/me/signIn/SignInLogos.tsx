/*
 * Draws two brand marks as vector paths. The Google mark has four fixed colours, while the WeChat
 * mark is a single shape in the colour the caller gives, so it can follow the theme.
 */
import Svg, { Path } from "react-native-svg";

/**
 * One entry for each coloured part. An entry is spread onto `Path`, so its keys must be `Path`
 * props, and `fill` is also the React key, so no two parts may share a colour.
 */
const GOOGLE_LOGO = [
  {
    fill: "#4285F4",
    d: "M17.64 9.2c0-.64-.06-1.25-.16-1.84H9v3.48h4.84a4.14 4.14 0 0 1-1.8 2.72v2.26h2.92a8.78 8.78 0 0 0 2.68-6.62z",
  },
  {
    fill: "#34A853",
    d: "M9 18c2.43 0 4.47-.8 5.96-2.18l-2.91-2.26c-.81.54-1.84.86-3.05.86-2.34 0-4.33-1.58-5.04-3.71H.96v2.33A9 9 0 0 0 9 18z",
  },
  { fill: "#FBBC05", d: "M3.96 10.71a5.4 5.4 0 0 1 0-3.42V4.96H.96a9 9 0 0 0 0 8.08z" },
  {
    fill: "#EA4335",
    d: "M9 3.58c1.32 0 2.5.45 3.44 1.35l2.58-2.59A9 9 0 0 0 .96 4.96l3 2.33C4.67 5.16 6.66 3.58 9 3.58z",
  },
];

/** Two speech bubbles with eyes, the smaller one in front. */
const WECHAT_LOGO =
  "M8.7 2.5C4.5 2.5 1 5.4 1 9c0 2 1.1 3.8 2.8 5l-.7 2.2 2.6-1.3c.9.3 1.9.4 2.9.4h.5a5.7 5.7 0 0 1-.3-1.7" +
  "c0-3.3 3.2-6 7.2-6h.3C15.600 4.700 12.400 2.500 8.700 2.500z" +
  "M6.100 5.700a1 1 0 1 1 0 2 1 1 0 0 1 0-2zm5.200 0a1 1 0 1 1 0 2 1 1 0 0 1 0-2z" +
  "M16.300 8.700c-3.600 0-6.500 2.400-6.500 5.300s2.900 5.300 6.500 5.300c.8 0 1.500-.1 2.200-.3l2.100 1.100-.6-1.800" +
  "c1.400-1 2.400-2.500 2.400-4.300 0-2.900-2.700-5.300-6.100-5.300z" +
  "M14.200 11.500a.85.85 0 1 1 0 1.700.85.85 0 0 1 0-1.700zm4.200 0a.85.85 0 1 1 0 1.700.85.85 0 0 1 0-1.700z";

export function GoogleLogo() {
  return (
    <Svg width={18} height={18} viewBox="0 0 18 18">
      {GOOGLE_LOGO.map((shape) => (
        <Path key={shape.fill} {...shape} />
      ))}
    </Svg>
  );
}

/**
 * The eyes are subpaths inside the bubbles, and `evenodd` turns them into holes, so the button's
 * background shows through them. The drawing uses a 24 unit grid and is scaled down to 22.
 */
export function WechatLogo({ color }: { color: string }) {
  return (
    <Svg width={22} height={22} viewBox="0 0 24 24">
      <Path fill={color} fillRule="evenodd" d={WECHAT_LOGO} />
    </Svg>
  );
}
