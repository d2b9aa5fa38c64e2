import { MINUTE } from "../days";
import { earn } from "../progress/day";
import { afterTalk } from "../talks/afterTalk";
import type { Account, World } from "../world";
import { type Conversation, conversationsOf } from "./conversationRecords";
import { profilesOf } from "./profiles";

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
  const said = conversation.rounds.map(({ userText, aiText }) => `${userText} ${aiText}`).join(" ");
  const { topics, ...written } = afterTalk(account, conversation.personaKey, said);
  Object.assign(conversation, written);
  remember(account, conversation.personaKey, topics, written.feedback.expression_items);
}

const MOST_MEMORIES = 5;

/** The latest first, in both languages side by side. */
function remember(
  account: Account,
  tutor: string,
  topics: { english: string; chinese: string }[],
  slips: { title: string }[],
) {
  const profiles = profilesOf(account);
  const {
    session_topics = [],
    session_topicsZh = [],
    weak_items = [],
    weak_itemsZh = [],
  } = profiles[tutor] ?? {};
  const latest = topics.toReversed();
  const titles = slips.map(({ title }) => title).filter((title) => !weak_items.includes(title));
  const isNew = (one: string) => !latest.some(({ english, chinese }) => [english, chinese].includes(one));
  profiles[tutor] = {
    ...profiles[tutor],
    session_topics: [...latest.map(({ english }) => english), ...session_topics.filter(isNew)].slice(
      0,
      MOST_MEMORIES,
    ),
    session_topicsZh: [...latest.map(({ chinese }) => chinese), ...session_topicsZh.filter(isNew)].slice(
      0,
      MOST_MEMORIES,
    ),
    weak_items: [...titles, ...weak_items].slice(0, MOST_MEMORIES),
    ...(weak_itemsZh.length > 0 && { weak_itemsZh: [...titles, ...weak_itemsZh].slice(0, MOST_MEMORIES) }),
  };
}
