import { accountMark } from "@/data/signedInAccount";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import { createSeenNumber } from "./seenNumber";

export const seenOnDevice = (key: string) => createSeenNumber(keyValueStore, key, accountMark);

/** The level that was last celebrated, or at least known. */
export const seenLevel = seenOnDevice("selvano_last_seen_level");
/** How many clues the treasure chart had when it was last opened. */
export const seenClues = seenOnDevice("selvano_chart_seen_marked");
