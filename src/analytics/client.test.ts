/*
 * Runs the client module against a recorded network and checks which events would leave, in what
 * order and under which identity. Except for the first test, startedClient loads a fresh module
 * and starts it, then the test drives it with identity, screen, touch and event calls. Nothing is
 * read until letQueuesRun has moved the fake clock on a minute, because events wait in a queue
 * before they are sent. The assertions then look at the recorded paths and at the events unpacked
 * from the bodies.
 */
import { setTimeout as pause } from "node:timers/promises";
import { gunzipSync } from "node:zlib";
import { buildSettings } from "@/platform/environment";

type SentEvent = { event: string; distinct_id: string; properties: Record<string, unknown> };

const HOST = "https://analytics.example";
const ACCOUNT = "selvano:test:u1";

/** The real client, with a network that writes down every request. */
async function startedClient() {
  // The module keeps its client, its flags and the last screen in module variables. Without a
  // cleared registry the next test would get a client that is already started and has already
  // counted the app's opening.
  jest.resetModules();
  const requests: { path: string; events: SentEvent[] }[] = [];
  // A request without a body is recorded with an empty event list, so it still shows up in
  // requests.
  global.fetch = jest.fn(async (url: string, { body = '{"batch":[]}' }: { body?: string | Blob }) => {
    const text =
      typeof body === "string" ? body : gunzipSync(new Uint8Array(await body.arrayBuffer())).toString();
    // A body that is not a string is taken to be a gzipped Blob and unpacked first.
    const events = JSON.parse(text).batch;
    requests.push({ path: url.replace(HOST, ""), events });
    return { status: 200, text: async () => "{}", json: async () => ({}) };
  }) as unknown as typeof fetch;
  const client = require("./client") as typeof import("./client");
  client.setAnalyticsCommonProperties(() => ({ platform: "android", appEnv: "test" }));
  const ready = await client.initializeAnalyticsClient("key", HOST);
  // A function rather than a list: it flattens whatever has been recorded when it is called, which
  // may be long after the start.
  return { client, ready, requests, events: () => requests.flatMap(({ events }) => events) };
}

/** A minute, in which the client also gets the time that it really takes to pack what it sends. */
async function letQueuesRun() {
  // Packing runs in real time, which the fake clock does not move. The pause from
  // node:timers/promises stays real, so each fake second also gets 10 real milliseconds, about 0.6
  // seconds for a whole call.
  for (let second = 0; second < 60; second++) {
    await jest.advanceTimersByTimeAsync(1000);
    await pause(10);
  }
}

beforeEach(() => {
  jest.useFakeTimers({ doNotFake: ["setImmediate"] });
});
afterEach(() => {
  jest.useRealTimers();
});

test("without a key and a host nothing starts", async () => {
  const client = require("./client") as typeof import("./client");
  // The empty config below rests on this: without a key in the build settings both fields fall
  // back to empty strings.
  expect(buildSettings.productAnalytics?.apiKey).toBeUndefined();
  expect(client.getAnalyticsConfig()).toEqual({ apiKey: "", host: "" });
  await expect(client.initializeAnalyticsClient("", HOST)).resolves.toBe(false);
});

test("a started client says nothing before somebody's use counts", async () => {
  const { client, ready, requests } = await startedClient();
  // Nobody is active yet, so this event is stopped in beforeSend, the screen is merely remembered
  // and the touch is not passed on.
  client.sendAnalyticsEvent({ name: "ui_click", properties: { platform: "android", appEnv: "test" } });
  client.captureAnalyticsScreen("Home");
  client.captureAnalyticsTouch([{ tag_name: "View" }], "daily_pick");
  await letQueuesRun();
  expect(ready).toBe(true);
  expect(requests).toEqual([]);
});

test("an account's use is told with the last screen and without anything that identifies the person", async () => {
  const { client, requests, events } = await startedClient();
  // AuthLoading and Main are skipped as routes on the way, and Home is overwritten by Review
  // before anybody is active. That leaves Review as the one screen told at activation.
  for (const route of ["AuthLoading", "Home", "Review", "Main"]) client.captureAnalyticsScreen(route);
  // 03:04:05 at +08:00 is 19:04:05 UTC on the day before, which is the date expected in $set_once.
  client.activateAnalyticsIdentity(ACCOUNT, "2026-01-02T03:04:05+08:00");
  client.captureAnalyticsTouch([{ tag_name: "daily_pick" }], "daily_pick");
  await letQueuesRun();

  // Compared as a set, because the number of batches does not matter while a request to another
  // path does.
  expect(new Set(requests.map(({ path }) => path))).toEqual(new Set(["/batch/"]));
  // The first three follow the order of calls inside activateAnalyticsIdentity; the touch comes
  // after it.
  expect(events().map(({ event }) => event)).toEqual([
    "$identify",
    "Application Opened",
    "$screen",
    "$autocapture",
  ]);
  const [identify, , screen, touch] = events();
  expect(identify?.distinct_id).toBe(ACCOUNT);
  expect(identify?.properties.$set_once).toEqual({ registeredAt: "2026-01-01T19:04:05.000Z" });
  expect(screen?.properties.$screen_name).toBe("Review");
  expect(touch?.properties).toMatchObject({
    target: "daily_pick",
    $elements: [{ tag_name: "daily_pick" }],
    platform: "android",
    appEnv: "test",
    $geoip_disable: true,
  });
  const keys = events().flatMap(({ properties }) => Object.keys(properties));
  expect(keys.filter((key) => /url|\$device_name/.test(key))).toEqual([]);
});

test("what waits in the client's queue when consent is withdrawn never leaves", async () => {
  const { client, requests, events } = await startedClient();
  // Null counts an anonymous user: no $identify is made, but the opening and the click are taken
  // and wait in the queue.
  client.activateAnalyticsIdentity(null);
  client.sendAnalyticsEvent({ name: "ui_click", properties: { platform: "android", appEnv: "test" } });
  client.resetAnalyticsIdentity(true);
  // Remembered although nobody is active, so the next activation tells it.
  client.captureAnalyticsScreen("Settings");
  await letQueuesRun();
  expect(requests).toEqual([]);

  client.activateAnalyticsIdentity(ACCOUNT);
  await letQueuesRun();
  // The opening is missing here because its flag was set when the event passed beforeSend during
  // the first activation, even though the queue was dropped afterwards.
  expect(events().map(({ event }) => event)).toEqual(["$identify", "$screen"]);
  expect(events()[1]?.properties.$screen_name).toBe("Settings");
});

test("what was counted just before a sign-out still leaves, under the account it belongs to", async () => {
  const { client, events } = await startedClient();
  client.activateAnalyticsIdentity(ACCOUNT);
  client.sendAnalyticsEvent({ name: "ui_click", properties: { platform: "android", appEnv: "test" } });
  // False means that consent still stands: the queue is flushed under the old identity, while the
  // click that follows is no longer taken.
  client.resetAnalyticsIdentity(false);
  client.sendAnalyticsEvent({ name: "ui_click", properties: { platform: "android", appEnv: "test" } });
  await letQueuesRun();
  const clicks = events().filter(({ event }) => event === "ui_click");
  expect(clicks.map(({ distinct_id }) => distinct_id)).toEqual([ACCOUNT]);
});

test("another account starts with an identity of its own", async () => {
  const { client, events } = await startedClient();
  client.activateAnalyticsIdentity(ACCOUNT);
  client.activateAnalyticsIdentity("selvano:test:u2");
  await letQueuesRun();
  const [first, second] = events().filter(({ event }) => event === "$identify");
  expect(second?.distinct_id).toBe("selvano:test:u2");
  // The client is reset between two accounts, which gives it a new anonymous id. With the same id
  // in both $identify events the two accounts would be tied together.
  expect(second?.properties.$anon_distinct_id).not.toBe(first?.properties.$anon_distinct_id);
});
