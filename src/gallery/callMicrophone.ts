import { ContinuousAudioInputGate } from "@/voice/uplink/continuousAudioInputGate";
import { HeldSpeech } from "@/voice/uplink/heldSpeech";
import { RealtimeAudioUplink } from "@/voice/uplink/realtimeAudioUplink";

interface Line {
  send(frame: Uint8Array): boolean;
  getBufferedAmount(): number;
  onFailure(reason: string): void;
}

/** The way of a learner's voice into a call. What is said while the line is down is sent when it is up again. */
export function createCallMicrophone(line: Line) {
  const uplink = new RealtimeAudioUplink(line);
  const gate = new ContinuousAudioInputGate();
  const held = new HeldSpeech();

  return {
    async connect() {
      if (uplink.getSnapshot().state !== "idle") await uplink.abort();
      if (!uplink.begin("pcm")) throw new Error("the line cannot be opened");
      gate.setConnected(true);
      for (const chunk of held.take()) uplink.enqueue(chunk);
    },
    hear(chunk: Uint8Array) {
      if (gate.classify(Date.now()) === "audio") uplink.enqueue(chunk);
      else held.push(chunk);
    },
    async disconnect() {
      gate.reset();
      held.take();
      await uplink.abort("call_end");
    },
    /** The connection dropped and will come back. */
    pause: () => gate.setConnected(false),
  };
}
