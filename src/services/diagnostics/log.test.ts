/*
 * Tests the diagnostic log and its export together over an in-memory `files` mock, from recording
 * an entry to reading the lines back. `startApp` loads both modules anew while the files stay,
 * which stands for a restart or a crash. Fake timers drive the batching: entries wait in memory
 * until 24 have gathered or 250 ms have passed, so a test must call `settle` or flush before it
 * reads a file. The last test uses real timers, because it measures processor time.
 */
import { files } from "@/platform/storage/__mocks__/files";
import type { DiagnosticEntry } from "./log";

const FOLDER = "documents/diagnostics";
const ACTIVE = `${FOLDER}/app-diagnostics.log`;
const MB = 1024 * 1024;

/**
 * Types only, so neither module is loaded before `startApp` has reset the registry.
 */
type Log = typeof import("./log") & typeof import("./logExport");

/** The app is started anew over the same files. */
function startApp(): Log {
  // Forgets loaded modules, so the next `require` gives a new session id, a sequence from zero and
  // no waiting lines. `doMock` then hands each run the same `files` object, which is how one run
  // finds what another left. Both modules are required after a single reset and therefore share
  // one log.
  jest.resetModules();
  jest.doMock("@/platform/storage/files", () => ({ files }));
  return { ...require("./log"), ...require("./logExport") };
}

/**
 * Moves the fake clock and lets pending promises run. With 0 it finishes file work already begun
 * without reaching the 250 ms flush.
 */
const settle = (ms = 0) => jest.advanceTimersByTimeAsync(ms);
/**
 * The closing line break is trimmed first, since the empty piece after it would not parse as JSON.
 */
const linesOf = (text: string): DiagnosticEntry[] =>
  text
    .trimEnd()
    .split("\n")
    .map((line) => JSON.parse(line));
/**
 * Gives undefined for an export's manifest, which has no `event`.
 */
const eventsOf = (text: string) => linesOf(text).map(({ event }) => event);
const namesInFolder = async () => (await files.list(FOLDER)).map(({ name }) => name).sort();

beforeEach(async () => {
  // The milliseconds matter: they return in the name of a rotated file further down.
  jest.useFakeTimers({ now: Date.parse("2026-01-05T08:30:00.123Z") });
  // The mock keeps its files from one test to the next, so the folder is emptied here.
  for (const { path } of await files.list(FOLDER)) await files.remove(path);
});
afterEach(() => jest.useRealTimers());

it("writes one compact line an entry, the first of a run about the app itself", async () => {
  const log = startApp();
  // The first recording starts the log, which takes number 1 for its own entry. This one gets
  // number 2, with its category cut to 80 characters and its event to 120.
  log.recordDiagnostic("a".repeat(100), "b".repeat(200));
  log.recordDiagnosticError("audio", "failed", Object.assign(new Error("no route"), { code: 7 }), {
    step: 2,
  });
  await settle(250);

  const text = await files.readText(ACTIVE);
  const [first, second, third] = linesOf(text);
  const { appSessionId } = log.getDiagnosticIds();
  expect(first).toMatchObject({ seq: 1, category: "app", event: "diagnostics_initialized" });
  expect(first?.data).toMatchObject({ appEnv: "staging", platform: "android" });
  // Compared as text, not as an object, because the order of the fields is part of the format.
  // Without data the field is missing altogether.
  expect(text.split("\n")[1]).toBe(
    JSON.stringify({
      ts: "2026-01-05T08:30:00.123Z",
      seq: 2,
      level: "info",
      category: "a".repeat(80),
      event: "b".repeat(120),
      appSessionId,
      accountSegmentId: `${appSessionId}-anonymous`,
    }),
  );
  expect(second).not.toHaveProperty("data");
  expect(third).toMatchObject({
    level: "error",
    data: { step: 2, errorName: "Error", errorMessage: "no route", errorCode: 7 },
  });
});

it("writes a batch when it is large enough or old enough", async () => {
  const log = startApp();
  // With the log's own first entry these make 23, one short of a full batch.
  for (let count = 0; count < 22; count++) log.recordDiagnostic("app", "step");
  // One millisecond before the timer would write them.
  await settle(249);
  expect(await files.info(ACTIVE)).toBeNull();
  // No file is there yet, but waiting lines already count as an existing log.
  expect(await log.getDiagnosticStorageInfo()).toMatchObject({ exists: true, fileCount: 0 });
  // Completes the batch, which is written without the clock moving.
  log.recordDiagnostic("app", "the_24th");
  await settle();
  expect(linesOf(await files.readText(ACTIVE))).toHaveLength(24);
  log.recordDiagnostic("app", "late");
  await settle(250);
  expect(linesOf(await files.readText(ACTIVE))).toHaveLength(25);
});

it("never fails whoever records or listens", () => {
  const log = startApp();
  // The sink is called last, when the entry is already kept, so its error loses nothing.
  log.setDiagnosticBreadcrumbSink(() => {
    throw new Error("no client");
  });
  log.recordDiagnostic("app", "step", {
    get broken() {
      throw new Error("gone");
    },
  });
  // An object without a prototype has no `toString`, so turning it into text throws. The entry is
  // recorded without a message.
  log.recordDiagnosticError("app", "odd", Object.create(null));
  log.recordDiagnosticError("app", "nothing", null);
  expect(log.getRecentDiagnosticEntries().map(({ event }) => event)).toEqual(
    expect.arrayContaining(["nothing", "diagnostics_initialized"]),
  );
});

it("keeps accounts apart and gives a crashed run's lines to its owner alone", async () => {
  const crashed = startApp();
  // Setting the same user again changes nothing, so five calls give four segments: the first
  // anonymous one, "ann", nobody, and "ann" once more under a new id.
  const segments = [undefined, "ann", "ann", undefined, "ann"].map((userId) => {
    crashed.setDiagnosticAccountScope(userId);
    crashed.recordDiagnostic("app", `as_${userId}`);
    return crashed.getDiagnosticIds().accountSegmentId;
  });
  expect(segments[0]).toMatch(/-anonymous$/);
  expect(segments[2]).toBe(segments[1]);
  expect(new Set(segments).size).toBe(4);
  crashed.recordDiagnostic("app", "about_to_crash");
  // The restart below leaves the old timer behind, so the lines are written now.
  crashed.flushAppDiagnostics();
  await settle();

  const next = startApp();
  next.recordDiagnostic("app", "new_run");
  next.setDiagnosticAccountScope("ann");
  expect(await next.buildCrashDiagnosticsText("ben", MB)).toBeNull();
  const text = await next.buildCrashDiagnosticsText("ann", MB);
  // The undefined is the manifest. Of the two segments "ann" had, only the one open at the crash
  // is given, so `as_ann` appears once.
  expect(eventsOf(text ?? "")).toEqual([undefined, "as_ann", "about_to_crash"]);

  // Signing out saves an owner without a user, so the run after this one finds nothing to give to
  // "ann".
  next.setDiagnosticAccountScope(undefined);
  await settle();
  expect(await startApp().buildCrashDiagnosticsText("ann", MB)).toBeNull();
});

it("does not take the log of the run before for that of one that ended before it knew its account", async () => {
  startApp().setDiagnosticAccountScope("ann");
  await settle();
  // This run records before any account is set and so saves itself as nobody's. Otherwise the
  // third run would take the first one's owner for this one's.
  startApp().recordDiagnostic("app", "about_to_crash");
  await settle(250);
  expect(await startApp().buildCrashDiagnosticsText("ann", MB)).toBeNull();
});

it("has written what a fatal error leaves before the system can end the app", async () => {
  const log = startApp();
  log.recordDiagnostic("app", "handed_over");
  // Hands the first two lines to the ordinary append, which has not been waited for when the fatal
  // error is recorded.
  log.flushAppDiagnostics();
  log.recordDiagnostic("error", "global-fatal");
  log.flushAppDiagnosticsAtOnce();
  // The read starts with no wait after the flush, so it shows what was written by then. The
  // handed-over lines must be there too, ahead of the fatal one.
  const written = files.readText(ACTIVE);
  expect(eventsOf(await written)).toEqual(["diagnostics_initialized", "handed_over", "global-fatal"]);
  // Time for the flush timer to fire, had it not been cleared, and for the earlier append to
  // finish. Three lines still mean that nothing was written twice.
  await settle(250);
  expect(eventsOf(await files.readText(ACTIVE))).toHaveLength(3);
});

it("keeps no line longer than 72 hours, however little is written", async () => {
  const log = startApp();
  for (let hour = 0; hour <= 120; hour += 10) {
    log.recordDiagnostic("app", `hour_${hour}`);
    await settle(250);
    // With the 250 ms just passed, each round takes exactly ten hours. The export runs at hour
    // 130, and 72 hours before that is hour 58: `hour_50` is gone and `hour_60` is the oldest
    // left.
    jest.setSystemTime(Date.now() + 10 * 3_600_000 - 250);
  }
  const [, oldest] = eventsOf(await log.buildDiagnosticsExportText({ maxBytes: MB }));
  expect(oldest).toBe("hour_60");
  // Little was written, yet it is spread over several files.
  expect((await namesInFolder()).length).toBeGreaterThan(2);
});

it("starts a new file at two megabytes and lets old and surplus ones go", async () => {
  // Sets the clock back while writing, so the mock gives the file an older time. The content is
  // nothing but line breaks.
  const hoursAgo = async (hours: number, name: string, size: number) => {
    const now = Date.now();
    jest.setSystemTime(now - hours * 3_600_000);
    await files.write(`${FOLDER}/${name}`, new Uint8Array(size).fill(10));
    jest.setSystemTime(now);
  };
  // One hour past the limit, so its age alone removes it. The other logs come to 34 MB; without
  // "a", the oldest of the rotated ones, 26 MB remain. The active log and the owner file stay
  // although they are 99 hours old.
  await hoursAgo(73, "app-diagnostics-old.log", 10);
  await hoursAgo(71, "app-diagnostics-a.log", 8 * MB);
  await hoursAgo(70, "app-diagnostics-b.log", 12 * MB);
  await hoursAgo(69, "app-diagnostics-c.log", 12 * MB);
  await hoursAgo(99, "app-diagnostics.log", 2 * MB);
  await hoursAgo(99, "account-owner.json", 10);

  const log = startApp();
  log.initializeAppDiagnostics();
  await settle();
  const kept = [
    "account-owner.json",
    "app-diagnostics-b.log",
    "app-diagnostics-c.log",
    "app-diagnostics.log",
  ];
  expect(await namesInFolder()).toEqual(kept);

  // Takes the active file one byte past two megabytes. The next write moves it aside and starts a
  // new one, named for the moment of that write: 123 ms and the 250 ms of waiting give 373.
  await files.append(ACTIVE, "\n");
  await settle(250);
  expect(eventsOf(await files.readText(ACTIVE))).toEqual(["diagnostics_initialized"]);
  expect(await namesInFolder()).toContain("app-diagnostics-2026-01-05T08-30-00-373Z.log");
});

it("exports whole lines, oldest first, and everything when it is not limited", async () => {
  // The last line has no line break, as when a run is cut short. The export must add one, or the
  // next file's first line would join it.
  await files.write(`${FOLDER}/app-diagnostics-earlier.log`, '{"event":"earlier"}\n{"event":"cut off"}');
  // Makes the earlier file clearly older than the active one, as the export goes from oldest to
  // newest.
  await settle(1000);
  const log = startApp();
  for (let count = 1; count <= 40; count++)
    log.recordDiagnostic("app", `step_${count}`, { note: "é".repeat(20) });

  const capped = await log.buildDiagnosticsExportText({ maxBytes: 1500 });
  expect(Buffer.byteLength(capped)).toBeLessThan(1500);
  expect(linesOf(capped)[0]).toMatchObject({ type: "selvano-diagnostics-manifest", retentionHours: 72 });
  const steps = eventsOf(capped).slice(1);
  expect(steps.length).toBeGreaterThan(1);
  // The limit drops the oldest steps and leaves no gaps: with five steps kept, the first is 41 - 5
  // = 36 and the last is 40.
  expect(steps).toEqual(Array.from(steps, (_, index) => `step_${41 - steps.length + index}`));

  const size = await log.writeDiagnosticsExport("cache/debug-export/all.log");
  const whole = await files.readText("cache/debug-export/all.log");
  expect(Buffer.byteLength(whole)).toBe(size);
  expect(eventsOf(whole).slice(1, 5)).toEqual(["earlier", "cut off", "diagnostics_initialized", "step_1"]);
  // The manifest, two earlier lines, the log's own first entry and 40 steps.
  expect(eventsOf(whole)).toHaveLength(44);
});

it("begins a clean log after a clear, which no waiting line survives", async () => {
  const log = startApp();
  const onChange = jest.fn();
  // These and the first entry make 31 lines: 24 are handed to the file and seven still wait in
  // memory. The clear must remove both.
  for (let count = 0; count < 30; count++) log.recordDiagnostic("app", "private");
  log.subscribeAppDiagnostics(onChange);
  // Not awaited yet, so the next entry arrives while the files are still being removed and must
  // survive that.
  const cleared = log.clearAppDiagnostics();
  log.recordDiagnostic("app", "after");
  await cleared;
  await settle(250);
  expect(log.getRecentDiagnosticEntries().map(({ event }) => event)).toEqual([
    "after",
    "diagnostics_cleared",
  ]);
  expect(eventsOf(await files.readText(ACTIVE))).toEqual(["diagnostics_cleared", "after"]);
  // Once for the emptied list, then once for each of the two new entries.
  expect(onChange).toHaveBeenCalledTimes(3);
});

it("leaves no copy of the log behind that was made to be shared", async () => {
  const copy = "cache/debug-export/earlier.log";
  await files.write(copy, "private");
  // This run never made the copy, so the clear has to find it by its folder.
  await startApp().clearAppDiagnostics();
  expect(await files.info(copy)).toBeNull();
});

it("takes ten seconds' worth of 10,000 entries without holding up a frame or losing one", async () => {
  jest.useRealTimers();
  const FRAMES = 600;
  const data = {
    requestUrl: "/front/words/v1/lookup?word=chien",
    requestId: "3f1c2d9a-1b2c-4d5e-8f90-123456789abc",
    steps: Array.from({ length: 5 }, (_, index) => ({ name: `step ${index}`, durationMs: index * 12.5 })),
  };

  /** The work in each frame, in milliseconds of processor time, by the recording and by the writing that follows it. */
  async function run(): Promise<number[]> {
    for (const { path } of await files.list(FOLDER)) await files.remove(path);
    const log = startApp();
    const frames: number[] = [];
    let recorded = 0;
    while (frames.length < FRAMES) {
      const before = process.cpuUsage();
      // Rounds the running total, not each frame's share: 17 after the first frame, 33 after the
      // second and exactly 10,000 after the last.
      const due = Math.round(((frames.length + 1) * 10_000) / FRAMES);
      for (; recorded < due; recorded++) log.recordDiagnostic("network", `entry_${recorded}`, data);
      // Gives the writing a turn inside the measured frame, so its cost counts too.
      await new Promise((resolve) => setTimeout(resolve, 0));
      // Microseconds of processor time since `before`; waiting costs nothing here.
      const { user, system } = process.cpuUsage(before);
      frames.push((user + system) / 1000);
    }
    await log.writeDiagnosticsExport("cache/all.log");
    // Skips the manifest and the log's own first entry. The exact list shows that no entry was
    // lost, doubled or moved while files were being changed.
    const written = eventsOf(await files.readText("cache/all.log")).slice(2);
    expect(written).toEqual(Array.from({ length: 10_000 }, (_, index) => `entry_${index}`));
    expect((await files.list(FOLDER)).length).toBeGreaterThan(1);
    return frames;
  }

  // Every run does the same work in the same frame. What only one of them shows is the machine's doing, not the log's.
  const runs = [await run(), await run(), await run()];
  // Takes the lowest of the three runs for each frame, so a pause in one run disappears while a
  // cost that returns in each stays.
  const frames = runs[0]?.map((_, index) => Math.min(...runs.map((run) => run[index] ?? 0))) ?? [];
  // A frame lasts 16 ms; a busy machine takes up to twice as long for the same work.
  expect(Math.max(...frames)).toBeLessThan(32);
}, 30_000);
