import { MINUTE } from "../days";
import { earn } from "../progress/day";
import { afterTalk } from "../talks/afterTalk";
import { type Account, part, type World } from "../world";

interface Round {
  id: number;
  /** its place among all rounds with this tutor */
  roundSeq: number;
  turnId: string;
  userText: string;
  aiText: string;
  createdAt: string;
  /** the name of what was heard of the tutor */
  sound?: string;
}

/** What was said, and what the tutor wrote about it afterwards. */
export interface Conversation {
  sessionId: string;
  /** of its summary */
  id: number;
  personaKey: string;
  mode: "practice" | "realtime";
  startedAt: string;
  /** Without it, it still goes on. */
  endedAt?: string;
  rounds: Round[];
  summary: string;
  summaryZh?: string;
  feedback?: object;
  /** The plan whose lesson it was. */
  planId?: number;
}

/** The oldest first. */
export const conversationsOf = (account: Account) => part<Conversation[]>(account, "conversations", () => []);

export function beginConversation(
  world: World,
  account: Account,
  personaKey: string,
  mode: Conversation["mode"],
): Conversation {
  for (const open of conversationsOf(account)) if (!open.endedAt) endConversation(world, account, open);
  const conversation: Conversation = {
    sessionId: `vs${world.nextId()}`,
    id: world.nextId(),
    personaKey,
    mode,
    startedAt: new Date(world.now()).toISOString(),
    rounds: [],
    summary: "",
  };
  conversationsOf(account).push(conversation);
  return conversation;
}

/** Rounds stand in the order in which they begin. One that is broken off ends later than the next one begins. */
export function beginRound(
  world: World,
  account: Account,
  conversation: Conversation,
  said: Pick<Round, "turnId" | "userText" | "aiText">,
): Round {
  const before = conversationsOf(account)
    .filter(({ personaKey }) => personaKey === conversation.personaKey)
    .flatMap(({ rounds }) => rounds.map(({ roundSeq }) => roundSeq));
  const round: Round = {
    id: world.nextId(),
    roundSeq: Math.max(0, ...before) + 1,
    ...said,
    createdAt: new Date(world.now()).toISOString(),
  };
  conversation.rounds.push(round);
  return round;
}

export const soundOf = ({ id }: Round) => `${id}.pcm`;

export function keepSound(world: World, round: Round, sound: Buffer) {
  round.sound = soundOf(round);
  world.blobs.write(`round-${round.sound}`, sound);
}

/** Nothing came of it. */
export function dropRound({ rounds }: Conversation, round: Round) {
  const place = rounds.indexOf(round);
  if (place >= 0) rounds.splice(place, 1);
}

/** The minutes count for the day, and the tutor writes about it. */
export function endConversation(world: World, account: Account, conversation: Conversation) {
  conversation.endedAt = new Date(world.now()).toISOString();
  if (!conversation.rounds.some(({ userText }) => userText)) return;
  // Up to the last round: an app that was closed ends its conversation only when the next one begins.
  const lastRound = Date.parse(conversation.rounds.at(-1)?.createdAt ?? conversation.startedAt);
  const minutes = Math.round((lastRound - Date.parse(conversation.startedAt)) / MINUTE);
  earn(world, account, "gam_voice_session_done", { units: Math.max(1, minutes) });
  Object.assign(conversation, afterTalk(account, conversation.personaKey));
}
