import { createSerialQueue } from "@/services/serialQueue";

export type ReportingPreference = {
  /** The user allows crash reports. */
  enabled: boolean;
  /** Changes with every change of the preference; a report belongs to the epoch it was made in. */
  epoch: string;
  /** Reports can be sent from this build and device at all. */
  available: boolean;
};

export type ReportingState = ReportingPreference & {
  /** The client runs, started for this very epoch. */
  ready: boolean;
  /** The preference is being changed. */
  busy: boolean;
};

type ReportingOperations = {
  read: () => ReportingPreference;
  blockUploads: () => void;
  save: (enabled: boolean) => Promise<ReportingPreference>;
  start: (epoch: string) => Promise<boolean>;
  stop: () => Promise<void>;
};

const NO_REPORTING: ReportingPreference = { enabled: false, epoch: "", available: false };

/** Keeps the crash-reporting client in step with what the user allows; a withdrawal counts at once. */
export function createReportingLifecycle({ read, save, start, stop, ...operations }: ReportingOperations) {
  let state: Readonly<ReportingState> = { ...readPreference(), ready: false, busy: false };
  /** Counts the changes asked for; an older one leaves the state to the newest. */
  let newest = 0;
  const inOrder = createSerialQueue();
  const listeners = new Set<() => void>();

  function readPreference(): ReportingPreference {
    try {
      return read();
    } catch {
      return NO_REPORTING;
    }
  }

  function update(change: Partial<ReportingState>) {
    state = { ...state, ...change };
    for (const listener of listeners) listener();
  }

  function blockUploads() {
    try {
      operations.blockUploads();
    } catch {
      // The state is closed already, and nothing is handed over under a closed state.
    }
  }

  async function startUnlessOvertaken(generation: number) {
    const ready = await start(state.epoch);
    if (generation === newest) update({ ready });
  }

  async function change(enabled: boolean, generation: number) {
    const isOvertaken = () => generation !== newest;
    if (enabled && isOvertaken()) return;
    try {
      if (!state.available) throw new Error("error reporting native module unavailable");
      const preference = await save(enabled);
      if (!enabled) await stop();
      if (isOvertaken()) return;
      update({ ...preference, ready: false });
      if (enabled) await startUnlessOvertaken(generation);
    } catch (error) {
      blockUploads();
      if (!isOvertaken()) {
        update({ enabled: false, ready: false });
        // What the user was told has failed must not be on after the next start.
        if (enabled) await save(false).catch(() => {});
      }
      throw error;
    } finally {
      if (!isOvertaken()) update({ busy: false });
    }
  }

  return {
    getState: (): Readonly<ReportingState> => state,

    subscribe(listener: () => void): () => void {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },

    canSend: (epoch: string = state.epoch): boolean =>
      state.available && state.enabled && state.ready && state.epoch === epoch,

    /** Starts the client when the stored preference allows it. */
    bootstrap(): Promise<void> {
      if (!state.available || !state.enabled) return Promise.resolve();
      const started = startUnlessOvertaken(newest);
      inOrder(() => started).catch(() => {});
      return started;
    },

    /** Rejects when the change could not be carried out; nothing is sent then. */
    setEnabled(enabled: boolean): Promise<void> {
      newest += 1;
      const generation = newest;
      update({ ready: false, busy: true, ...(!enabled && { enabled }) });
      if (!enabled) blockUploads();
      return inOrder(() => change(enabled, generation));
    },
  };
}
