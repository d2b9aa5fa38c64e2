// The studio in which the tutors sit for their pictures. It runs in the browser that takes them.
import { createFigure } from "../src/avatarPage/figure/figure";
import { figureMarkup } from "../src/avatarPage/figure/markup";
import type { TimedWord } from "../src/avatarPage/lipSync/lipSync";
import { TurnSpeech } from "../src/avatarPage/lipSync/turnSpeech";
import type { Mood, MoodName } from "../src/avatarPage/moods";
import { aarav } from "../src/avatarPage/tutors/aarav";
import { emma } from "../src/avatarPage/tutors/emma";
import { finn } from "../src/avatarPage/tutors/finn";
import { jasmine } from "../src/avatarPage/tutors/jasmine";
import { kai } from "../src/avatarPage/tutors/kai";
import { leo } from "../src/avatarPage/tutors/leo";
import { liam } from "../src/avatarPage/tutors/liam";
import { luna } from "../src/avatarPage/tutors/luna";
import { mia } from "../src/avatarPage/tutors/mia";
import { noah } from "../src/avatarPage/tutors/noah";
import { quirky } from "../src/avatarPage/tutors/quirky";
import { savage } from "../src/avatarPage/tutors/savage";
import type { Tutor } from "../src/avatarPage/tutors/tutor";
import { zoe } from "../src/avatarPage/tutors/zoe";

const TUTORS = { aarav, emma, finn, jasmine, kai, leo, liam, luna, mia, noah, quirky, savage, zoe };

export type TutorId = keyof typeof TUTORS;

export interface Sitting {
  tutor: TutorId;
  mood: MoodName;
  /** what is different from the tutor's own way to show this mood */
  change?: Mood;
  /** seconds since the mood, and the words, began */
  after?: number;
  words?: TimedWord[];
  /** The mouth is open, and nothing else is different. */
  saysAh?: boolean;
  /** a head on its disc, which is shown so small that its lines are thicker */
  isPortrait?: boolean;
}

const SETTLED_S = 3.6;
const STEP_S = 1 / 60;
const AH = { id: 2, t: 0 };
/** So long a mouth takes to open, which the head does not notice. */
const OPENING_S = 0.15;

const figure = (tutor: Tutor) =>
  `<svg viewBox="0 0 400 500" preserveAspectRatio="xMidYMax">${figureMarkup(tutor)}</svg>`;

/** The figure is cut by the lower half of the disc and stands out above the upper one. */
const portrait = (tutor: Tutor) => `
  <style>svg g { --line: 8px } svg use { --line: 13px !important } [stroke-width="6"] { stroke-width: 8px }</style>
  <svg viewBox="44 8 312 312">
    <clipPath id="disc"><path d="M0 -40H400V164H356A156 156 0 0 1 44 164H0Z"/></clipPath>
    <circle cx="200" cy="164" r="156" fill="${tutor.tone}"/>
    <g clip-path="url(#disc)">${figureMarkup({ ...tutor, low: 0 })}</g>
  </svg>`;

function sit({
  tutor: id,
  mood,
  change,
  after = 0.8,
  words = [],
  saysAh = false,
  isPortrait = false,
}: Sitting) {
  const own = TUTORS[id];
  const still: Mood = { ...change, wander: 0, ...(isPortrait && { arm: 0 }) };
  const tutor: Tutor = {
    ...own,
    // Who sits for a picture looks at it with open eyes.
    move: { ...own.move, blink: 1e6 },
    moods: { ...own.moods, idle: { ...own.moods.idle, wander: 0 }, [mood]: { ...own.moods[mood], ...still } },
  };
  document.body.innerHTML = isPortrait ? portrait(tutor) : figure(tutor);
  const speech = new TurnSpeech();
  speech.input = saysAh ? "visemes" : "wordTimings";
  if (saysAh) speech.addViseme(AH);
  for (const word of words) speech.addWord(word);
  const { advance, draw } = createFigure(document.body, tutor, speech, false);
  advance(SETTLED_S, { mood: "idle", level: 0, soundMs: 0, isSpeaking: false });
  const moment = { mood, level: 0, soundMs: 0, isSpeaking: words.length > 0 };
  for (let at = 0; at < after; at += STEP_S) {
    if (saysAh) moment.isSpeaking = at > after - OPENING_S;
    else moment.soundMs = at * 1000;
    advance(STEP_S, moment);
  }
  draw(moment);
}

Object.assign(globalThis, { sit });
