import { writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { wavFile } from "../../backend/voice/sounds";
import { synthesize } from "../../backend/voice/speechVoice";

const SENTENCE = "We went to the lake and had a picnic there, and my sister made the tea.";
const PAUSE_SECONDS = 1.5;

/** A sound file of somebody who speaks and then waits for an answer. */
export async function recordVoice(): Promise<string> {
  const { samples, sampleRate } = await synthesize(SENTENCE, "en");
  const pause = Buffer.alloc(Math.round(sampleRate * PAUSE_SECONDS) * 2);
  const file = join(tmpdir(), `voice-${process.pid}.wav`);
  writeFileSync(file, wavFile(Buffer.concat([samples, pause]), sampleRate));
  return file;
}
