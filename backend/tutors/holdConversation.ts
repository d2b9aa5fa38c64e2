import { MINUTE } from "../days";
import { earn } from "../progress/day";
import { afterTalk } from "../talks/afterTalk";
import type { Account, World } from "../world";
import { type Conversation, conversationsOf } from "./conversationRecords";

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
