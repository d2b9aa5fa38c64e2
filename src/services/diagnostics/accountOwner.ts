import { type FilePath, files } from "@/platform/storage/files";
import { createSerialQueue } from "@/services/serialQueue";

const OWNER_FILE: FilePath = "documents/diagnostics/account-owner.json";

/** Whose entries a segment of the log holds; without a user it is nobody's. */
export interface AccountOwnerRecord {
  segmentId: string;
  userId?: string;
}

const inOrder = createSerialQueue();
let previousOwner: Promise<AccountOwnerRecord | undefined> | undefined;

async function readOwner(): Promise<AccountOwnerRecord | undefined> {
  try {
    const { segmentId, userId } = JSON.parse(await files.readText(OWNER_FILE));
    if (typeof segmentId !== "string") return undefined;
    return typeof userId === "string" ? { segmentId, userId } : { segmentId };
  } catch {
    return undefined;
  }
}

/** The last segment of the run before this one, read once, before this run writes its own. */
export function capturePreviousOwner(): Promise<AccountOwnerRecord | undefined> {
  previousOwner ??= inOrder(readOwner);
  return previousOwner;
}

export function saveOwner(owner: AccountOwnerRecord): void {
  capturePreviousOwner();
  inOrder(() => files.write(OWNER_FILE, JSON.stringify(owner))).catch(() => {});
}
