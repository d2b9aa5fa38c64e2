/*
 * Checks the session that stands before the analytics client, using a client that only writes down
 * the calls it gets. Each test feeds gate inputs to sync and events to capture, then compares the
 * written list, so the order of calls matters as much as their number. Starting the client is
 * asynchronous, which is why most tests await settled before they look. The last test checks the
 * form of account ids alone.
 */
import { type AnalyticsGateInput, analyticsDistinctId, createAnalyticsSession } from "./createSession";
import type { SanitizedEvent } from "./sanitize";

const signedIn: AnalyticsGateInput = {
  consented: true,
  authHydrated: true,
  isLoggedIn: true,
  userId: "u1",
};
const anonymous: AnalyticsGateInput = { ...signedIn, isLoggedIn: false, allowAnonymous: true, userId: null };
/**
 * Neither consent nor anonymous use is given, so shouldInitialize is false.
 */
const closed: AnalyticsGateInput = { ...anonymous, consented: false, allowAnonymous: false };

const event = (target: string): SanitizedEvent => ({
  name: "ui_click",
  properties: { platform: "android", appEnv: "test", target },
});

/** A session over a client that writes down what it is told. */
function newSession(initialize: () => Promise<boolean> = async () => true) {
  const told: string[] = [];
  const session = createAnalyticsSession("test", {
    initialize: jest.fn(async () => {
      told.push("start");
      return initialize();
    }),
    activate: (id) => told.push(`activate ${id}`),
    reset: (isWithdrawn) => told.push(isWithdrawn ? "reset, withdrawn" : "reset"),
    capture: ({ properties }) => told.push(`${properties.target}`),
  });
  return { session, told };
}

/**
 * Resolves on a later tick, after the short chain of promises that a start takes.
 */
const settled = () => new Promise(process.nextTick);

test("an event before the gate opens is dropped; those that come while the client starts wait, twenty at most", async () => {
  const { session, told } = newSession();
  session.capture(event("too early"));
  session.sync(signedIn);
  // One more than the queue holds: 0 to 19 are kept and 20 is dropped.
  const targets = Array.from({ length: 21 }, (_, index) => `${index}`);
  for (const target of targets) session.capture(event(target));
  await settled();
  session.capture(event("later"));
  expect(told).toEqual(["start", "activate selvano:test:u1", ...targets.slice(0, 20), "later"]);
});

test("events wait for the account's id", async () => {
  const { session, told } = newSession();
  // The gate opens without an account id, so the client starts, but activate stops short of an
  // identity until the id is there.
  session.sync({ ...signedIn, userId: null });
  await settled();
  session.capture(event("waiting"));
  expect(told).toEqual(["start"]);
  session.sync(signedIn);
  expect(told).toEqual(["start", "activate selvano:test:u1", "waiting"]);
});

// Signing out also ends consent in the first row, yet expects a plain reset: a sign-out is not
// treated as a withdrawal, so what was accepted may still leave.
test.each<[string, AnalyticsGateInput, string[]]>([
  ["signing out", closed, ["reset"]],
  ["signing out with consent", anonymous, ["reset", "activate null"]],
  ["another account", { ...signedIn, userId: "u2" }, ["reset", "activate selvano:test:u2"]],
  [
    "a new session of the same account",
    { ...signedIn, resetIdentity: true },
    ["reset", "activate selvano:test:u1"],
  ],
  ["a mere repetition", signedIn, []],
])("%s changes the identity", async (_what, input, expected) => {
  const { session, told } = newSession();
  session.sync(signedIn);
  await settled();
  // Forgets the start and the first activation, leaving what the second sync causes.
  told.length = 0;
  session.sync(input);
  expect(told).toEqual(expected);
});

test("an anonymous user who signs in keeps one identity", async () => {
  const { session, told } = newSession();
  session.sync(anonymous);
  await settled();
  // The active identity is null, not a string, so it does not count as another account and no
  // reset comes between.
  session.sync(signedIn);
  expect(told).toEqual(["start", "activate null", "activate selvano:test:u1"]);
});

test("what waits when consent is withdrawn is never sent", async () => {
  const { session, told } = newSession();
  session.sync(anonymous);
  session.capture(event("withdrawn"));
  // The start waits one promise step before it reads the gate. The gate is closed by then, so the
  // list below has no "start" for this round.
  session.sync(closed);
  await settled();
  expect(told).toEqual(["reset, withdrawn"]);
  session.sync(anonymous);
  await settled();
  expect(told).toEqual(["reset, withdrawn", "start", "activate null"]);
});

test("a client that cannot start loses what waited and is tried again", async () => {
  const answers = [async () => false, async () => Promise.reject(new Error("offline")), async () => true];
  // The start fails once by answering false, once by rejecting, and then succeeds. Each failure
  // empties the queue, so only "third" arrives.
  const { session, told } = newSession(() => answers.shift()?.() ?? Promise.resolve(true));
  for (const target of ["first", "second", "third"]) {
    session.sync(anonymous);
    session.capture(event(target));
    await settled();
  }
  expect(told).toEqual(["start", "start", "start", "activate null", "third"]);
});

// One leading letter or digit plus up to 127 further characters makes 128 the longest id.
test.each([
  ["a".repeat(128), true],
  ["a".repeat(129), false],
  ["", false],
  ["-a", false],
  ["_a", false],
  [7, false],
])("an account id of the form %j qualifies: %s", (id, qualifies) => {
  expect(analyticsDistinctId(id, "test") !== null).toBe(qualifies);
});
