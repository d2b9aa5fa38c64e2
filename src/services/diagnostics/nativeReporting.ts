import { generateUUID } from "@/platform/device";
import { buildSettings } from "@/platform/environment";
import { decodeBase64 } from "@/platform/storage/base64";
import { startStore } from "@/platform/storage/startStore";
import type { ReportingPreference } from "./reportingLifecycle";

const PREFERENCE_KEY = "selvano-error-reporting.v1";
/** The report of the crash that ended the last run. */
const CRASH_KEY = "selvano-last-crash.v1";

type ErrorReportingModule = {
  getPreference(): ReportingPreference;
  /** `epoch` is the one that the change is based on. */
  setEnabled(enabled: boolean, epoch: string): Promise<ReportingPreference>;
  /** Resolves true when envelopes can be taken. */
  initialize(dsn: string, environment: string, release: string): Promise<boolean>;
  captureEnvelope(base64: string, epoch: string, hardCrashed: boolean): Promise<void>;
  /** Ends what is on its way and takes nothing more until the next start. */
  blockUploads(): void;
  crashedLastRun(): boolean;
};

type StoredCrash = { epoch: string; base64: string };

function readStored<Stored>(key: string): Stored | null {
  try {
    return JSON.parse(startStore.getItem(key) ?? "null");
  } catch {
    return null;
  }
}

function forgetLastCrash() {
  try {
    startStore.removeItem(CRASH_KEY);
  } catch {
    // Its epoch tells later whether it may still be sent.
  }
}

/** Where a project takes its envelopes. */
function envelopeAddress(dsn: string): string | null {
  try {
    const { protocol, username, host, pathname } = new URL(dsn);
    const [, path, project] = /^(.*)\/(\d+)\/?$/.exec(pathname) ?? [];
    if (!username || !project) return null;
    return `${protocol}//${host}${path}/api/${project}/envelope/?sentry_version=7&sentry_key=${username}`;
  } catch {
    return null;
  }
}

function createErrorReporting(): ErrorReportingModule {
  const available = envelopeAddress(buildSettings.crashReportingDsn ?? "") !== null;
  // Read in one step, before anything may send: there is no moment in which the answer is not known.
  const stored = readStored<Partial<ReportingPreference>>(PREFERENCE_KEY);
  let preference: ReportingPreference = {
    enabled: stored?.enabled === true,
    epoch: typeof stored?.epoch === "string" ? stored.epoch : "",
    available,
  };
  let crashed = false;
  let address: string | null = null;
  let uploads = new AbortController();

  async function upload(base64: string) {
    if (!address) return;
    try {
      await fetch(address, { method: "POST", body: decodeBase64(base64), signal: uploads.signal });
    } catch {
      // Nobody waits for a report; one that cannot be sent is let go.
    }
  }

  /** An upload would not outlive the app, so the report of a crash waits for the next start. */
  function sendLastCrash() {
    const crash = readStored<StoredCrash>(CRASH_KEY);
    if (!crash) return;
    crashed = true;
    forgetLastCrash();
    if (crash.epoch === preference.epoch) void upload(crash.base64);
  }

  return {
    getPreference: () => preference,

    async setEnabled(enabled, epoch) {
      if (epoch !== preference.epoch) throw new Error("error reporting preference has changed");
      const next = { enabled, epoch: generateUUID() };
      if (enabled) startStore.setItem(PREFERENCE_KEY, JSON.stringify(next));
      // Also where the device's storage is full: without a preference nothing is sent.
      else startStore.removeItem(PREFERENCE_KEY);
      preference = { ...next, available };
      return preference;
    },

    // Environment and release stand in the events themselves.
    async initialize(dsn) {
      address = preference.enabled ? envelopeAddress(dsn) : null;
      if (!address) return false;
      uploads = new AbortController();
      sendLastCrash();
      return true;
    },

    async captureEnvelope(base64, epoch, hardCrashed) {
      if (!address || !preference.enabled || epoch !== preference.epoch) return;
      if (hardCrashed) startStore.setItem(CRASH_KEY, JSON.stringify({ epoch, base64 }));
      else await upload(base64);
    },

    blockUploads() {
      address = null;
      uploads.abort();
      forgetLastCrash();
    },

    crashedLastRun: () => crashed,
  };
}

export const SelvanoErrorReporting = createErrorReporting();
