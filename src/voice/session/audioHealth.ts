import type { Clock } from "@/platform/clock";
import { VOICE_HEALTH_PROBE_MS, VoiceAudioCounters } from "@/voice/trace/audioCounters";

/** Tells the log now and then how the sound fares, both ways. */
export function createAudioHealth(clock: Clock, log: (event: string, summary: object) => void) {
  const downlink = new VoiceAudioCounters((summary) => log("v2_audio_downlink_summary", summary));
  const uplink = new VoiceAudioCounters((summary) => log("v2_audio_uplink_summary", summary));
  let probes: (() => void)[] = [];

  const flush = (reason: string) => {
    for (const counters of [downlink, uplink]) counters.flush(reason, clock.now());
  };
  const clearProbes = () => {
    for (const cancel of probes) cancel();
    probes = [];
  };
  return {
    countUplink(disposition: string, bytes: number) {
      uplink.record(disposition, bytes, undefined, undefined, clock.now());
    },
    countDownlink(disposition: string, bytes: number, seq: number, codec: number) {
      downlink.record(disposition, bytes, seq, codec, clock.now());
    },
    begin() {
      for (const counters of [downlink, uplink]) counters.reset(clock.now());
      flush("connecting");
    },
    ready() {
      flush("ready");
      clearProbes();
      probes = VOICE_HEALTH_PROBE_MS.map((ms) => clock.after(ms, () => flush(`probe_${ms}ms`)));
    },
    end(reason: string) {
      clearProbes();
      flush(reason);
    },
  };
}

export type AudioHealth = ReturnType<typeof createAudioHealth>;
