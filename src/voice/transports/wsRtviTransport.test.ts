/*
 * Checks the socket transport with scripted sockets that note what is sent and do nothing by
 * themselves. A test plays the other side: it sets the state and the buffered amount and calls the
 * handlers that the transport has put on the socket. What the owner hears gathers in `news`, in
 * order.
 */
import { buildAudioFrame } from "@/voice/protocol";
import type { SocketTransportOptions } from "@/voice/transport";
import { WsRtviTransport } from "./wsRtviTransport";

function setUp(options: Partial<SocketTransportOptions> = {}) {
  const news: unknown[] = [];
  const sockets: ReturnType<typeof scriptedSocket>[] = [];
  function scriptedSocket() {
    const sent: unknown[] = [];
    const socket = {
      readyState: 0,
      bufferedAmount: 0,
      sent,
      send: (data: unknown) => void sent.push(data),
      close() {
        // Closing only begins here (2); a test that wants the end calls `onclose` itself.
        socket.readyState = 2;
      },
    };
    return Object.assign(socket as typeof socket & WebSocket, { sent });
  }
  const transport = new WsRtviTransport(
    {
      url: "wss://voice.test/ws?vt=1",
      callbacks: {
        onOpen: () => news.push("open"),
        onClose: (close) => news.push(close),
        onError: (cause) => news.push(`error: ${(cause as Error).message}`),
        onEnvelope: ({ type }) => {
          news.push(type);
          // Noted first and thrown then, so a test sees that a listener's failure does not stop
          // later messages.
          if (type === "odd") throw new Error("odd");
        },
        onAudioFrame: (seq, codec, payload) => news.push([seq, codec, ...payload]),
      },
      ...options,
    },
    () => {
      const socket = scriptedSocket();
      sockets.push(socket);
      return socket;
    },
  );
  const open = () => {
    transport.connect();
    const socket = sockets.at(-1) as (typeof sockets)[number];
    // The state changes before the handler is called, as on a real socket, because sending is
    // refused in any state but open.
    Object.assign(socket, { readyState: 1 });
    socket.onopen?.({} as Event);
    return socket;
  };
  const receive = (data: unknown) => sockets.at(-1)?.onmessage?.({ data } as MessageEvent);
  return { transport, news, sockets, open, receive };
}

test("broken messages and frames are left out, and what follows them still arrives", () => {
  const { open, receive, news, transport, sockets } = setUp();
  open();
  // Does nothing while a socket is open, hence still one socket.
  transport.connect();
  expect(sockets).toHaveLength(1);
  for (const text of ["no JSON", '{"type":"odd"}', '{"type":"bot-ready"}']) receive(text);
  // Four bytes make no frame and are dropped, while a frame with an empty payload, as the last
  // one, is handed on.
  receive(new Uint8Array(4).buffer);
  receive(buildAudioFrame(7, 1, Uint8Array.of(9)).buffer);
  receive(buildAudioFrame(8, 0, new Uint8Array()).buffer);
  expect(news).toEqual(["open", "odd", "bot-ready", [7, 1, 9], [8, 0]]);
});

test("sound is refused without a word while too much of it waits", () => {
  const { open, transport, news } = setUp();
  expect(transport.sendAudio(new Uint8Array(1))).toBe(false);
  const socket = open();
  // Exactly the default limit still passes; one byte more is refused, and `news` shows no error
  // for it.
  Object.assign(socket, { bufferedAmount: 262_144 });
  expect(transport.sendAudio(Uint8Array.of(5))).toBe(true);
  Object.assign(socket, { bufferedAmount: 262_145 });
  expect(transport.sendAudio(Uint8Array.of(6))).toBe(false);
  expect(socket.sent).toEqual([Uint8Array.of(5)]);
  // A send that throws returns false like a refusal, but is told as an error.
  socket.send = () => {
    throw new Error("gone");
  };
  expect(transport.send({ label: "rtvi-ai", type: "client-ready" })).toBe(false);
  expect(news).toEqual(["open", "error: gone"]);
});

test("the heart beats from the opening to the end, which is told also after closing", () => {
  jest.useFakeTimers();
  const { open, transport, news } = setUp({ heartbeatMs: 30_000 });
  const socket = open();
  jest.advanceTimersByTime(29_999);
  expect(socket.sent).toEqual([]);
  // Together with the step before this makes 60,000 ms, so pings went out at 30,000 and 60,000.
  jest.advanceTimersByTime(30_001);
  expect(socket.sent).toEqual(
    Array(2).fill('{"label":"rtvi-ai","type":"client-message","data":{"t":"ping"}}'),
  );
  // In the background timers stand still, and whoever hears the microphone asks.
  jest.setSystemTime(Date.now() + 29_999);
  transport.poll();
  expect(socket.sent).toHaveLength(2);
  // Now 30,000 ms have passed since the last ping. The first poll sends one and restarts the
  // count, so the second finds nothing due.
  jest.setSystemTime(Date.now() + 1);
  transport.poll();
  transport.poll();
  expect(socket.sent).toHaveLength(3);
  transport.close();
  jest.advanceTimersByTime(90_000);
  // After closing, neither the timer nor a poll sends anything.
  transport.poll();
  expect(socket.sent).toHaveLength(3);
  // The transport has let go of the socket, yet its end is told. An event without code and reason
  // becomes 1006, the standard code for a connection lost without a close frame, and an empty
  // reason.
  socket.onclose?.({} as CloseEvent);
  expect(news).toEqual(["open", { code: 1006, reason: "" }]);
  expect([transport.isOpen(), transport.getBufferedAmount()]).toEqual([false, 0]);
  jest.useRealTimers();
});
