import { accountMark } from "@/data/signedInAccount";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import { createSeenNumber } from "./seenNumber";

const HOUR = 3_600_000;

export const seenOnDevice = (key: string) => createSeenNumber(keyValueStore, key, accountMark);

/** The level that was last celebrated, or at least known. */
export const seenLevel = seenOnDevice("selvano_last_seen_level");
/** When the badge that was celebrated last was won. Until there was one: when the account came to this device. */
export const seenBadge = seenOnDevice("selvano_last_seen_badge");
/** The mark of that badge, since the server may name one without a date. */
export const seenBadgeMark = seenOnDevice("selvano_last_seen_badge_mark");
/** How many clues the treasure chart had when it was last opened. */
export const seenClues = seenOnDevice("selvano_chart_seen_marked");

/** What was won long before was celebrated elsewhere. From now on no badge is forgotten, however late its owner looks. */
export async function beginBadgeNews(): Promise<void> {
  if ((await seenBadge.read()) === undefined) await seenBadge.write(Date.now() - HOUR);
}
