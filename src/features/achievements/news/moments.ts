type Stop = readonly [at: number, ...values: number[]];

/** A layer cannot be seen before it shows up; this share of the clock lies between. */
const INSTANT = 0.001;

/** Writes what happens on a card in milliseconds from its opening; its clock runs from 0 to 1. */
export function momentsOf(duration: number) {
  const share = (ms: number) => Math.min(1, Math.max(0, ms / duration));

  const at = <Own extends Stop>(stops: readonly Own[]) =>
    stops.map(([ms, ...values]) => [share(ms), ...values] as unknown as Own);

  /** The stops are shares of the span; what lies past the clock's end is cut off. */
  const during = <Own extends Stop>(start: number, end: number, stops: readonly Own[]) =>
    stops.map(
      ([part, ...values]) => [share(start) + part * (share(end) - share(start)), ...values] as unknown as Own,
    );

  /** For an opacity: nothing until the span begins. */
  const appearing = (start: number, end: number, stops: readonly (readonly [number, number])[]) => [
    [share(start) - INSTANT, 0] as const,
    ...during(start, end, stops),
  ];

  /** Texts come up into their places. */
  const fadeUp = (start: number, length: number) => ({
    opacity: during(start, start + length, [
      [0, 0],
      [1, 1],
    ]),
    path: during(start, start + length, [
      [0, 0, 9],
      [1, 0, 0],
    ]),
  });

  return { at, during, appearing, fadeUp };
}

export type Moments = ReturnType<typeof momentsOf>;
