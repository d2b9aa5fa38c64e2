import type { UpdateLogEntry } from "./types";

export type { UpdateLogEntry };

/** A page is new at every load, so there is nothing to update. */
export const updates = {
  isEnabled: false,
  isEmergencyLaunch: false,
  updateId: undefined as string | undefined,
  runtimeVersion: undefined as string | undefined,
  readLog: async (_maxAgeMs: number): Promise<UpdateLogEntry[]> => [],
  clearLog: async (): Promise<void> => {},
};
