import { signedInAccount } from "@/data/signedInAccount";
import { textHash } from "@/data/textHash";
import { keyValueStore } from "@/platform/keyValueStore";
import { createSeenNumber } from "./seenNumber";

/** The device keeps no id of an account that has left. */
const account = () => String(textHash(signedInAccount() ?? "anon"));

export const seenOnDevice = (key: string) => createSeenNumber(keyValueStore, key, account);

/** The level that was last celebrated, or at least known. */
export const seenLevel = seenOnDevice("selvano_last_seen_level");
/** How many clues the treasure chart had when it was last opened. */
export const seenClues = seenOnDevice("selvano_chart_seen_marked");
