/*
 * Draws the coach's picture on the lower edge of a clipped stage, with a round disc behind it. A
 * festive greeting adds confetti, painted after the disc and before the picture, so the picture
 * lies on top. One size taken from the window's height sets stage, disc and picture together.
 * Confetti pieces start one after another and drop into place, or simply stand there when motion
 * is reduced.
 */
import { Image } from "expo-image";
import { type ImageSourcePropType, StyleSheet, View } from "react-native";
import { useDeviceClass } from "@/theme/deviceClass";
import { useReduceMotion } from "@/theme/reduceMotion";
import { useTheme } from "@/theme/ThemeProvider";
import { Loop } from "@/ui/moving/Loop";

interface WavingCoachProps {
  picture: ImageSourcePropType | null;
  /** There is only a face. */
  isPortrait: boolean;
  isFestive: boolean;
}

/**
 * Width of the disc beside a picture 196 high. It scales with the picture: at a size of 140 it
 * becomes 216 / 196 * 140, about 154.
 */
const DISC = 216;

/** Places from the middle of the disc's upper edge, beside the coach's face and never before it. */
const CONFETTI = [
  { x: -145, y: 20, color: "#F5A83B", isRound: true },
  { x: -87, y: -2, color: "#6CB4F0", isRound: true },
  { x: -124, y: 78, color: "#F0806C", turn: -28 },
  { x: -164, y: 94, color: "#00B86C", turn: 8 },
  { x: -134, y: 132, color: "#8E6FD8", turn: 60 },
  { x: 89, y: -16, color: "#8E6FD8", isRound: true },
  { x: 124, y: 3, color: "#F0806C", turn: 40 },
  { x: 151, y: 50, color: "#6CB4F0", isRound: true },
  { x: 166, y: 106, color: "#F5A83B", turn: 72 },
  { x: 138, y: 146, color: "#00B86C", turn: -52 },
];

/** The coach greets from behind the card below, which hides them from the waist down. */
export function WavingCoach({ picture, isPortrait, isFestive }: WavingCoachProps) {
  const { colors } = useTheme();
  const { height } = useDeviceClass();
  // The confetti offsets do not shrink with this size, so a change here moves the disc's edge but
  // not the pieces around it.
  const size = height < 700 ? 140 : 196;
  const disc = (DISC / 196) * size;
  return (
    <View aria-hidden style={[styles.stage, { height: size + 16 }]}>
      <View
        style={[
          styles.disc,
          { width: disc, height: disc, borderRadius: disc / 2, backgroundColor: colors.accentSubtle },
        ]}
      />
      {isFestive
        ? CONFETTI.map((piece, place) => <Piece key={piece.x} {...piece} delay={place * 40} />)
        : null}
      {picture ? (
        <Image
          accessible={false}
          source={picture}
          style={
            isPortrait
              ? { width: size * 0.8, height: size * 0.8, borderRadius: size }
              : { width: (300 / 196) * size, height: size }
          }
        />
      ) : null}
    </View>
  );
}

interface PieceProps {
  x: number;
  y: number;
  color: string;
  isRound?: boolean;
  turn?: number;
  delay: number;
}

function Piece({ x, y, color, isRound, turn = 0, delay }: PieceProps) {
  const isStill = useReduceMotion();
  const look = { backgroundColor: color, transform: [{ rotate: `${turn}deg` }] };
  const piece = <View style={[isRound ? styles.dot : styles.strip, look]} />;
  // The 16 repeats the disc's top offset, which lets y count from the disc's upper edge: y = -16
  // lands on the stage's own upper edge. With left at half the width, a negative x lies left of
  // the middle.
  const place = { position: "absolute", left: "50%", top: 16 + y, marginLeft: x } as const;
  if (isStill) return <View style={place}>{piece}</View>;
  return (
    <Loop once duration={900} delay={delay} motion={FALL} style={place}>
      {piece}
    </Loop>
  );
}

/**
 * Shift and rotation both end at 0, so a fallen piece rests exactly where the still version
 * stands. The lean given by turn sits on the inner view and is kept throughout.
 */
const FALL = {
  opacity: [
    [0, 0],
    [0.2, 1],
    [1, 1],
  ],
  translateY: [
    [0, -60],
    [0.5, -18],
    [1, 0],
  ],
  rotate: [
    [0, -160],
    [1, 0],
  ],
} as const;

const styles = StyleSheet.create({
  stage: { alignItems: "center", justifyContent: "flex-end", overflow: "hidden", pointerEvents: "none" },
  disc: { position: "absolute", top: 16 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  strip: { width: 8, height: 13, borderRadius: 3 },
});
