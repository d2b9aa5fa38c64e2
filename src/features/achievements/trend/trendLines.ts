import type { VocabularyTrendPoint } from "@/features/progress/api";

export const VOCABULARY_COLOR = "#3B82F6";
export const LEARNED_COLOR = "#10B981";

const LEFT = 10;
const RIGHT = 286;
const TOP = 14;
const BOTTOM = 128;

export interface TrendLine {
  color: string;
  dots: { x: number; y: number; isToday: boolean }[];
  /** by how much it has grown up to the last point */
  growth: number;
}

const vocabularyOf = ({ familiar, mastered }: VocabularyTrendPoint) => familiar + mastered;

export const xOf = ({ index }: VocabularyTrendPoint) => LEFT + (index / 6) * (RIGHT - LEFT);

/** From the first point to the last. */
export function vocabularyGrowth(points: readonly VocabularyTrendPoint[]): number {
  const [first, last] = [points[0], points.at(-1)];
  return first && last ? vocabularyOf(last) - vocabularyOf(first) : 0;
}

/** Both lines show what was gained since the first point, in a drawing 320 wide and 150 high. */
export function trendLines(points: readonly VocabularyTrendPoint[]) {
  const gains = (countOf: (point: VocabularyTrendPoint) => number) =>
    points.map((point) => countOf(point) - countOf(points[0] ?? point));
  const vocabulary = gains(vocabularyOf);
  const learned = gains(({ mastered }) => mastered);
  const top = Math.max(1, ...vocabulary, ...learned);
  const bottom = Math.min(0, ...vocabulary, ...learned);
  const yOf = (value: number) => TOP + (1 - (value - bottom) / (top - bottom)) * (BOTTOM - TOP);

  const line = (color: string, values: number[]): TrendLine => ({
    color,
    dots: points.map((point, index) => ({
      x: xOf(point),
      y: yOf(values[index] ?? 0),
      isToday: point.isToday,
    })),
    growth: values.at(-1) ?? 0,
  });
  return {
    zero: { x1: LEFT, x2: RIGHT, y1: yOf(0), y2: yOf(0) },
    lines: [line(VOCABULARY_COLOR, vocabulary), line(LEARNED_COLOR, learned)],
  };
}
