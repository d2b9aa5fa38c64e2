import { type Account, part } from "../world";
import { findShow, type Show } from "./corpus";

export interface Place {
  status: "in_progress" | "read";
  lastLineIndex: number;
  at: string;
  /** Once to the end, whatever the learner has turned back to since. */
  wasRead?: boolean;
}

interface ShowReading {
  /** Where the account is in each episode that it has opened. */
  places: Record<number, Place>;
  /** the shows that it has planned to read */
  plan: string[];
}

export const readingOf = (account: Account) =>
  part<ShowReading>(account, "showReading", () => ({ places: {}, plan: [] }));

/** The one that was planned last and has not come to its end. */
export function showToRead(account: Account): Show | undefined {
  const { places, plan } = readingOf(account);
  return plan
    .map(findShow)
    .findLast(({ episodes }) => episodes.some(({ id }) => places[id]?.status !== "read"));
}
