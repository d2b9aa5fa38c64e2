/*
 * Draws a small SVG whose colours and face follow from the show's id, so nothing has to be stored
 * for it. The kind picks the body, the hash picks one of 18 pairs of colours and mood, and `Face`
 * is drawn last, on top.
 */
import Svg, { Circle, Path, Rect } from "react-native-svg";
import { textHash } from "@/data/textHash";

interface ShowPictureProps {
  id: string;
  kind: string;
  size?: number;
}

const LINE = "#2F7D62";
/**
 * Order and length both matter: changing either gives existing shows another look, and the length
 * also goes into the choice of the face.
 */
const GROUNDS = [
  { screen: "#C9B8F2", ground: "#EEE9FB" },
  { screen: "#A9D3F5", ground: "#E4F1FB" },
  { screen: "#F9A8C7", ground: "#FBE7F0" },
  { screen: "#FFD98A", ground: "#FBF1DC" },
  { screen: "#B6EAD3", ground: "#E6F5EC" },
  { screen: "#F0806C", ground: "#FBE9E4" },
] as const;
const FACES = ["awake", "winking", "smiling"] as const;

/** A television set, or a book, with a face that is the same wherever the show appears. */
export function ShowPicture({ id, kind, size = 60 }: ShowPictureProps) {
  // Remainder picks the colours, quotient the face, so the two vary apart. A hash of 20 gives 20 %
  // 6 = 2, the pink pair, and floor(20 / 6) = 3, 3 % 3 = 0, "awake".
  const hash = textHash(id);
  const { screen, ground } = GROUNDS[hash % GROUNDS.length] ?? GROUNDS[0];
  const face = FACES[Math.floor(hash / GROUNDS.length) % FACES.length] ?? FACES[0];
  // Any other kind is drawn as a book.
  const isSet = kind === "tv_show";
  return (
    <Svg
      width={size}
      height={size}
      viewBox="0 0 64 64"
      fill="none"
      stroke={LINE}
      strokeWidth={2.5}
      strokeLinecap="round"
      strokeLinejoin="round"
    >
      <Rect width={64} height={64} rx={15} fill={ground} stroke="none" />
      {isSet ? (
        <>
          <Path d="M23 11l9 10 8-8M19 53v4M45 53v4" />
          <Rect x={9} y={21} width={46} height={32} rx={8} fill="#FFFFFF" />
          <Rect x={15} y={27} width={30} height={20} rx={5} fill={screen} />
          <Path d="M50 32v0M50 39v0" strokeWidth={4} />
        </>
      ) : (
        <>
          <Path d="M14 49V15a5 5 0 0 1 5-5h30v34H19a5 5 0 0 0-5 5z" fill={screen} />
          <Path d="M49 44H19a5 5 0 0 0 0 10h30z" fill="#FFFFFF" />
          <Path d="M36 10v13l4-3.4 4 3.4V10" fill="#FFFFFF" />
        </>
      )}
      <Face mood={face} x={isSet ? 0 : -3} y={isSet ? 0 : -5} />
    </Svg>
  );
}

/**
 * x and y shift the face from its place on the television to the book's cover, which lies further
 * left and higher.
 */
function Face({ mood, x, y }: { mood: (typeof FACES)[number]; x: number; y: number }) {
  // An arc 4.8 wide, centred on the eye: for 24 without a shift it runs from 21.6 to 26.4.
  const closed = (eye: number) => `M${eye + x - 2.4} ${37 + y}c.9-2.2 3.9-2.2 4.8 0`;
  return (
    <>
      {mood === "smiling" ? (
        <Path d={closed(24) + closed(36)} />
      ) : (
        <Circle cx={24 + x} cy={36 + y} r={1.9} fill={LINE} stroke="none" />
      )}
      {mood === "awake" ? <Circle cx={36 + x} cy={36 + y} r={1.9} fill={LINE} stroke="none" /> : null}
      {mood === "winking" ? <Path d={`M${34 + x} ${36 + y}h4`} /> : null}
      <Path d={`M${26.5 + x} ${40.5 + y}c2 2 5 2 7 0`} />
    </>
  );
}
