import { bindSession } from "@/data/http";
import { type ScriptedAnswer, scriptServer } from "@/data/scriptedServer";
import { onNetworkChange } from "@/platform/outside/network";
import { savePlace, untilPlacesAreSaved } from "./places";

jest.mock("@/platform/outside/network", () => ({ onNetworkChange: jest.fn() }));
const listeners = jest.mocked(onNetworkChange).mock.calls.map(([listener]) => listener);
const regainNetwork = () => {
  for (const listener of listeners) listener(true);
};

beforeEach(() => {
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
});

/** A server that takes its time. */
function slowServer() {
  const waiting: ((answer: ScriptedAnswer) => void)[] = [];
  const sent = scriptServer(() => new Promise((resolve) => waiting.push(resolve)));
  return {
    states: () => sent.map(({ body }) => (body as { status: string }).status),
    async answer(status = 200) {
      while (waiting.length === 0) await new Promise(setImmediate);
      waiting.shift()?.({ status });
    },
  };
}

test("places arrive in the order in which they were reached, also after a failure", async () => {
  const { states, answer } = slowServer();
  savePlace("101", "in_progress", 0);
  savePlace("101", "in_progress", 30);
  savePlace("101", "read", 60);
  await answer(500);
  expect(states()).toEqual(["in_progress"]);
  await answer();
  await answer();
  await untilPlacesAreSaved();
  expect(states()).toEqual(["in_progress", "in_progress", "read"]);
});

test("an episode that was read to its end without a network is read when the network is back", async () => {
  let isOnline = false;
  const sent = scriptServer(() => (isOnline ? {} : "offline"));
  savePlace("101", "in_progress", 30);
  savePlace("101", "read", 60);
  await untilPlacesAreSaved();
  isOnline = true;
  regainNetwork();
  await untilPlacesAreSaved();
  regainNetwork();
  await untilPlacesAreSaved();
  expect(sent.slice(2).map(({ body }) => body)).toEqual([expect.objectContaining({ status: "read" })]);
});

test("a place that still waits when the account leaves is not the next one's", async () => {
  let token = "mei";
  bindSession({ token: () => token, onRefused: () => {} });
  const { states, answer } = slowServer();
  savePlace("101", "in_progress", 0);
  savePlace("101", "read", 60);
  await new Promise(setImmediate);
  token = "ren";
  await answer();
  await untilPlacesAreSaved();
  expect(states()).toEqual(["in_progress"]);
});
