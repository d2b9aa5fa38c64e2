/** Which rows of a long list are drawn: from `first` up to, but without, `end`. */
export interface RowSpan {
  first: number;
  end: number;
}

/** What a row takes that has never been drawn. */
const ESTIMATE = 130;
/** Drawn above and below what is seen, in heights of the view. */
const MARGIN = 1.5;
/** When less than this is left of it, the next rows are drawn. */
const LEAST_MARGIN = 0.5;

export const heightOf = (heights: ReadonlyMap<string, number>, keys: readonly string[], span: RowSpan) =>
  keys.slice(span.first, span.end).reduce((sum, key) => sum + (heights.get(key) ?? ESTIMATE), 0);

function rowsBetween(
  heights: ReadonlyMap<string, number>,
  keys: readonly string[],
  top: number,
  bottom: number,
): RowSpan {
  let [y, first, end] = [0, keys.length, keys.length];
  for (const [index, key] of keys.entries()) {
    const next = y + (heights.get(key) ?? ESTIMATE);
    if (next > top && index < first) first = index;
    if (y >= bottom) {
      end = index;
      break;
    }
    y = next;
  }
  return { first: Math.min(first, end), end };
}

interface View {
  /** from the first row to the upper edge of the view */
  top: number;
  height: number;
}

/** The rows to draw now; the same span while it still reaches far enough. */
export function followView(
  span: RowSpan,
  heights: ReadonlyMap<string, number>,
  keys: readonly string[],
  { top, height }: View,
): RowSpan {
  const reach = (margin: number) =>
    rowsBetween(heights, keys, top - height * margin, top + height * (1 + margin));
  const needed = reach(LEAST_MARGIN);
  return needed.first >= span.first && needed.end <= span.end ? span : reach(MARGIN);
}

/** The newest rows, which fill any view. */
export const lastRows = (count: number): RowSpan => ({ first: Math.max(0, count - 20), end: count });
