import type { Envelope } from "@sentry/core";
import { deviceFacts } from "@/platform/device";
import { API_ORIGIN, APP_ENV, buildSettings } from "@/platform/environment";
import { SelvanoErrorReporting } from "./nativeReporting";
import { encodeReportingEnvelope } from "./reportEnvelope";
import { createReportingLifecycle } from "./reportingLifecycle";

type CrashClient = typeof import("@sentry/react-native");

/** One name for every build: the project tells builds apart by their release. */
const ENVIRONMENT = "production";
const RELAY_PATH = "/sentry-relay";

/** In "staging" reports take the way over the app's own server. */
export function resolveReportingDsn(dsn: string, build: { appEnv: string; apiBaseUrl: string }): string {
  if (!dsn || build.appEnv !== "staging" || !build.apiBaseUrl) return dsn;
  try {
    const { username, pathname } = new URL(dsn);
    const api = new URL(build.apiBaseUrl);
    const project = pathname.split("/").filter(Boolean).at(-1);
    if (!username || !project || api.protocol !== "https:") return dsn;
    return `https://${username}@${api.host}${api.pathname.replace(/\/$/, "")}${RELAY_PATH}/${project}`;
  } catch {
    return dsn;
  }
}

const reportingDsn = resolveReportingDsn(buildSettings.crashReportingDsn ?? "", {
  appEnv: APP_ENV,
  apiBaseUrl: API_ORIGIN,
});

let client: CrashClient | undefined;
let reportingUser: string | undefined;

/** The crash-reporting client, once it has been started. */
export const crashClient = (): CrashClient | undefined => client;

export const crashedLastRun = (): boolean => SelvanoErrorReporting.crashedLastRun();

export const getReportingUser = (): string | undefined => reportingUser;

/** The account that reports belong to; none when nobody is signed in. */
export function setReportingUser(id?: string): void {
  const isAnother = reportingUser !== (id || undefined);
  reportingUser = id || undefined;
  client?.setUser(reportingUser ? { id: reportingUser } : null);
  // The steps of one account are nothing for the reports of the next.
  if (isAnother) client?.getIsolationScope().clearBreadcrumbs();
}

/** The client's native half would tell them. */
function deviceContexts() {
  const { manufacturer, brand, model, osName, osVersion } = deviceFacts();
  return { device: { manufacturer, brand, model }, os: { name: osName, version: osVersion } };
}

async function startClient(epoch: string): Promise<boolean> {
  if (!reportingDsn) return false;
  const release = buildSettings.release ?? "";
  const initialized = SelvanoErrorReporting.initialize(reportingDsn, ENVIRONMENT, release);
  const isPermitted = () => {
    const { available, enabled, epoch: current } = errorReporting.getState();
    return available && enabled && current === epoch;
  };

  const loaded = await import("./crashClient");
  if (!isPermitted()) return false;
  client = loaded;
  client.init({
    dsn: reportingDsn,
    environment: ENVIRONMENT,
    release,
    // The client's own native half would send by itself. Everything goes through the transport below.
    enableNative: false,
    autoInitializeNativeSdk: false,
    enableNativeNagger: false,
    // No rate for traces, not even 0: any number would put the tracing code to work.
    sampleRate: 1,
    sendDefaultPii: false,
    sendClientReports: false,
    enableAutoSessionTracking: false,
    maxBreadcrumbs: 50,
    initialScope: { contexts: deviceContexts() },
    beforeSend: (event, hint) => (isPermitted() ? loaded.beforeSendMobile(event, hint) : null),
    beforeBreadcrumb: loaded.beforeBreadcrumbMobile,
    transport: () => ({
      async send(envelope: Envelope) {
        if (isPermitted() && (await initialized) && isPermitted()) {
          const { base64, hardCrashed } = encodeReportingEnvelope(envelope, loaded.serializeEnvelope);
          SelvanoErrorReporting.captureEnvelope(base64, epoch, hardCrashed).catch(() => {});
        }
        return {};
      },
      flush: async () => true,
    }),
  });

  if (!(await initialized) || !isPermitted()) return false;
  setReportingUser(reportingUser);
  return true;
}

export const errorReporting = createReportingLifecycle({
  read: () => SelvanoErrorReporting.getPreference(),
  blockUploads: () => SelvanoErrorReporting.blockUploads(),
  save: (enabled) => SelvanoErrorReporting.setEnabled(enabled, SelvanoErrorReporting.getPreference().epoch),
  start: startClient,
  async stop() {
    await client?.close();
  },
});

/** Reports what broke while a screen was drawn. */
export function captureRenderError(
  error: unknown,
  componentStack: string | undefined,
  tags: Record<string, string>,
): void {
  client?.withScope((scope) => {
    scope.setTags(tags);
    scope.setContext("react", { componentStack });
    client?.captureException(error);
  });
}
