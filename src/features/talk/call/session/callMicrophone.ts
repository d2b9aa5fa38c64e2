import { RECORD_SAMPLE_RATE } from "@/audio/pcm";
import { createTimer } from "@/platform/clock";
import { AsyncGeneration } from "@/services/asyncGeneration";
import { ContinuousAudioInputGate } from "@/voice/uplink/continuousAudioInputGate";
import { HeldSpeech } from "@/voice/uplink/heldSpeech";
import { BACKPRESSURE, RealtimeAudioUplink, type UplinkCodec } from "@/voice/uplink/realtimeAudioUplink";
import type { InterruptMode } from "./callHandle";
import type { CallServices } from "./callServices";

const OPUS_FRAME_SAMPLES = 320;
const OPUS_BITRATE = 24_000;

/** A socket that takes nothing is given this rest, and the call is over when it has taken nothing for so long. */
const REST_MS = 500;
const DEAF_MS = 10_000;
/** After so long the line counts as good again. */
const GOOD_MS = 3000;

interface Line {
  send(frame: Uint8Array): boolean;
  getBufferedAmount(): number;
  onFailure(reason: string): void;
}

/** The way of a learner's voice into a call. What is said while the connection is away is sent when it is back. */
export function createCallMicrophone(
  { clock, log, opus }: Pick<CallServices, "clock" | "log" | "opus">,
  line: Line,
) {
  const gate = new ContinuousAudioInputGate();
  const held = new HeldSpeech();
  const rest = createTimer(clock);
  const uplink = new RealtimeAudioUplink({
    send: line.send,
    getBufferedAmount: line.getBufferedAmount,
    async encodeOpus(pcm) {
      if (!opus.realtimeOpusEncode) throw new Error("opus_encoder_unavailable");
      return opus.realtimeOpusEncode(pcm);
    },
    resetOpus: async () => opus.realtimeOpusEncoderReset?.(),
    onLog: ({ event, ...facts }) => log(`rt_uplink_${event}`, facts),
    onFailure: recover,
  });
  let mode: InterruptMode = "auto";
  let codec: UplinkCodec = "pcm";
  let isOpen = false;
  /** The button is down, whatever the line does. */
  let isPressed = false;
  /** The server has heard something from the button, and not yet the silence that ends it. */
  let isUnfinished = false;
  let openedAt = 0;
  /** since when the socket takes next to nothing */
  let deafSince: number | undefined;
  /** moves on whenever the line opens or shuts */
  const changes = new AsyncGeneration();

  function begin() {
    if (!uplink.begin(codec)) throw new Error("realtime audio uplink unavailable");
    openedAt = clock.now();
    isOpen = true;
    gate.setConnected(true);
    if (isPressed || isUnfinished) gate.press();
    if (!isPressed) gate.release(openedAt);
  }

  function shut() {
    changes.invalidate();
    isOpen = false;
    rest.stop();
    gate.setConnected(false);
  }

  async function abort(reason: string) {
    if (uplink.getSnapshot().state !== "idle") await uplink.abort(reason);
  }

  /**
   * A socket refuses speech for a moment when the network is slow, and also just before it says that it has closed.
   * The first passes, and after the second the connection comes back by itself: neither ends a call.
   */
  function recover(reason: string) {
    const now = clock.now();
    if (deafSince === undefined || now - openedAt > GOOD_MS) deafSince = now;
    shut();
    if (reason !== BACKPRESSURE || now - deafSince >= DEAF_MS) return line.onFailure(reason);
    const own = changes.capture();
    rest.start(REST_MS, async () => {
      await abort("rest");
      if (!changes.isCurrent(own)) return;
      // What has waited would only fill the socket again.
      held.take();
      begin();
    });
  }

  return {
    setMode(next: InterruptMode) {
      mode = next;
      gate.setMode(next);
    },
    press() {
      isPressed = true;
      isUnfinished = true;
      gate.press();
    },
    release() {
      isPressed = false;
      gate.release(clock.now());
    },

    /** Whether this device can pack its sound. */
    async probeRealtimeOpusEncoder(): Promise<boolean> {
      const { realtimeOpusEncode, realtimeOpusEncoderInit: init } = opus;
      try {
        return Boolean(
          realtimeOpusEncode && (await init?.(RECORD_SAMPLE_RATE, OPUS_FRAME_SAMPLES, OPUS_BITRATE)),
        );
      } catch {
        return false;
      }
    },
    destroyOpus: async () => opus.realtimeOpusEncoderDestroy?.(),

    /** The server listens from now on. */
    async open(next: UplinkCodec, isCurrent: () => boolean) {
      shut();
      await abort("server_control_session_rebind");
      if (!isCurrent()) return;
      codec = next;
      deafSince = undefined;
      isUnfinished = isPressed;
      begin();
      const speech = held.take();
      // Who has changed to the button meanwhile is heard only while it is down.
      if (mode === "auto") for (const chunk of speech) uplink.enqueue(chunk);
    },
    hear(chunk: Uint8Array) {
      if (!isOpen) {
        if (mode === "auto") held.push(chunk);
        return;
      }
      const fate = gate.classify(clock.now());
      if (fate === "drop") {
        isUnfinished = false;
        return;
      }
      const frame = fate === "silence" ? new Uint8Array(chunk.length) : chunk;
      if (!uplink.enqueue(frame)) log("rt_frame_rejected", { ...uplink.getSnapshot() });
    },
    /** The connection is away, and comes back. */
    pause(reason: string) {
      shut();
      void abort(reason);
    },
    /** Nothing that was said is kept. */
    close(reason: string): Promise<void> {
      shut();
      held.take();
      return abort(reason);
    },
  };
}
