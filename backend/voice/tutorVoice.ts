import { ownTutorsOf } from "../tutors/house";
import type { Account } from "../world";
import type { EnglishVoice, Speech } from "./englishVoice";
import { synthesize } from "./speechVoice";

export const VOICES: Record<string, EnglishVoice> = {
  jasmine: { name: "slt", pace: 1.05 },
  kai: { name: "awb" },
  savage: { name: "rms", pace: 1.05 },
  quirky: { name: "slt", pitch: 215 },
  aarav: { name: "rms", pitch: 128, pace: 1.15 },
};
const MEN = ["liam", "noah", "leo", "finn"];

export function voiceOf(account: Account, tutor: string): EnglishVoice {
  const own = ownTutorsOf(account).find(({ key }) => key === tutor);
  if (own) return MEN.includes(own.avatarKey) ? { name: "rms", pitch: 115 } : { name: "slt", pitch: 185 };
  return VOICES[tutor] ?? { name: "slt" };
}

/** The rate of all speech in a conversation. */
export const TALK_RATE = 24_000;

/** One sentence after the other, so that the first is heard while the next is still being made. */
export async function* saySentences(account: Account, tutor: string, text: string) {
  const sentences = text.match(/[^.!?]+(?:[.!?]+["”]?|$)\s*/g) ?? [text];
  for (const [index, sentence] of sentences.entries()) {
    const spoken = await synthesize(sentence, "en", voiceOf(account, tutor));
    const speech = index === 0 ? withoutPauseBefore(spoken) : spoken;
    yield { ...speech, sentence, samples: toTalkRate(speech.samples) };
  }
}

/** Whoever waits for an answer hears it at once. */
function withoutPauseBefore({ samples, sampleRate, words, visemes }: Speech): Speech {
  const pause = Math.max(0, (words[0]?.ms ?? 0) - 20);
  const earlier = (ms: number) => Math.max(0, ms - pause);
  return {
    sampleRate,
    samples: samples.subarray(2 * Math.round((pause * sampleRate) / 1000)),
    words: words.map(({ start, ms, endMs }) => ({ start, ms: earlier(ms), endMs: earlier(endMs) })),
    visemes: visemes.map(({ ms, id }) => ({ ms: earlier(ms), id })),
  };
}

/** From 16 to 24 kHz. */
function toTalkRate(pcm: Buffer): Buffer {
  const count = pcm.length >> 1;
  const samples = Buffer.alloc(Math.floor(count * 1.5) * 2);
  for (let at = 0; at < samples.length / 2; at += 1) {
    const place = (at * 2) / 3;
    const before = Math.min(Math.floor(place), count - 1);
    const [a, b] = [pcm.readInt16LE(before * 2), pcm.readInt16LE(Math.min(before + 1, count - 1) * 2)];
    samples.writeInt16LE(Math.round(a + (b - a) * (place - before)), at * 2);
  }
  return samples;
}
