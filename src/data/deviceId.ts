import { generateUUID } from "@/platform/device";
import { keyValueStore } from "@/platform/storage/keyValueStore";

const STORAGE_KEY = "selvano_device_id";

/** Tells this installation from others. A store that cannot be used gives a fresh id for this call. */
export async function getOrCreateDeviceId(): Promise<string> {
  try {
    const stored = await keyValueStore.getItem(STORAGE_KEY);
    if (stored) return stored;
    const id = generateUUID();
    await keyValueStore.setItem(STORAGE_KEY, id);
    return id;
  } catch {
    return generateUUID();
  }
}
