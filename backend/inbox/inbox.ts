import type { FastifyInstance } from "fastify";
import { inOneLanguage } from "../bilingual";
import { DAY, dayFrom, dayOf, HOUR, momentOf } from "../days";
import { once, readContent } from "../library";
import { pastOf } from "../past";
import { friendsOf } from "../progress/friends";
import { readsChinese } from "../replies";
import { type Account, part, type World } from "../world";

interface Letter {
  id: string;
  title: string;
  titleZh: string;
  body: string;
  bodyZh: string;
}

interface Letters {
  /** so many days after it */
  afterSignUp: (Letter & { day: number })[];
  /** one a week, in turn */
  mondays: Letter[];
  /** The longest absence stands last. */
  afterAbsence: (Letter & { daysAway: number })[];
  friendJoined: Letter;
}

const MONDAY_MORNING = "08:00";

const letters = once(() => JSON.parse(readContent("inbox.json")) as Letters);

/** All other messages follow from what the account and its friends did, and from the clock. */
const inboxOf = (account: Account) =>
  part<{ lastVisit?: string; returns: { id: string; at: string }[]; readings: string[] }>(
    account,
    "inbox",
    () => ({ returns: [], readings: [] }),
  );

/** Notes that the learner is here. Whoever was away for long finds a message, which never came while they were. */
export function noteVisit(world: World, account: Account) {
  const inbox = inboxOf(account);
  const away = inbox.lastVisit ? world.now() - Date.parse(inbox.lastVisit) : 0;
  // Whatever changes is written to the disk: one note an hour will do.
  if (inbox.lastVisit && Math.abs(away) < HOUR) return;
  const at = new Date(world.now()).toISOString();
  const letter = letters().afterAbsence.findLast(({ daysAway }) => away >= daysAway * DAY);
  if (letter) inbox.returns.push({ id: letter.id, at });
  inbox.lastVisit = at;
}

/** The demo learner has not looked for some days. */
export function seedInbox(world: World, account: Account) {
  inboxOf(account).readings.push(pastOf(world, account).at({ daysAgo: 5, time: "08:00" }));
}

/** The latest first. */
function messagesOf(world: World, account: Account) {
  const { afterSignUp, afterAbsence, friendJoined } = letters();
  const { returns, readings } = inboxOf(account);
  const signedUp = Date.parse(account.createdAt);
  const sent = [
    ...afterSignUp.map((letter) => ({
      ...letter,
      createdAt: new Date(signedUp + letter.day * DAY).toISOString(),
    })),
    ...mondaysOf(world, account),
    ...returns.flatMap(({ id, at }) => {
      const letter = afterAbsence.find((one) => one.id === id);
      return letter ? [{ ...letter, id: `${id}-${at}`, createdAt: at }] : [];
    }),
    ...friendsOf(world, account).map(({ uid, name, joinedAt }) => ({
      ...friendJoined,
      id: `${friendJoined.id}-${uid}`,
      title: friendJoined.title.replace("{name}", () => name),
      titleZh: friendJoined.titleZh.replace("{name}", () => name),
      createdAt: joinedAt,
    })),
  ];
  return sent
    .filter(({ createdAt }) => Date.parse(createdAt) <= world.now())
    .sort((a, b) => b.createdAt.localeCompare(a.createdAt))
    .map((message) => ({ ...message, readAt: readings.find((at) => at >= message.createdAt) ?? null }));
}

function mondaysOf(world: World, account: Account) {
  const { mondays } = letters();
  const joined = dayOf(account, account.createdAt);
  const weekday = new Date(joined).getUTCDay();
  const found: (Letter & { createdAt: string })[] = [];
  for (let day = dayFrom(joined, (8 - weekday) % 7 || 7); ; day = dayFrom(day, 7)) {
    const at = momentOf(account, day, MONDAY_MORNING);
    const letter = mondays[found.length % mondays.length];
    if (!letter || at > world.now()) return found;
    found.push({ ...letter, id: `${letter.id}-${day}`, createdAt: new Date(at).toISOString() });
  }
}

export function inboxArea(app: FastifyInstance, world: World) {
  app.get<{ Querystring: { page?: string; size?: string } }>("/api/front/inbox/v1/messages", (request) => {
    const messages = messagesOf(world, world.signedIn(request));
    const page = Math.max(1, Number(request.query.page) || 1);
    const size = Math.max(1, Number(request.query.size) || 20);
    const list = messages
      .slice((page - 1) * size, page * size)
      .map(({ id, title, titleZh, body, bodyZh, createdAt, readAt }) => ({
        id,
        ...inOneLanguage({ title, titleZh, body, bodyZh }, readsChinese(request)),
        createdAt,
        readAt,
      }));
    return { list, total: messages.length, unreadCount: messages.filter(({ readAt }) => !readAt).length };
  });

  app.post("/api/front/inbox/v1/mark_read_all", (request) => {
    const account = world.signedIn(request);
    if (messagesOf(world, account).some(({ readAt }) => !readAt)) {
      inboxOf(account).readings.push(new Date(world.now()).toISOString());
    }
    return {};
  });
}
