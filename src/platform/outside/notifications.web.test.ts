/** @jest-environment jsdom */
type Notifications = typeof import("./notifications.web");

const channels: { onmessage?: (event: { data: string }) => void; close: jest.Mock }[] = [];
globalThis.EventSource = class {
  onmessage?: (event: { data: string }) => void;
  close = jest.fn();
  constructor() {
    channels.push(this);
  }
} as unknown as typeof EventSource;

function start(address = "/"): Notifications {
  window.history.replaceState(null, "", address);
  jest.resetModules();
  return require("./notifications.web");
}

const call = { title: "Mia", body: "calls", data: { inviteId: "7" }, categoryId: "VOICE_INVITE" };
const push = (message: object) => channels.at(-1)?.onmessage?.({ data: JSON.stringify(message) });

it("hands over what arrives, and what the learner answered outside the app", async () => {
  const { onNotificationReceived, onNotificationResponse, getLastNotificationResponse } = start();
  const received = jest.fn();
  const responded = jest.fn();
  const stops = [onNotificationReceived(received), onNotificationResponse(responded)];
  push(call);
  expect(received.mock.calls[0][0].request.content).toEqual({ title: "Mia", body: "calls", data: call.data });
  push({ ...call, action: "tap" });
  push({ ...call, action: "VOICE_INVITE_LATER" });
  expect(responded.mock.calls.map(([{ actionIdentifier }]) => actionIdentifier)).toEqual([
    "default",
    "VOICE_INVITE_LATER",
  ]);
  expect(received).toHaveBeenCalledTimes(1);
  expect((await getLastNotificationResponse())?.actionIdentifier).toBe("VOICE_INVITE_LATER");
  for (const stop of stops) stop();
  expect(channels.at(-1)?.close).toHaveBeenCalled();
});

it("knows the tap that started the app", async () => {
  const { getLastNotificationResponse } = start(`/#push=${encodeURIComponent(JSON.stringify(call))}`);
  expect(window.location.hash).toBe("");
  expect(await getLastNotificationResponse()).toMatchObject({
    actionIdentifier: "default",
    notification: { request: { content: { data: { inviteId: "7" } } } },
  });
});

it.each(["%7Bbroken", "%E0", "null"])("starts as ever with #push=%s", async (message) => {
  expect(await start(`/#push=${message}`).getLastNotificationResponse()).toBeNull();
});
