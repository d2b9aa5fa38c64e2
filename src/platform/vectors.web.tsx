// @ts-expect-error The browser's variant of the package has it, the phone's types do not.
import { unstable_createElement as createElement } from "react-native";

// Browsers draw vectors by themselves. Their builds take this file for "react-native-svg", which is large, and which
// makes every icon cost several times the work.

const element = (tag: string) => (props: object) => createElement(tag, props);

export const Svg = element("svg");
export default Svg;
export const Circle = element("circle");
export const ClipPath = element("clipPath");
export const Defs = element("defs");
export const Ellipse = element("ellipse");
export const FeGaussianBlur = element("feGaussianBlur");
export const Filter = element("filter");
export const G = element("g");
export const Image = element("image");
export const Line = element("line");
export const LinearGradient = element("linearGradient");
export const Mask = element("mask");
export const Path = element("path");
export const Polygon = element("polygon");
export const Polyline = element("polyline");
export const RadialGradient = element("radialGradient");
export const Rect = element("rect");
export const Stop = element("stop");
export const Text = element("text");
