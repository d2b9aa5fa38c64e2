import { useReadingPlayer } from "@/features/reading/listening/useReadingPlayer";
import { utf8ByteLength } from "@/features/reading/sentences";

/** Could read a page aloud, each line being a sentence. Tells which one is heard, or -1. */
export function usePagePlayer(texts: string[]): number {
  let byteStart = 0;
  const sentences = texts.map((text, index) => {
    const sentence = { index, text, tokens: [], byteStart };
    byteStart += utf8ByteLength(text) + 1;
    return sentence;
  });
  return useReadingPlayer(undefined, texts.join("\n"), sentences, "").currentSentence;
}
