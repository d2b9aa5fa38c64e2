const KEY = "0123456789abcdef0123456789abcdef";
const DSN = `https://${KEY}@reports.example/42`;

const store = new Map<string, string>();
const mockStartStore = {
  getItem: (key: string) => store.get(key) ?? null,
  setItem: (key: string, text: string) => void store.set(key, text),
  removeItem: (key: string) => void store.delete(key),
};
jest.mock("@/platform/storage/startStore", () => ({ startStore: mockStartStore }));

let mockDsn: string | undefined = DSN;
jest.mock("@/platform/environment", () => ({
  ...jest.requireActual("@/platform/environment"),
  APP_ENV: "production",
  get buildSettings() {
    return { crashReportingDsn: mockDsn, release: "app.test@1.0+1" };
  },
}));

jest.mock("@/platform/device", () => ({
  ...jest.requireActual("@/platform/device"),
  deviceFacts: () => ({ manufacturer: "Lin", model: "Pad 6", osName: "Android", osVersion: "15" }),
}));

type Report = Record<string, unknown> & { exception?: { values: { value: string }[] } };

/** The app's crash reporting as after a start, with the real client and a network that writes down what arrives. */
function start() {
  jest.resetModules();
  const requests: { address: string; report: Report }[] = [];
  global.fetch = jest.fn(async (address: string, { body }: { body: Uint8Array }) => {
    const lines = new TextDecoder().decode(body).split("\n");
    requests.push({ address, report: JSON.parse(lines[2] ?? "null") });
    return new Response();
  }) as unknown as typeof fetch;
  const reporting = require("./reporting") as typeof import("./reporting");
  require("./crashBootstrap");
  const { recordDiagnostic } = require("./log") as typeof import("./log");
  return { ...reporting, recordDiagnostic, requests };
}

const sent = () => new Promise((resolve) => setTimeout(resolve, 50));

// The client leaves an interval running as soon as it is loaded; it must not keep the test run alive.
const everySoOften = global.setInterval;
global.setInterval = ((run: () => void, delay: number) =>
  everySoOften(run, delay).unref()) as typeof setInterval;

beforeEach(() => {
  store.clear();
  mockDsn = DSN;
});

test("nothing is loaded or sent before the user says so", async () => {
  const { errorReporting, crashClient, requests } = start();
  await sent();
  expect(errorReporting.getState()).toMatchObject({ enabled: false, available: true, ready: false });
  expect(crashClient()).toBeUndefined();
  expect(requests).toEqual([]);
});

test("without a project there is nothing to switch on", async () => {
  mockDsn = undefined;
  const { errorReporting } = start();
  await expect(errorReporting.setEnabled(true)).rejects.toThrow("error reporting native module unavailable");
  expect(errorReporting.getState()).toMatchObject({ available: false, enabled: false, busy: false });
});

test("a report carries the account, its steps, the device and no secret", async () => {
  const { errorReporting, setReportingUser, crashClient, recordDiagnostic, requests } = start();
  setReportingUser("u0");
  await errorReporting.setEnabled(true);
  recordDiagnostic("voice", "step_of_another_account");
  setReportingUser("u1");
  expect(errorReporting.canSend()).toBe(true);
  recordDiagnostic("voice", "socket_closed", { requestId: "r1" }, { level: "warn" });
  recordDiagnostic("reporting", "own_status");
  const secrets =
    'failed: {"token":"s3cret-1"} access_token=s3cret-2 mei@example.com https://a:s3cret-3@b.example/?q=s3cret-4';
  crashClient()?.captureException(new Error(secrets));
  await crashClient()?.flush();

  expect(requests.map(({ address }) => address)).toEqual([
    `https://reports.example/api/42/envelope/?sentry_version=7&sentry_key=${KEY}`,
  ]);
  const [{ report } = { report: {} as Report }] = requests;
  expect(report).toMatchObject({
    environment: "production",
    release: "app.test@1.0+1",
    user: { id: "u1" },
    tags: { runtime: "mobile" },
    contexts: { device: { model: "Pad 6", manufacturer: "Lin" }, os: { name: "Android", version: "15" } },
  });
  const steps = (report.breadcrumbs as { category: string; level: string }[]) ?? [];
  expect(steps.filter(({ category }) => ["voice", "reporting"].includes(category))).toEqual([
    expect.objectContaining({ category: "voice", message: "socket_closed", level: "warning" }),
  ]);
  expect(JSON.stringify(report)).not.toMatch(/s3cret|mei@/);
});

test("a withdrawal ends what is on its way, and the next consent does not revive it", async () => {
  const { errorReporting, crashClient, requests } = start();
  await errorReporting.setEnabled(true);
  const before = errorReporting.getState().epoch;
  crashClient()?.captureException(new Error("made before the withdrawal"));
  const off = errorReporting.setEnabled(false);
  const on = errorReporting.setEnabled(true);
  expect(errorReporting.canSend()).toBe(false);
  await Promise.all([off, on]);
  await sent();
  expect(requests).toEqual([]);
  expect(errorReporting.getState()).toMatchObject({ enabled: true, ready: true, busy: false });
  expect(errorReporting.canSend(before)).toBe(false);
});

test("the report of a crash goes out at the next start, if it is still allowed", async () => {
  const crash = async () => {
    const { errorReporting, crashClient } = start();
    await errorReporting.setEnabled(true);
    crashClient()?.captureException(new Error("boom"), { mechanism: { handled: false, type: "onerror" } });
    await crashClient()?.flush();
  };
  await crash();
  const next = start();
  while (next.requests.length === 0) await sent();
  expect(next.crashedLastRun()).toBe(true);
  expect(next.requests.map(({ report }) => report.exception?.values[0]?.value)).toEqual(["boom"]);

  await crash();
  store.delete("selvano-error-reporting.v1");
  const refused = start();
  await sent();
  expect(refused.requests).toEqual([]);
});

test.each([
  ["staging", "https://api.example:8443/v2/", `https://${KEY}@api.example:8443/v2/sentry-relay/42`],
  ["staging", "http://api.example", DSN],
  ["staging", "no address", DSN],
  ["production", "https://api.example", DSN],
  ["live-canary", "https://api.example", DSN],
])("in %s with the server %s reports go to %s", (appEnv, apiBaseUrl, expected) => {
  const { resolveReportingDsn } = start();
  expect(resolveReportingDsn(DSN, { appEnv, apiBaseUrl })).toBe(expected);
});
