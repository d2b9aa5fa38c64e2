import * as Updates from "expo-updates";
import type { UpdateLogEntry } from "./types";

export type { UpdateLogEntry };

/** Over-the-air updates of the app's own code. */
export const updates = {
  isEnabled: Updates.isEnabled,
  /** The newest update failed at start, so the system fell back to the one that came with the app. */
  isEmergencyLaunch: Updates.isEmergencyLaunch,
  updateId: Updates.updateId ?? undefined,
  runtimeVersion: Updates.runtimeVersion ?? undefined,
  /** The log entries of the last `maxAgeMs` milliseconds. */
  readLog: (maxAgeMs: number): Promise<UpdateLogEntry[]> => Updates.readLogEntriesAsync(maxAgeMs),
  clearLog: (): Promise<void> => Updates.clearLogEntriesAsync(),
  /** For browsers alone: an app on a device is complete. */
  restartIfReplaced: async (): Promise<void> => {},
};
