import { View } from "react-native";
import Svg, { Circle, Line, Polyline, Text as SvgText } from "react-native-svg";
import { formatMoment } from "@/i18n/dates";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { BANDS, bandLabel } from "./bands";
import { CHART, heightOf, placePoints, type TrendPoint } from "./trendPoints";

/** How the level went up and down from test to test. The list below it says the same, so screen readers pass it by. */
export function BandTrendChart({ points }: { points: TrendPoint[] }) {
  const { locale } = useMobileCoreI18n();
  const { colors } = useTheme();
  const placed = placePoints(points);
  const ends = placed.length > 1 ? [placed[0], placed.at(-1)] : placed;
  const label = { fontSize: 9, fill: colors.textTertiary };
  const day = (at: string) => formatMoment(at, locale, { month: "numeric", day: "numeric" });

  return (
    <View aria-hidden style={{ width: "100%", aspectRatio: CHART.width / CHART.height }}>
      <Svg width="100%" height="100%" viewBox={`0 0 ${CHART.width} ${CHART.height}`}>
        {BANDS.map((band) => (
          <Line
            key={band}
            x1={CHART.left}
            x2={CHART.right}
            y1={heightOf(band)}
            y2={heightOf(band)}
            stroke={colors.gray200}
            strokeWidth={1}
          />
        ))}
        {BANDS.map((band) => (
          <SvgText key={band} {...label} x={20} y={heightOf(band) + 3} textAnchor="end">
            {bandLabel(band)}
          </SvgText>
        ))}
        <Polyline
          points={placed.map(({ x, y }) => `${x},${y}`).join(" ")}
          fill="none"
          stroke={colors.accent}
          strokeWidth={2}
          strokeLinecap="round"
          strokeLinejoin="round"
        />
        {placed.map(({ x, y, at }, place) => (
          <Circle
            key={`${x} ${at}`}
            cx={x}
            cy={y}
            r={place === placed.length - 1 ? 3.5 : 2.4}
            fill={colors.accent}
          />
        ))}
        {ends.map((point) =>
          point ? (
            <SvgText key={point.x} {...label} x={point.x} y={144} textAnchor="middle">
              {day(point.at)}
            </SvgText>
          ) : null,
        )}
      </Svg>
    </View>
  );
}
