import { createReportingLifecycle, type ReportingPreference } from "./reportingLifecycle";

/** A lifecycle over a module that writes down what it is asked, in order. */
function newLifecycle(stored: Partial<ReportingPreference> = {}) {
  const asked: string[] = [];
  let epoch = 0;
  const operations = {
    read: () => ({ enabled: false, epoch: "0", available: true, ...stored }),
    blockUploads: () => void asked.push("block"),
    save: async (enabled: boolean) => {
      asked.push(`save ${enabled}`);
      epoch += 1;
      return { enabled, epoch: `${epoch}`, available: true };
    },
    start: async (of: string) => {
      asked.push(`start ${of}`);
      return true;
    },
    stop: async () => void asked.push("stop"),
  };
  return { asked, operations, create: () => createReportingLifecycle(operations) };
}

test("the stored preference decides whether the client starts", async () => {
  for (const [enabled, expected] of [
    [false, []],
    [true, ["start 0"]],
  ] as const) {
    const { asked, create } = newLifecycle({ enabled });
    const lifecycle = create();
    await lifecycle.bootstrap();
    expect(asked).toEqual(expected);
    expect(lifecycle.canSend()).toBe(enabled);
    expect(lifecycle.canSend("other")).toBe(false);
  }
});

test("off and at once on again: the off is carried out whole, and the on under a new epoch", async () => {
  const { asked, create } = newLifecycle({ enabled: true });
  const lifecycle = create();
  const started = lifecycle.bootstrap();
  const changes = [lifecycle.setEnabled(false), lifecycle.setEnabled(true)];
  await Promise.all([started, ...changes]);
  expect(asked).toEqual(["start 0", "block", "save false", "stop", "save true", "start 2"]);
  expect(lifecycle.getState()).toEqual({
    enabled: true,
    epoch: "2",
    available: true,
    ready: true,
    busy: false,
  });
});

test("on and at once off again: the on does nothing", async () => {
  const { asked, create } = newLifecycle();
  const lifecycle = create();
  const changes = [lifecycle.setEnabled(true), lifecycle.setEnabled(false)];
  expect(lifecycle.getState()).toMatchObject({ enabled: false, ready: false, busy: true });
  await Promise.all(changes);
  expect(asked).toEqual(["block", "save false", "stop"]);
  expect(lifecycle.getState()).toMatchObject({ enabled: false, ready: false, busy: false });
});

test("reports that could not be switched on stay off after the next start", async () => {
  const { asked, operations, create } = newLifecycle();
  operations.start = () => Promise.reject(new Error("offline"));
  await expect(create().setEnabled(true)).rejects.toThrow("offline");
  expect(asked).toEqual(["save true", "block", "save false"]);
});

test("a change that fails pauses reporting and says so", async () => {
  const { asked, operations, create } = newLifecycle();
  operations.save = () => Promise.reject(new Error("disk full"));
  const lifecycle = create();
  const listener = jest.fn();
  const stop = lifecycle.subscribe(listener);
  await expect(lifecycle.setEnabled(true)).rejects.toThrow("disk full");
  expect(asked).toEqual(["block"]);
  expect(lifecycle.getState()).toMatchObject({ enabled: false, ready: false, busy: false });
  expect(listener).toHaveBeenCalledTimes(3);
  stop();
});
