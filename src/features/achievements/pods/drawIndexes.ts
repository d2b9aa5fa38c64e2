const DRAWN = 4;

/** Up to four different places out of so many, in any order. */
export function drawIndexes(count: number): number[] {
  const places = Array.from({ length: count }, (_, place) => place);
  for (let last = count - 1; last > 0; last -= 1) {
    const other = Math.floor(Math.random() * (last + 1));
    [places[last], places[other]] = [places[other] as number, places[last] as number];
  }
  return places.slice(0, DRAWN);
}
