/*
 * Plays whole conversations between the speech socket and a scripted recogniser, on a clock that
 * the tests move. Each setup has its own transports, callback texts and reports. A test usually
 * connects, lets the transport open and accept, sends speech, and then compares what went up with
 * what the caller was told. Order matters throughout: what the socket sends and what it gets back
 * are both compared as sequences.
 */
import { PcmPendingBuffer } from "@/audio/pcmPendingBuffer";
import { scriptedClock, settled } from "@/platform/scriptedClock";
import type { PcmStreamPlayer } from "@/platform/sound/pcmAudio";
import { createSttSocket } from "./sttSocket";
import type { SttTransportEvents } from "./sttTypes";

interface ScriptedTransport {
  token: string;
  /** Messages by their type, sound by its bytes. */
  sent: string[];
  messages: Record<string, unknown>[];
  isOpen: boolean;
  open(): void;
  say(message: object): void;
  /** Opens and gets ready, as a service does that accepts what it is offered. */
  accept(codec?: string): Promise<void>;
  fail: SttTransportEvents["onError"];
  end(): void;
}

/** A recogniser that says what the test says, and an encoder that takes its time. */
function setUp({ hasEncoder = false } = {}) {
  const clock = scriptedClock();
  const transports: ScriptedTransport[] = [];
  const told: string[] = [];
  const reports: string[] = [];
  // Both are looked up at the time of the call, so a test can break the encoder or hold back its
  // answer after the socket was made.
  const encoding = { isBroken: false, probe: async () => true };

  const encoder = {
    opusEncoderInit: () => encoding.probe(),
    async opusEncode(pcm: Uint8Array) {
      // The wait makes packets come late, so a socket that did not queue them could send the end
      // of a turn before its speech.
      await settled();
      if (encoding.isBroken) throw new Error("encoder is gone");
      // Encoded speech is told from plain samples by the 100: a chunk with the byte 1 goes up as
      // "101", or as "1" without the encoder.
      return [Uint8Array.of(100 + (pcm[0] ?? 0))];
    },
    async opusEncoderReset() {
      await settled();
    },
    opusEncoderDestroy: async () => {},
  } as unknown as PcmStreamPlayer;

  const socket = createSttSocket({
    openTransport(token, events) {
      const transport: ScriptedTransport = {
        token,
        sent: [],
        messages: [],
        isOpen: false,
        open() {
          transport.isOpen = true;
          events.onOpen();
        },
        say: (message) => events.onMessage(JSON.stringify(message)),
        async accept(codec) {
          transport.open();
          transport.say({ type: "ready" });
          // The config has to be out as soon as "ready" is said; its codec is echoed below unless
          // the test names another.
          const { codec: offered } = transport.messages[0] ?? {};
          transport.say({ type: "configured", codec: codec ?? offered, sessionId: 5 });
          await settled();
        },
        fail: events.onError,
        end() {
          transport.isOpen = false;
          events.onClose();
        },
      };
      transports.push(transport);
      return {
        isOpen: () => transport.isOpen,
        bufferedBytes: () => 0,
        send(data) {
          if (typeof data !== "string") {
            transport.sent.push([...data].join());
            return;
          }
          const message = JSON.parse(data);
          transport.messages.push(message);
          transport.sent.push(message.type);
        },
        // Notes that the socket closed it, but fires no onClose. A close by the service goes
        // through end(), which fires onClose and notes nothing.
        close() {
          transport.isOpen = false;
          transport.sent.push("closed");
        },
      };
    },
    encoder: hasEncoder ? encoder : null,
    log: () => {},
    report: ({ errorCode }) => reports.push(errorCode),
    clock,
  });
  socket.updateCallbacks({
    // The texts show the service's utterance, then the caller's generation: "do… 2/8" is utterance
    // 2, generation 8.
    onPartial: (text, utterance, generation) => told.push(`${text}… ${utterance}/${generation}`),
    onFinal: (text, utterance, generation) => told.push(`${text}. ${utterance}/${generation}`),
    onError: (message, code) => told.push(code ? `${message} (${code})` : message),
    onTransportClosed: (reason) => told.push(reason),
  });
  return { socket, clock, transports, told, reports, encoding };
}

/** Connects and waits until the transport is there; the outcome comes as a text. */
async function connect({ socket, transports }: ReturnType<typeof setUp>, token = "vt", sampleRate = 16_000) {
  let outcome = "waiting";
  // Both outcomes are caught here, so a test can let a connection fail and read the reason later.
  socket.connect(token, { sampleRate }).then(
    () => (outcome = "connected"),
    (error) => (outcome = error.message),
  );
  // The transport is not there at once, since the socket asks for the encoder first.
  await settled();
  return { outcome: () => outcome, transport: transports.at(-1) as ScriptedTransport };
}

test("what is said before the connection is ready goes up in order once it is", async () => {
  const script = setUp();
  const { socket, told } = script;
  // The id is longer than what goes up: 200 characters are cut to 128.
  socket.setDiagnosticContext("t".repeat(200), 7);
  socket.configureUtterance({ scene: "wordsnap", expectedAnswer: "cat" }, 7);
  socket.sendPcm(Uint8Array.of(1), 7);
  const { transport, outcome } = await connect(script);
  socket.sendPcm(Uint8Array.of(2), 7);
  // Not awaited, because the end of the turn can go up only after the accept below.
  void socket.finalize(7);
  expect(outcome()).toBe("waiting");
  await transport.accept();
  expect(transport.sent).toEqual(["config", "diagnostic_context", "utterance_config", "1", "2", "finalize"]);
  expect(outcome()).toBe("connected");
  expect(transport.messages[0]).toEqual({ type: "config", codec: "pcm", sampleRate: 16_000 });
  expect(transport.messages[1]?.clientTurnId).toBe("t".repeat(128));
  // The utterance has an id of its own that ends in its generation, and not the long one of the
  // diagnostic context.
  expect(transport.messages[2]).toMatchObject({ expectedAnswer: "cat", clientTurnId: "stt-1000000-7" });

  // The second utterance on this connection, so the service's 2 stands for generation 8.
  socket.configureUtterance({}, 8);
  transport.say({ type: "final", text: "cat", utterance: 1 });
  transport.say({ type: "partial", text: "do", utterance: 2 });
  // Odd messages must not throw. An utterance nobody configured, or null, gives generation 0; text
  // that is missing, null or an object becomes empty; the string "1" still counts as 1; and an
  // array, having no type, tells nothing.
  transport.say({ type: "final", utterance: 9 });
  transport.say({ type: "final", text: null, utterance: null });
  transport.say({ type: "final", text: {}, utterance: "1" });
  transport.say([]);
  expect(told).toEqual(["cat. 1/7", "do… 2/8", ". 9/0", ". 0/0", ". 1/7"]);
});

test("only the latest speech waits", () => {
  // 1000 samples a second for 3 ms are 3 samples of 2 bytes, so 6 bytes fit. With the last chunk
  // it would be 8, so the oldest, [1, 2], goes and 6 stay.
  const buffer = new PcmPendingBuffer({ sampleRate: 1000, maxDurationMs: 3 });
  for (const chunk of [[1, 2], [3, 4, 5], [], [6, 7, 8]]) buffer.push(Uint8Array.from(chunk));
  expect(buffer.byteLength).toBe(6);
  expect(buffer.drain().map((chunk) => [...chunk])).toEqual([
    [3, 4, 5],
    [6, 7, 8],
  ]);
  // A single chunk that is too long is cut at its front: of 8 bytes the last 6 stay.
  buffer.push(Uint8Array.from([1, 2, 3, 4, 5, 6, 7, 8]));
  expect(buffer.drain().map((chunk) => [...chunk])).toEqual([[3, 4, 5, 6, 7, 8]]);
  expect(buffer.byteLength).toBe(0);
});

describe("connecting again", () => {
  test("with the same token and rate uses the connection that is there or on its way", async () => {
    const script = setUp();
    const { socket, transports } = script;
    const first = await connect(script);
    socket.sendPcm(Uint8Array.of(1));
    const second = await connect(script);
    await first.transport.accept();
    // Spaces around the token make no difference, so this is the same connection. A token of
    // spaces alone is refused.
    const third = await connect(script, " vt ");
    expect([first.outcome(), second.outcome(), third.outcome()]).toEqual(Array(3).fill("connected"));
    await expect(socket.connect(" ")).rejects.toThrow("missing stt vt token");
    expect(transports).toHaveLength(1);
    expect(first.transport.sent).toEqual(["config", "1"]);
    expect(socket.canReuse("vt", 16_000)).toBe(true);
  });

  test.each([
    ["another token", "vt2", 16_000],
    ["another rate", "vt", 48_000],
  ])("with %s ends the former one", async (_what, token, rate) => {
    const script = setUp();
    const { transport } = await connect(script);
    await transport.accept();
    const next = await connect(script, token, rate);
    // A connection that was ready is told goodbye first; one that never got ready is just closed.
    expect(transport.sent.slice(-2)).toEqual(["bye", "closed"]);
    await next.transport.accept();
    expect(next.outcome()).toBe("connected");
    expect(next.transport.messages[0]?.sampleRate).toBe(rate);
    // The caller replaced the connection, so it must not hear of a loss.
    expect(script.told).toEqual([]);
  });

  test("with another token while the encoder is sought never gives the former connection", async () => {
    const script = setUp({ hasEncoder: true });
    let answerProbe = (_isReady: boolean) => {};
    // The answer is held back, so both attempts wait for the encoder and neither has a transport
    // yet. That is why the new one is taken from the list below, and not from connect.
    script.encoding.probe = () => new Promise((resolve) => (answerProbe = resolve));
    const former = await connect(script, "old");
    const next = await connect(script, "new");
    answerProbe(true);
    await settled();
    expect(former.outcome()).toBe("async operation superseded");
    expect(script.transports.map(({ token }) => token)).toEqual(["new"]);
    await script.transports[0]?.accept();
    expect(next.outcome()).toBe("connected");
  });

  test("after a loss goes on with the turn, and counts from 1 as the service does", async () => {
    const script = setUp();
    const { socket, told } = script;
    const { transport } = await connect(script);
    await transport.accept();
    socket.sendPcm(Uint8Array.of(1), 1);
    await socket.finalize(1);
    // Generation 2 is the second utterance on the connection that is about to be lost.
    socket.configureUtterance({ scene: "wordsnap" }, 2);
    transport.end();
    expect(told).toEqual(["stt ws closed", "remote_close"]);
    socket.sendPcm(Uint8Array.of(2), 2);
    const next = await connect(script);
    await next.transport.accept();
    // Only the open turn is sent again: its config and its speech, but nothing of the finished
    // generation 1.
    expect(next.transport.sent).toEqual(["config", "utterance_config", "2"]);
    // The new connection counts from 1 again, so 1 must now lead to generation 2 and not to the
    // finished one.
    next.transport.say({ type: "final", text: "dog", utterance: 1 });
    expect(told.at(-1)).toBe("dog. 1/2");
  });
});

describe("a connection that fails", () => {
  const refusal = { type: "error", message: "busy", code: "AT_CAPACITY" };
  type Step = (transport: ScriptedTransport, pass: (ms: number) => Promise<void>) => unknown;
  test.each<[string, Step, string, string[], string[]]>([
    ["never opens", (_, pass) => pass(2500), "stt ws open timeout", [], ["closed"]],
    [
      "opens and never gets ready",
      async (transport, pass) => {
        // Just inside the 2500 ms for opening. The 2000 ms for getting ready start at the opening,
        // so this attempt fails after 4400 ms in all.
        await pass(2400);
        transport.open();
        await pass(2000);
      },
      "stt ws ready timeout",
      [],
      ["closed"],
    ],
    ["breaks", (transport) => transport.fail(), "stt ws error", [], ["closed"]],
    ["is closed", (transport) => transport.end(), "stt ws closed before ready", [], []],
    ["is refused", (transport) => transport.say(refusal), "busy", ["busy (AT_CAPACITY)"], ["closed"]],
  ])("because it %s", async (_why, step, failure, calls, sent) => {
    const script = setUp();
    const { transport, outcome } = await connect(script);
    await step(transport, script.clock.pass);
    await settled();
    expect(outcome()).toBe(failure);
    // Before it is ready, a failure reaches the caller by the rejected connect; only the refusal
    // by the service goes to onError as well.
    expect(script.told).toEqual(calls);
    expect(transport.sent).toEqual(sent);
    // Nothing that still comes of it counts.
    await script.clock.pass(10_000);
    transport.say(refusal);
    expect(script.told).toEqual(calls);
    const next = await connect(script);
    await next.transport.accept();
    expect(next.outcome()).toBe("connected");
  });

  test("after it was ready tells the caller, who decides about errors of the service", async () => {
    const script = setUp();
    const { transport } = await connect(script);
    await transport.accept();
    transport.say(refusal);
    // An error message of the service leaves a ready connection as it is; a broken transport ends
    // it.
    expect(script.socket.isReady()).toBe(true);
    transport.fail();
    expect(script.socket.isReady()).toBe(false);
    expect(script.told).toEqual(["busy (AT_CAPACITY)", "stt ws error", "socket_error"]);
  });

  test("or is given up leaves nobody waiting", async () => {
    const script = setUp();
    const { transport, outcome } = await connect(script);
    script.socket.abortTurn();
    await settled();
    expect(outcome()).toBe("async operation superseded");
    // No "bye", as the service never got as far as ready.
    expect(transport.sent).toEqual(["closed"]);
  });
});

describe("with an encoder", () => {
  test("packets keep their order, and the end of a turn stands between its speech and the next", async () => {
    const script = setUp({ hasEncoder: true });
    const { socket } = script;
    await socket.prewarm();
    const { transport } = await connect(script);
    await transport.accept();
    expect(socket.getCodec()).toBe("opus");
    socket.sendPcm(Uint8Array.of(1), 1);
    socket.sendPcm(Uint8Array.of(2), 1);
    const finished = socket.finalize(1);
    socket.sendPcm(Uint8Array.of(3), 2);
    await finished;
    // The third chunk is still on its way through the encoder when finalize is done, so the test
    // has to wait on.
    await settled();
    await settled();
    expect(transport.sent).toEqual(["config", "101", "102", "finalize", "103"]);

    socket.sendPcm(Uint8Array.of(4), 2);
    // The fourth chunk is still being encoded here; its packet must not follow "closed".
    socket.abortTurn();
    await settled();
    expect(transport.sent.slice(-2)).toEqual(["bye", "closed"]);
  });

  test("an error while the waiting speech goes up does not end the connection", async () => {
    const script = setUp({ hasEncoder: true });
    const { transport } = await connect(script);
    // Joins the attempt that is under way, as the rate left out is the same 16000.
    const connected = script.socket.connect("vt");
    script.socket.sendPcm(Uint8Array.of(1));
    void script.socket.finalize();
    void transport.accept();
    // Comes after "configured", while the speech that waited is still in the encoder.
    transport.say({ type: "error", message: "slow down" });
    await connected;
    expect(script.told).toEqual(["slow down"]);
    expect(transport.sent).toEqual(["config", "101", "finalize"]);
  });

  test("a service that wants plain samples gets them", async () => {
    const script = setUp({ hasEncoder: true });
    const { transport } = await connect(script);
    await transport.accept("pcm");
    // The offer was opus and the answer pcm, and the answer counts: the chunk goes up at once as
    // "1", without passing the encoder.
    script.socket.sendPcm(Uint8Array.of(1));
    expect(transport.sent).toEqual(["config", "1"]);
    expect(transport.messages[0]?.codec).toBe("opus");
  });

  test("that breaks, the third failure of a turn is reported once", async () => {
    const script = setUp({ hasEncoder: true });
    const { socket, encoding, reports } = script;
    const { transport } = await connect(script);
    await transport.accept();
    encoding.isBroken = true;
    // Five chunks in each turn meet a broken encoder, yet both turns together give one report.
    // Each turn still sends its end, so the service is not left waiting for it.
    for (const turn of ["a", "b"]) {
      socket.setDiagnosticContext(turn);
      for (let chunk = 0; chunk < 5; chunk += 1) socket.sendPcm(Uint8Array.of(chunk));
      await socket.finalize();
    }
    expect(reports).toEqual(["VOICE_STT_ENCODE_FAILED"]);
    expect(transport.sent.filter((sent) => sent === "finalize")).toHaveLength(2);
  });
});
