import { accountMark } from "@/data/signedInAccount";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import { createSeenNumber } from "./seenNumber";

/** The level that was last celebrated, or at least known. */
export const seenLevel = createSeenNumber(keyValueStore, "selvano_last_seen_level", accountMark);
/** How many clues the treasure chart had when it was last opened. */
export const seenClues = createSeenNumber(keyValueStore, "selvano_chart_seen_marked", accountMark);
