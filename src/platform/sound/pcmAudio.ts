import type { EmitPcmEvent, PcmEngine } from "./pcmAudioEngine";
import { decodesOpus, encodesOpus, hasMicrophone, hasSound } from "./pcmAudioSupport";
import type { PcmPlayerEvents, PcmStreamPlayer } from "./pcmAudioTypes";

export type * from "./pcmAudioTypes";

type Listener<Name extends keyof PcmPlayerEvents> = (event: PcmPlayerEvents[Name]) => void;
const listeners: { [Name in keyof PcmPlayerEvents]: Set<Listener<Name>> } = {
  onPlaybackState: new Set(),
  onMicData: new Set(),
  onAudioProfileInvalidated: new Set(),
  onDiagnosticEvent: new Set(),
};

/** Listeners run after the step that told them, so that none can disturb it. */
const emit: EmitPcmEvent = (name, event) => {
  for (const listener of listeners[name]) {
    queueMicrotask(() => {
      if (listeners[name].has(listener)) listener(event);
    });
  }
};

let loading: Promise<PcmEngine> | undefined;

/** What makes sound is loaded when the first sound comes near; a load that failed is tried again. */
function load(): Promise<PcmEngine> {
  loading ??= import("./pcmAudioEngine").then(({ createPcmEngine }) => createPcmEngine(emit));
  loading.catch(() => {
    loading = undefined;
  });
  return loading;
}

function calls<Name extends keyof PcmEngine>(...names: Name[]): Required<Pick<PcmEngine, Name>> {
  const forward =
    (name: Name) =>
    async (...values: unknown[]) => {
      const engine = await load();
      return (engine[name] as (...values: unknown[]) => unknown)(...values);
    };
  return Object.fromEntries(names.map((name) => [name, forward(name)])) as Required<Pick<PcmEngine, Name>>;
}

/** Nothing that has not been loaded can be sounding. */
const callIfLoaded = (name: "quiesceSession" | "setSessionIdle") => async (transitionEpoch: number) => {
  if (loading) await (await loading)[name](transitionEpoch);
};

const player: PcmStreamPlayer = {
  addListener(name, callback) {
    listeners[name].add(callback);
    // Whoever follows a stream will soon have one, and its first word should not wait.
    if (name === "onPlaybackState") void load().catch(() => {});
    return { remove: () => listeners[name].delete(callback) };
  },
  quiesceSession: callIfLoaded("quiesceSession"),
  setSessionIdle: callIfLoaded("setSessionIdle"),
  ...calls("setSessionProfile", "startBackgroundCall", "stopBackgroundCall"),
  ...calls("reset", "appendFrame", "markStreamEnded", "stop", "getPositionMs", "getPlaybackRms"),
  ...calls("getDiagnosticInfo"),
  ...(hasMicrophone ? calls("startMicCaptureWithMode", "stopMicCapture") : {}),
  ...(encodesOpus ? calls("opusEncoderInit", "opusEncode", "opusEncoderReset", "opusEncoderDestroy") : {}),
  ...(encodesOpus
    ? calls(
        "realtimeOpusEncoderInit",
        "realtimeOpusEncode",
        "realtimeOpusEncoderReset",
        "realtimeOpusEncoderDestroy",
      )
    : {}),
};

/** The app's own audio module, or null on a device that has no sound interface. */
export const nativePcmStreamPlayer: PcmStreamPlayer | null = hasSound ? player : null;

export const isNativePcmStreamPlayerAvailable = nativePcmStreamPlayer !== null;

/** Whether streams may come as Opus packets; plain samples always may. */
export const playsOpusStreams = decodesOpus;
