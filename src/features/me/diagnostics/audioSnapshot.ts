import { nativePcmStreamPlayer } from "@/platform/sound/pcmAudio";
import { recordDiagnostic, recordDiagnosticError } from "@/services/diagnostics/log";
import { errorText } from "@/services/errorText";

/** What the audio layer says about itself, whatever that is; it only has to be good for JSON. */
export type AudioSnapshot = Record<string, unknown>;

export async function takeAudioSnapshot(): Promise<AudioSnapshot> {
  try {
    const info = await nativePcmStreamPlayer?.getDiagnosticInfo?.();
    if (!info) return { available: false };
    recordDiagnostic("audio.native", "manual_audio_snapshot", info);
    return info;
  } catch (error) {
    recordDiagnosticError("audio.native", "manual_audio_snapshot_failed", error);
    return { error: errorText(error) };
  }
}
