import { AxiosError } from "axios";
import { scriptedClock } from "@/platform/scriptedClock";
import { createOutbox } from "./outbox";
import { textHash } from "./textHash";

interface Note {
  line: string;
  texts: string[];
}

/** A device whose pages share one store, and a server that keeps the texts it has got. */
function scriptedDevice(stored = "{}") {
  const clock = scriptedClock();
  const server = { isOnline: true, refusesText: "", refusal: 503, refused: 0, sent: [] as string[] };
  let lastKey = 0;
  const openPage = (isOnline = () => true) =>
    createOutbox<Note>(
      {
        storageKey: "notes",
        isThing: (value) => "texts" in value,
        lineOf: ({ line }) => line,
        replaces: (newer, older) => newer.texts.length === 0 && older.texts.length > 0,
        async send({ texts }, key, keepRest) {
          if (!server.isOnline || !isOnline()) throw new AxiosError("Network Error", "ERR_NETWORK");
          for (const [done, text] of texts.entries()) {
            if (text === server.refusesText) {
              server.refused += 1;
              throw new AxiosError("", "", undefined, {}, { status: server.refusal } as never);
            }
            server.sent.push(`${key}: ${text}`);
            keepRest({ texts: texts.slice(done + 1) });
          }
        },
      },
      {
        clock,
        store: {
          getItem: async () => stored,
          setItem: async (_, text) => {
            stored = text;
          },
          removeItem: async () => {},
        },
        account: () => "mei",
        createKey: () => {
          lastKey += 1;
          return `key-${lastKey}`;
        },
        whenPossible: (send) => send(),
      },
    );
  return { clock, server, openPage, left: () => Object.keys(JSON.parse(stored)) };
}

test("what waits on one page of a browser goes before what is newer on another, and goes once", async () => {
  const { clock, server, openPage, left } = scriptedDevice();
  let isOnline = false;
  const first = openPage(() => isOnline);
  const second = openPage();
  await clock.pass(0);
  first.post({ line: "ship", texts: ["older"] });
  await clock.pass(0);
  second.post({ line: "ship", texts: ["newer"] });
  await clock.pass(0);
  expect(server.sent).toEqual(["key-1: older", "key-2: newer"]);
  isOnline = true;
  const onEnd = jest.fn();
  first.post({ line: "sail", texts: ["last"] }, { onEnd });
  await clock.pass(60_000);
  expect(onEnd).toHaveBeenCalledTimes(1);
  expect(new Set(server.sent).size).toBe(3);
  expect(left()).toEqual([]);
});

test("a thing of several parts goes on with what is left, after a pause, and its failure is told once", async () => {
  const { clock, server, openPage, left } = scriptedDevice();
  const onFailure = jest.fn();
  server.refusesText = "two";
  openPage().post({ line: "", texts: ["one", "two"] }, { onFailure });
  await clock.pass(100_000);
  expect(server.sent).toEqual(["key-1: one"]);
  expect(onFailure.mock.calls).toEqual([[expect.anything(), expect.objectContaining({ texts: ["two"] })]]);
  server.refusesText = "";
  await clock.pass(600_000);
  expect(server.sent).toEqual(["key-1: one", "key-1: two"]);
  expect(left()).toEqual([]);
});

test("what earlier versions of the app have left is sent, for its own account", async () => {
  const note = (text: string) => ({ line: text, texts: [text] });
  const stored = {
    [`${textHash("mei")} a`]: note("marked by its name"),
    b: { ...note("marked by the account"), account: "mei" },
    [`${textHash("kai")} c`]: note("of somebody else"),
  };
  const { clock, server, openPage, left } = scriptedDevice(JSON.stringify(stored));
  openPage();
  await clock.pass(0);
  expect(server.sent).toEqual([`${textHash("mei")} a: marked by its name`, "b: marked by the account"]);
  expect(left()).toHaveLength(1);
});

test("a busy server is left alone for a while, whatever else gets through", async () => {
  const { clock, server, openPage } = scriptedDevice();
  const { post } = openPage();
  await clock.pass(0);
  server.refusesText = "one";
  for (const text of ["one", "two", "three", "four"]) {
    post({ line: text, texts: [text] });
    await clock.pass(0);
  }
  expect([server.sent.length, server.refused]).toEqual([3, 1]);
  await clock.pass(30_000);
  expect(server.refused).toBe(2);
});

test("what is refused holds up its line for some hours, also after the clock was a year ahead", async () => {
  const refused = { line: "ship", texts: ["no"], account: "mei", refusals: 1, refusedAt: 4e10 };
  const { clock, server, openPage, left } = scriptedDevice(JSON.stringify({ a: refused }));
  Object.assign(server, { refusesText: "no", refusal: 400 });
  openPage().post({ line: "ship", texts: ["yes"] });
  await clock.pass(3 * 3_600_000);
  expect([server.sent, left()]).toEqual([["key-1: yes"], []]);
});

test("what a newer thing makes needless is not sent any more", async () => {
  const { clock, server, openPage, left } = scriptedDevice();
  server.isOnline = false;
  const { post, sendWaiting } = openPage();
  post({ line: "ship", texts: ["one"] });
  post({ line: "ship", texts: [] });
  await clock.pass(0);
  server.isOnline = true;
  await sendWaiting();
  await clock.pass(0);
  expect([server.sent, left()]).toEqual([[], []]);
});
