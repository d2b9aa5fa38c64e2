// Lets the tutors of the showcase say their lines: the sounds in backend/content/showcase, and what is said when in
// src/assets/tutor-stage/showcase.json. Needs ffmpeg, and the posters of filmTutors.ts. After a change of a line:
//   npx tsx scripts/recordTutors.ts
import { execFileSync } from "node:child_process";
import { createHash } from "node:crypto";
import { mkdirSync, readFileSync, writeFileSync } from "node:fs";
import type { SpokenWord } from "../backend/voice/englishVoice";
import { synthesize } from "../backend/voice/speechVoice";
import { VOICES } from "../backend/voice/tutorVoice";

const FOLDER = "backend/content/showcase/v1";
const MANIFEST = "src/assets/tutor-stage/showcase.json";
const TEXTS: Record<string, string> = JSON.parse(readFileSync("src/i18n/locales/en.json", "utf8"));

const TUTORS = [
  { id: "savage", name: "Savage", voice: "us_m", intensity: 1 },
  { id: "quirky", name: "Quirky", voice: "us_f", intensity: 1.2 },
  { id: "jasmine", name: "Jasmine", voice: "us_f", intensity: 1 },
  { id: "kai", name: "Kai", voice: "uk_m", intensity: 0.75 },
  { id: "aarav", name: "Aarav", voice: "in_m", intensity: 1, soon: true },
];
const LINES = ["greet", "wow", "comfort", "correct", "twister", "sig"];

const FIRST_WORD_MS = 450;
const REST_MS = 1100;
const FRAMES_A_SECOND = 30;
/** All tutors are equally loud, and nobody's voice breaks. */
const LOUDNESS = 2800;
const LOUDEST = 31_000;

const digest = (bytes: Buffer) => createHash("sha256").update(bytes).digest("hex");
const bySize = (path: (resolution: number) => string) => ({ 720: path(720), 1080: path(1080) });

interface TimedWord {
  text: string;
  t: number;
  d: number;
}

/** The words between the spaces of a text; a dash that stands alone belongs to the word before it. */
function timedWords(text: string, spoken: SpokenWord[], delay: number): TimedWord[] {
  const words: TimedWord[] = [];
  for (const { 0: word, index } of text.matchAll(/\S+(?: [-–—]+(?= ))?/g)) {
    const parts = spoken.filter(({ start }) => start >= index && start < index + word.length);
    const [first, last, before] = [parts[0], parts.at(-1), words.at(-1)];
    if (first && last) {
      words.push({ text: word, t: Math.round(first.ms + delay), d: Math.round(last.endMs - first.ms) });
    } else if (before) {
      // The voice has drawn two words together.
      const half = Math.round(before.d / 2);
      words.push({ text: word, t: before.t + half, d: before.d - half });
      before.d = half;
    }
  }
  return words;
}

function evenOut(samples: Buffer): Buffer {
  const values = new Int16Array(samples.buffer, samples.byteOffset, samples.length >> 1);
  const heard = values.filter((value) => Math.abs(value) > 300);
  const loudness = Math.sqrt(heard.reduce((sum, value) => sum + value ** 2, 0) / heard.length);
  const peak = values.reduce((most, value) => Math.max(most, Math.abs(value)), 0);
  const gain = Math.min(LOUDNESS / loudness, LOUDEST / peak);
  return Buffer.from(values.map((value) => Math.round(value * gain)).buffer);
}

/** A sound of exactly this length, which begins after a pause, or before it. */
function place(samples: Buffer, sampleRate: number, delay: number, ms: number): Buffer {
  const bytes = (time: number) => Math.round((time / 1000) * sampleRate) * 2;
  const film = Buffer.alloc(bytes(ms));
  samples.subarray(Math.max(0, bytes(-delay))).copy(film, Math.max(0, bytes(delay)));
  return film;
}

async function record({ id, intensity }: (typeof TUTORS)[number], line: string, sha256: string) {
  const text = TEXTS[`landing_tutor_demo_line_${line === "sig" ? `sig_${id}` : line}`] ?? "";
  const speech = await synthesize(text, "en", VOICES[id]);
  const delay = FIRST_WORD_MS - (speech.words[0]?.ms ?? 0);
  const words = timedWords(text, speech.words, delay);
  const end = Math.max(...words.map(({ t, d }) => t + d));
  const ms = Math.round((Math.ceil(((end + REST_MS) / 1000) * FRAMES_A_SECOND) / FRAMES_A_SECOND) * 1000);
  const path = (resolution: number) => `clips/${id}/${line}-${resolution}.mp4`;
  const file = `${FOLDER}/${path(720)}`;
  const from = `-f s16le -ar ${speech.sampleRate} -ac 1 -i -`.split(" ");
  const to = "-c:a aac -b:a 48k -ar 24000 -map_metadata -1 -fflags +bitexact -movflags +faststart".split(" ");
  execFileSync("ffmpeg", ["-y", "-loglevel", "error", ...from, ...to, file], {
    input: place(evenOut(speech.samples), speech.sampleRate, delay, ms),
  });
  const source = {
    archive: digest(readFileSync(file)).slice(0, 12),
    seed: 0,
    sha256,
    bodyPlan: "llm",
    intensity,
  };
  return { video: bySize(path), ms, text, words, source };
}

async function recordAll() {
  const clips: Record<string, unknown> = {};
  const tutors = [];
  for (const tutor of TUTORS) {
    const { id, name, voice, soon = false } = tutor;
    mkdirSync(`${FOLDER}/clips/${id}`, { recursive: true });
    const poster = bySize((resolution) => `tutors/${id}/poster-${resolution}.jpg`);
    const sha256 = digest(readFileSync(`${FOLDER}/${poster[720]}`));
    const idle = { ...bySize((resolution) => `tutors/${id}/idle-${resolution}.mp4`), ms: 8000 };
    tutors.push({ id, name, soon, voice, poster, thumb: `tutors/${id}/thumb.jpg`, idle, seed: 0, sha256 });
    for (const line of LINES) clips[`${id}/${line}`] = await record(tutor, line, sha256);
  }
  const manifest = { version: "v1", created: new Date().toISOString(), lines: LINES, tutors, clips };
  // A clip on each line.
  writeFileSync(MANIFEST, `${JSON.stringify(manifest).replaceAll(/("\w+\/\w+":\{"video")/g, "\n$1")}\n`);
}

// The voice alone keeps no program running.
setInterval(() => {}, 1000);
recordAll().then(() => process.exit());
