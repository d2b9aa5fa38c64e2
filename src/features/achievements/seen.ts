import { signedInAccount } from "@/data/signedInAccount";
import { textHash } from "@/data/textHash";
import { keyValueStore } from "@/platform/storage/keyValueStore";
import { createSeenNumber } from "./seenNumber";

/** The device keeps no id of an account that has left. */
const account = () => String(textHash(signedInAccount() ?? "anon"));

/** The level that was last celebrated, or at least known. */
export const seenLevel = createSeenNumber(keyValueStore, "selvano_last_seen_level", account);
/** How many clues the treasure chart had when it was last opened. */
export const seenClues = createSeenNumber(keyValueStore, "selvano_chart_seen_marked", account);
