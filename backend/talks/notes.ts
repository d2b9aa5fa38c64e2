import { type Account, part } from "../world";
import type { Talk } from "./saying";
import type { Script, Step } from "./scripts";
import { fill } from "./wording";

interface Sentence {
  english: string;
  chinese: string;
}

/** What a tutor writes down during a conversation, which may be several talks. */
export interface Notes {
  scripts: string[];
  /** a sentence for each step that was answered */
  told: Sentence[];
  topics: Sentence[];
  /** the steps of lessons that were answered */
  steps: string[];
  slips: { script: string; id: string; said: string }[];
  /** Danger or grief came up. */
  isSad?: boolean;
  planId?: number;
  lessonId?: number;
}

/** By tutor. */
export const allNotes = (account: Account) => part<Record<string, Notes>>(account, "talkNotes", () => ({}));

const blank = (): Notes => ({ scripts: [], told: [], topics: [], steps: [], slips: [] });

export function notesOf(account: Account, tutor: string): Notes {
  const known = allNotes(account);
  known[tutor] ??= blank();
  return known[tutor];
}

/** The next conversation begins with an empty page. */
export function takeNotes(account: Account, tutor: string): Notes {
  const taken = notesOf(account, tutor);
  delete allNotes(account)[tutor];
  return taken;
}

function addOnce<T>(list: T[], item: T) {
  const text = JSON.stringify(item);
  if (!list.some((known) => JSON.stringify(known) === text)) list.push(item);
}

/** The learner has answered a step. */
export function noteStep(account: Account, talk: Talk, script: Script, step: Step) {
  const page = notesOf(account, talk.tutor);
  addOnce(page.scripts, script.id);
  addOnce(page.steps, `${script.id} ${step.id}`);
  if (talk.lessonId) Object.assign(page, { planId: talk.planId, lessonId: talk.lessonId });
  if (step.told)
    addOnce(page.told, { english: fill(talk, step.told), chinese: fill(talk, step.toldZh ?? step.told) });
  const topic = talk.lessonId ? script.name : step.topic;
  const topicZh = talk.lessonId ? script.nameZh : step.topicZh;
  if (topic) addOnce(page.topics, { english: fill(talk, topic), chinese: fill(talk, topicZh ?? topic) });
}
