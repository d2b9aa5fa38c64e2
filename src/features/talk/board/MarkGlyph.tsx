import Svg, { Line, Polyline } from "react-native-svg";

interface MarkGlyphProps {
  /** A check mark, else a cross. */
  ok: boolean;
  size: number;
  color: string;
}

/** Right or wrong. */
export function MarkGlyph({ ok, size, color }: MarkGlyphProps) {
  const stroke = {
    stroke: color,
    strokeWidth: 2.75,
    strokeLinecap: "round",
    strokeLinejoin: "round",
  } as const;
  return (
    <Svg width={size} height={size} viewBox="0 0 16 16" fill="none" aria-hidden>
      {ok ? (
        <Polyline points="3,8.5 6.5,12 13,4.5" {...stroke} />
      ) : (
        <>
          <Line x1={4.5} y1={4.5} x2={11.5} y2={11.5} {...stroke} />
          <Line x1={11.5} y1={4.5} x2={4.5} y2={11.5} {...stroke} />
        </>
      )}
    </Svg>
  );
}
