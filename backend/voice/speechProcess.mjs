// The speech synthesiser, in a process of its own: it is under the GPL-3.0 and no part of the app or the backend.
// Takes { id, text, voice, rate } and answers { id, hasVoice, samples, sampleRate, events }.
import load from "@echogarden/espeak-ng-emscripten";

const loading = load().then(({ eSpeakNGWorker }) => new eSpeakNGWorker());

function synthesize(synthesizer, { text, voice, rate }) {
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
}

process.on("message", async (request) => {
  const synthesizer = await loading;
  const answer = { id: request.id, ...synthesize(synthesizer, request) };
  // Whoever asked may be gone by now.
  process.send(answer, () => {});
});
process.on("disconnect", () => process.exit());
