/*
 * Draws the trend as one SVG picture: a dashed zero line, weekday labels, then for each series a
 * line, its dots and its growth. All heights and gains come ready from trendLines, and xOf places
 * the labels under the same x as the dots. The lines are drawn before the dots, so no line covers
 * a dot.
 */
import { Fragment } from "react";
import { View } from "react-native";
import Svg, { Circle, Line, Polyline, Text } from "react-native-svg";
import type { VocabularyTrendPoint } from "@/features/progress/api";
import type { Translator } from "@/i18n/messages";
import { MONDAY_FIRST } from "@/i18n/weekdays";
import { trendLines, xOf } from "./trendLines";

interface VocabularyTrendChartProps {
  /** at least two */
  points: VocabularyTrendPoint[];
  t: Translator;
  axisColor: string;
  gridColor: string;
}

/**
 * Equals the height of the viewBox, and the dialog gives its placeholder boxes the same height, so
 * the three belong together.
 */
export const TREND_HEIGHT = 150;

export function VocabularyTrendChart({ points, t, axisColor, gridColor }: VocabularyTrendChartProps) {
  const { zero, lines } = trendLines(points);
  return (
    <View accessible accessibilityRole="image" accessibilityLabel={t("vocab_trend_chart_title_rolling7")}>
      <Svg width="100%" height={TREND_HEIGHT} viewBox="0 0 320 150">
        <Line {...zero} stroke={gridColor} strokeWidth={1} strokeDasharray="3 3" />
        {points.map((point) => {
          // An index outside the list gives undefined, and that day goes without a label while its
          // dots stay.
          const weekday = MONDAY_FIRST[point.weekday];
          return (
            weekday && (
              <Text
                key={point.index}
                x={xOf(point)}
                y={144}
                textAnchor="middle"
                fontSize={9}
                fill={axisColor}
              >
                {t(weekday)}
              </Text>
            )
          );
        })}
        {lines.map(({ color, dots }) => (
          <Polyline
            key={color}
            points={dots.map(({ x, y }) => `${x},${y}`).join(" ")}
            fill="none"
            stroke={color}
            strokeWidth={2}
            strokeLinecap="round"
            strokeLinejoin="round"
          />
        ))}
        {lines.map(({ color, dots, growth }) => {
          // The growth stands 5 units right of the last dot: for index 6 that is x 286 + 5 = 291
          // of 320. Zero or a loss gets no label.
          const last = dots.at(-1);
          return (
            <Fragment key={color}>
              {dots.map(({ x, y, isToday }) => (
                <Circle key={x} cx={x} cy={y} r={isToday ? 3 : 2.2} fill={color} />
              ))}
              {last && growth > 0 && (
                <Text x={last.x + 5} y={last.y + 3} fontSize={10} fontWeight="700" fill={color}>
                  {`+${growth}`}
                </Text>
              )}
            </Fragment>
          );
        })}
      </Svg>
    </View>
  );
}
