/*
 * Plays the server for the event stream on a scripted clock. `sockets` collects the handlers of
 * each connection, through which a test opens, closes or feeds it, while `news` gathers statuses,
 * messages and closings in order. Random jitter is left in, so the tests wait for the longest
 * pause it can give.
 */
import { scriptedClock, settled } from "@/platform/scriptedClock";
import { type EventConnectionHandlers, startVoiceEventStream } from "./voiceEventStream";

function setUp() {
  const clock = scriptedClock();
  const news: string[] = [];
  const sockets: EventConnectionHandlers[] = [];
  const server = { ticket: async (_signal: AbortSignal) => "ticket" };
  const stop = startVoiceEventStream({
    issueTicket: (signal) => server.ticket(signal),
    openConnection(_ticket, handlers) {
      sockets.push(handlers);
      return { close: () => news.push("closing"), isOpenOrConnecting: () => true };
    },
    onMessage: (text) => news.push(text),
    onStatus: (status) => news.push(status),
    clock,
  });
  const socket = () => sockets.at(-1) as EventConnectionHandlers;
  return { clock, news, sockets, server, socket, stop };
}

test("it comes back after longer and longer pauses, and soon again once it was open", async () => {
  const { clock, sockets, socket } = setUp();
  await settled();
  // The pause doubles from 1 second; after 16 it would be 32, but 30 is the most.
  for (const seconds of [1, 2, 4, 8, 16, 30, 30]) {
    const before = sockets.length;
    socket().onError();
    socket().onClose();
    // Jitter only lengthens a pause, by less than 500 ms: nothing may happen one millisecond
    // early, and 501 more are enough.
    await clock.pass(seconds * 1000 - 1);
    expect(sockets).toHaveLength(before);
    await clock.pass(501);
    expect(sockets).toHaveLength(before + 1);
  }
  socket().onOpen();
  socket().onClose();
  await clock.pass(1500);
  // The first connection, seven retries and this one, which came after the short pause again.
  expect(sockets).toHaveLength(9);
});

test("a ticket that is refused is asked for again", async () => {
  const { clock, news, server, socket } = setUp();
  await settled();
  server.ticket = () => Promise.reject(new Error("offline"));
  socket().onClose();
  await clock.pass(1500);
  server.ticket = async () => "next";
  // The refused ticket counted as a failed attempt, so this pause is 2 seconds plus jitter.
  await clock.pass(2500);
  socket().onOpen();
  // Data that is not text is not passed on.
  socket().onMessage(new ArrayBuffer(1));
  socket().onMessage("news");
  expect(news.slice(2)).toEqual([
    ...["closed", "reconnecting", "ticket-request", "ticket-error", "reconnecting"],
    ...["ticket-request", "connecting", "open", "news"],
  ]);
});

test("after it was stopped nothing is told any more", async () => {
  const { clock, news, server, socket, stop } = setUp();
  await settled();
  let answer = (_ticket: string) => {};
  let signal: AbortSignal | undefined;
  // Keeps the ticket pending, so that the stop falls in the middle of the request.
  server.ticket = (given) => {
    signal = given;
    return new Promise((resolve) => {
      answer = resolve;
    });
  };
  const first = socket();
  first.onClose();
  await clock.pass(1500);
  const before = news.length;
  stop();
  answer("late");
  first.onClose();
  await clock.pass(60_000);
  expect(signal?.aborted).toBe(true);
  expect(news.slice(before)).toEqual([]);
});
