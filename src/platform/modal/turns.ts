/** Where a modal comes from: another one, or the screen itself. */
export interface Place {
  outer: Place | null;
}

interface Turn {
  place: Place;
  begin: () => void;
}

/** On the screen, or on their way out. */
const open: Turn[] = [];
const waiting: Turn[] = [];

const isInside = ({ outer }: Place, other: Place): boolean =>
  outer !== null && (outer === other || isInside(outer, other));

function remove<Item>(list: Item[], item: Item): boolean {
  const index = list.indexOf(item);
  if (index >= 0) list.splice(index, 1);
  return index >= 0;
}

function callNext() {
  const next = waiting.find(({ place }) => open.every((other) => isInside(place, other.place)));
  if (!next) return;
  remove(waiting, next);
  open.push(next);
  next.begin();
  callNext();
}

/**
 * iOS shows one modal at a time, and others only from inside it. It refuses any other for good, also while the first
 * is still on its way out, so each waits here until there is room. Returns how to make room again: so long does the
 * modal take to leave. Whoever learns that it has left says so once more.
 */
export function takeTurn(place: Place, begin: () => void): (leavingMs: number) => void {
  const turn = { place, begin };
  waiting.push(turn);
  callNext();
  return (leavingMs) => {
    if (remove(waiting, turn)) return;
    setTimeout(() => {
      remove(open, turn);
      callNext();
    }, leavingMs);
  };
}
