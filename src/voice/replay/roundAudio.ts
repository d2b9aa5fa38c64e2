import { decodeBase64 } from "@/platform/storage/base64";
import { CODEC_NAME_OPUS, CODEC_NAME_PCM, CODEC_OPUS, CODEC_PCM } from "@/voice/protocol";
import type { RoundAudioFrame } from "@/voice/rounds";
import type { ReplayServices } from "./replayServices";

export interface PlayableFrame {
  seq: number;
  codec: number;
  data: Uint8Array;
}

/** What a file player can read by itself; any other address gives bare samples. */
export const isCompressedAudioUrl = (url: string | null | undefined): boolean =>
  /\.(ogg|opus|m4a|aac|mp3)$/i.test((url ?? "").split("?")[0] ?? "");

/** None unless every frame can be played: a reply with holes is worse than the server's copy of it. */
export function readRoundFrames(frames: readonly RoundAudioFrame[]): PlayableFrame[] {
  try {
    const playable = frames.map(({ seq, codec, data }) => ({
      seq,
      codec: codec === CODEC_NAME_OPUS ? CODEC_OPUS : CODEC_PCM,
      data: decodeBase64(data),
    }));
    const isWhole = frames.every(
      ({ codec }, at) =>
        (codec === CODEC_NAME_OPUS || codec === CODEC_NAME_PCM) && playable[at]?.data.length !== 0,
    );
    return isWhole ? playable : [];
  } catch {
    return [];
  }
}

export async function fetchRoundAudio(fetch: ReplayServices["fetch"], url: string): Promise<PlayableFrame> {
  const response = await fetch(url);
  if (!response.ok) throw new Error(`audio fetch failed: ${response.status}`);
  // The log-in page of a Wi-Fi would be heard as noise.
  if (response.headers.get("content-type")?.startsWith("text/html")) throw new Error("a page came, no audio");
  const data = new Uint8Array(await response.arrayBuffer());
  if (data.length < 2) throw new Error("empty audio response");
  return { seq: 1, codec: CODEC_PCM, data };
}
