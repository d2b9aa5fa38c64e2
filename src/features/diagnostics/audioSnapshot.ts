import { recordDiagnostic, recordDiagnosticError } from "@/services/diagnostics/log";

/** What the audio layer says about itself, whatever that is; it only has to be good for JSON. */
export type AudioSnapshot = Record<string, unknown>;

type ReadAudioInfo = () => Promise<AudioSnapshot | null | undefined>;

let readAudioInfo: ReadAudioInfo = async () => null;

/** Gives the diagnostics screen a look into the audio layer. */
export function bindAudioInfo(read: ReadAudioInfo): void {
  readAudioInfo = read;
}

export async function takeAudioSnapshot(): Promise<AudioSnapshot> {
  try {
    const info = await readAudioInfo();
    if (!info) return { available: false };
    recordDiagnostic("audio.native", "manual_audio_snapshot", info);
    return info;
  } catch (error) {
    recordDiagnosticError("audio.native", "manual_audio_snapshot_failed", error);
    return { error: error instanceof Error ? error.message : String(error) };
  }
}
