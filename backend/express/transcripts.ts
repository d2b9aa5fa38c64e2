import { once, readContent } from "../library";
import { wordsOf } from "../talks/spokenWords";
import { createEar, isSpeech } from "../voice/ear";
import { asSentence, atHearingRate, hearWhole } from "../voice/hearing";
import { feedback } from "./feedback";
import { topics } from "./scenes";

/** Options of a rule, all as likely; without a likelihood the recogniser takes each for certain. */
const oneOf = (options: string[]) =>
  options.map((option) => `/${(1 / options.length).toFixed(5)}/ ${option}`).join(" | ");

/**
 * What learners may say about the offered topics: sentences with the slips that the feedback knows, and else pieces
 * of sentences in any order.
 */
const grammar = once(() => {
  const { pieces, ...lists } = JSON.parse(readContent("express", "speech.json")) as {
    pieces: string;
  } & Record<string, string[]>;
  const about = topics().flatMap(({ english }) => english.flatMap(wordsOf));
  const slips = feedback().slips.flatMap(({ said, corrected }) => [said, corrected]);
  const rules = {
    ...lists,
    noun: [...new Set([...(lists.noun ?? []), ...about])],
    sentence: [...new Set(slips.map((text) => wordsOf(text).join(" ")))],
  };
  return [
    ...Object.entries(rules).map(([name, options]) => `<${name}> = ${oneOf(options)};`),
    `<piece> = ${pieces};`,
    "<expected> = /1/ <sentence> | /0.0001/ <piece>+;",
  ].join(" ");
});

interface Recording {
  codec: string;
  sampleRate: number;
  /** One packet after the other, or all samples. */
  parts: Buffer[];
}

const NAMES = /\b(english|chinese|monday|sunday)\b/g;

/** Samples of 16 kHz. */
const FRAME = (16_000 / 50) * 2;
/** So many quiet frames end a sentence. */
const PAUSE = 18;

/** Parts a recording where the speaker pauses. */
function sentencesIn(samples: Buffer): Buffer[] {
  const sentences: Buffer[] = [];
  let start = 0;
  let quiet = 0;
  let isSpoken = false;
  const end = (at: number) => {
    if (isSpoken) sentences.push(samples.subarray(start, at));
    start = at;
    isSpoken = false;
  };
  for (let at = 0; at + FRAME <= samples.length; at += FRAME) {
    const speaks = isSpeech(samples.subarray(at, at + FRAME));
    quiet = speaks ? 0 : quiet + 1;
    isSpoken ||= speaks;
    if (quiet === PAUSE) end(at);
  }
  end(samples.length);
  return sentences;
}

/** What was said, in English; empty for anything else. */
export async function transcribe({ codec, sampleRate, parts }: Recording): Promise<string> {
  const ear = await createEar(codec, sampleRate);
  const samples = atHearingRate(Buffer.concat(parts.map((part) => ear.listen(part))), sampleRate);
  ear.close();
  const heard: string[] = [];
  for (const sentence of sentencesIn(samples)) {
    const { text } = await hearWhole(grammar(), sentence);
    if (text)
      heard.push(
        `${asSentence(text).replace(NAMES, (name) => name.charAt(0).toUpperCase() + name.slice(1))}.`,
      );
  }
  return heard.join(" ");
}
