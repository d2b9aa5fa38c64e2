import type { Invitee } from "@/features/progress/api";

export const isComplete = ({ status }: Invitee) => status === "awarded";

/** Complete invitations first, and in each half the latest. */
export const inOrder = (invitees: Invitee[]): Invitee[] =>
  [...invitees].sort(
    (a, b) => Number(isComplete(b)) - Number(isComplete(a)) || compare(b.joinedAt, a.joinedAt),
  );

/** Times are compared as the texts they are. */
const compare = (a = "", b = "") => (a < b ? -1 : a > b ? 1 : 0);
