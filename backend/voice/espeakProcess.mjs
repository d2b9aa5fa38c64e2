// The synthesiser of every language but English. It is under the GPL-3.0 and no part of the app or the backend.
// Takes { text, voice, rate } and answers { hasVoice, samples, sampleRate, events }.
import load from "@echogarden/espeak-ng-emscripten";
import { answerParent } from "./answerParent.mjs";

const loading = load().then(({ eSpeakNGWorker }) => new eSpeakNGWorker());

answerParent(async ({ text, voice, rate }) => {
  const synthesizer = await loading;
  if (synthesizer.set_voice(voice) !== 0) return { hasVoice: false };
  synthesizer.set_rate(rate);
  const pieces = [];
  const events = [];
  // Marked-up text would be obeyed; here it is only text.
  synthesizer.synthesize(text.replace(/[<>[\]]/g, " "), (samples, news) => {
    if (samples)
      pieces.push(Buffer.from(new Uint8Array(samples.buffer, samples.byteOffset, samples.byteLength)));
    events.push(...(news ?? []));
  });
  return { hasVoice: true, samples: Buffer.concat(pieces), sampleRate: synthesizer.get_samplerate(), events };
});
