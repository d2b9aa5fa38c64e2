import { EventEmitter } from "node:events";
import type { WebSocket } from "ws";
import { soundAlikes } from "../../backend/dictionary/soundAlikes";
import { expectationAt } from "../../backend/talks/expected";
import { everyStep } from "../../backend/talks/scripts";
import { plainWords } from "../../backend/talks/spokenWords";
import type { EnglishVoice } from "../../backend/voice/englishVoice";
import type { Expectation } from "../../backend/voice/freeSpeech";
import { recognize } from "../../backend/voice/recognition";
import { synthesize } from "../../backend/voice/speechVoice";
import { allPacks } from "../../backend/wordsnap/packs";

const VOICES: EnglishVoice["name"][] = ["slt", "rms"];
const BYTES_PER_MS = 32;
const PIECE = 100 * BYTES_PER_MS;
/** Nobody speaks as soon as the microphone opens. */
const BEFORE = Buffer.alloc(500 * BYTES_PER_MS);
const SILENCE = Buffer.alloc(2000 * BYTES_PER_MS);
const NOISE = Buffer.from(
  Int16Array.from({ length: 32_000 }, (_, at) => 1500 * Math.sin(at * at) + 1500 * Math.sin(at / 9)).buffer,
);

/** What one utterance has shown. `wrong` was not to be taken for the answer. */
export interface Trial {
  kind: "answer" | "word" | "wrong";
  isGood: boolean;
  story: string;
}

type Final = { text: string; decision?: string };

/** Plays a sound to the recogniser as the app's microphone does. */
function hear(sound: Buffer, talk: Expectation, hints?: object): Promise<Final> {
  const socket = new EventEmitter();
  const tell = (message: object) => socket.emit("message", JSON.stringify(message), false);
  return new Promise((resolve, reject) => {
    Object.assign(socket, {
      send(json: string) {
        const message = JSON.parse(json);
        if (message.type !== "final") return;
        socket.emit("close");
        resolve(message);
      },
      close: (_: number, reason: string) => reject(new Error(reason)),
    });
    recognize(socket as unknown as WebSocket, "", { take: () => undefined, keep() {} }, talk);
    tell({ type: "config", codec: "pcm", sampleRate: 16_000 });
    if (hints) tell({ type: "utterance_config", ...hints });
    for (let at = 0; at < sound.length; at += PIECE)
      socket.emit("message", sound.subarray(at, at + PIECE), true);
    tell({ type: "finalize" });
  });
}

const say = async (text: string, name: EnglishVoice["name"]) =>
  Buffer.concat([BEFORE, (await synthesize(text, "en", { name, pace: 1.1 })).samples]);

const answers = () =>
  everyStep().flatMap(({ script, step }) =>
    (step.suggest ?? []).map((text) => async (voice: EnglishVoice["name"]): Promise<Trial[]> => {
      const heard = await hear(
        await say(text, voice),
        expectationAt(() => ({ script, step })),
      );
      const isGood = plainWords(heard.text).join(" ") === plainWords(text).join(" ");
      return [{ kind: "answer", isGood, story: `“${text}” (${voice}) was heard as “${heard.text}”` }];
    }),
  );

const NO_TALK: Expectation = {
  expected: () => "",
  wasExpected: () => false,
  suggested: () => [],
  likely: () => "",
};

const words = () =>
  allPacks().flatMap(({ items }) =>
    items.map((item) => async (voice: EnglishVoice["name"]): Promise<Trial[]> => {
      const [word = "", ...synonyms] = item.answers.map(({ text }) => text);
      const accepts = [
        ...synonyms,
        ...item.answers.flatMap(({ aliases }) => aliases.map(({ value }) => value)),
      ];
      const candidates = items.flatMap((one) => one.answers.map(({ text }) => text));
      const isTaken = async (sound: Buffer) =>
        (await hear(sound, NO_TALK, { expectedAnswer: word, accepts, candidates })).decision === "correct";
      const others = items.flatMap((one) => (one === item ? [] : (one.answers[0]?.text ?? [])));
      const wrong = [...soundAlikes(word), ...others].filter((one) => !accepts.includes(one));
      const trials: Trial[] = [
        {
          kind: "word",
          isGood: await isTaken(await say(word, voice)),
          story: `“${word}” (${voice}) was refused`,
        },
      ];
      const tryWrong = async (name: string, sound: Buffer) =>
        trials.push({
          kind: "wrong",
          isGood: !(await isTaken(sound)),
          story: `${name} (${voice}) was taken for “${word}”`,
        });
      for (const one of wrong) await tryWrong(`“${one}”`, await say(one, voice));
      await tryWrong("Silence", SILENCE);
      await tryWrong("Noise", NOISE);
      return trials;
    }),
  );

/** Every so many-th answer and word, of which this is the share of one process. */
async function hearShare(share: number, shares: number) {
  const trials: Trial[] = [];
  const mine = [...words(), ...answers()].filter((_, at) => at % shares === share);
  for (const listen of mine) for (const voice of VOICES) trials.push(...(await listen(voice)));
  process.send?.(trials, () => process.exit());
}

// Ends with whoever has started it, and waits for the recogniser until then.
process.on("disconnect", () => process.exit(1));
const [share, shares] = process.argv.slice(2).map(Number);
hearShare(share ?? 0, shares ?? 1);
