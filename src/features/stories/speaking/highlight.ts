/** A text in three pieces, the middle one being the first place where the expression stands; null where it does not. */
export function findExpression(text: string, expression: string): [string, string, string] | null {
  const start = text.toLowerCase().indexOf(expression.toLowerCase());
  if (start < 0 || !expression) return null;
  const end = start + expression.length;
  return [text.slice(0, start), text.slice(start, end), text.slice(end)];
}

const FOLDED_LENGTH = 48;

/** As much of a line as stands in one row. */
export const foldedLine = (line: string): string =>
  line.length > FOLDED_LENGTH ? `${line.slice(0, FOLDED_LENGTH)}…` : line;
