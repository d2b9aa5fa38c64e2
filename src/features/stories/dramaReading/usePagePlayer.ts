import { useReadingPlayer } from "@/features/articles/reading/listening/useReadingPlayer";
import { utf8ByteLength } from "@/features/articles/reading/sentences";

/** Could read a page aloud, each line being a sentence. Tells which one is heard, or -1. */
export const usePagePlayer = (texts: string[]): number =>
  useReadingPlayer(undefined, texts.join("\n"), sentencesOf(texts), "").currentSentence;

function sentencesOf(texts: string[]) {
  let byteStart = 0;
  return texts.map((text, index) => {
    const sentence = { index, text, tokens: [], byteStart };
    byteStart += utf8ByteLength(text) + 1;
    return sentence;
  });
}
