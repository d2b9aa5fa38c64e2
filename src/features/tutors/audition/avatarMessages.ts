/*
 * Turns a clip's word times into commands for the avatar: a reset, the way its lips move, the
 * text, then the words in order. Without a clip only the reset and a lip sync without input
 * remain.
 */
import type { AvatarCommand } from "@/voice/avatarCommand";
import type { ShowcaseClip } from "./clips";

/** Moves the lips of the living tutor with a clip. */
export function auditionAvatarMessages(clip: ShowcaseClip | undefined, identity: string): AvatarCommand[] {
  if (!clip) return [{ t: "reset" }, { t: "lipSync", config: { version: 1, input: "none" } }];
  return [
    { t: "reset" },
    { t: "lipSync", config: { version: 1, input: "wordTimings" } },
    { t: "performance", identity, text: clip.text, performance: [] },
    ...clip.words.map(({ text, t, d }, index): AvatarCommand => {
      const word = { t: "word", offsetMs: t, durationMs: d, text, estimated: false } as const;
      // The word at index 1 of two ends the sentence.
      return index === clip.words.length - 1 ? { ...word, sentenceEnd: true } : word;
    }),
  ];
}
