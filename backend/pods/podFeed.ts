import type { FastifyInstance, FastifyRequest } from "fastify";
import { findPerson } from "../people/persons";
import { fields, Refusal, readsChinese, record } from "../replies";
import { type Account, part, type World } from "../world";
import { allEvents, type PodEvent, type Reaction, reactionsTo } from "./podEvents";
import { liveOn } from "./podLife";
import { findPod, isMember, type Pod } from "./podShelf";

const PAGE = 10;
/** What members may keep to themselves. */
const PRIVATE_EVENTS = ["level_up", "badge_unlocked"];

const privacyOf = (account: Account) => part(account, "podPrivacy", () => ({ optOut: false }));

/** Titles come in English and Chinese. Of the two, the app would show the Chinese one to whoever reads neither. */
function payloadFor(request: FastifyRequest, { payload }: PodEvent) {
  if (readsChinese(request)) return payload;
  const inEnglish = Object.entries(payload).map(([name, value]) => [
    name,
    name.endsWith("I18n") ? { en: record(value).en } : value,
  ]);
  return Object.fromEntries(inEnglish);
}

export function podFeedArea(app: FastifyInstance, world: World) {
  function isShown({ eventType, actorUid, at }: PodEvent) {
    const account = world.accounts.find(({ uid }) => uid === actorUid);
    const isKept = account && privacyOf(account).optOut && PRIVATE_EVENTS.includes(eventType);
    return at <= world.now() && !isKept;
  }

  function reactionState(account: Account, pod: Pod, event: PodEvent) {
    const reactions = reactionsTo(world, pod, event);
    const count = (kind: Reaction) => Object.values(reactions).filter((one) => one === kind).length;
    return {
      heartCount: count("heart"),
      fireCount: count("fire"),
      myReaction: event.reactions[account.uid] ?? null,
    };
  }

  /** `cursor` is the moment that the page before has come to. */
  app.get("/api/front/pod/v1/pods/:id/feed", (request) => {
    const account = world.signedIn(request);
    const { cursor = "0" } = request.query as { cursor?: string };
    const pod = findPod(world, (request.params as { id: string }).id);
    if (!pod || !isMember(pod, account.uid)) throw notThere();
    liveOn(world, pod);
    const before = Number(cursor) || Number.POSITIVE_INFINITY;
    const events = allEvents(world)
      .filter((event) => event.podId === pod.id && event.at < before && isShown(event))
      .sort((a, b) => b.at - a.at || b.id - a.id);
    // What happened in one moment stays on one page.
    const end = events[PAGE - 1]?.at ?? 0;
    const items = events
      .filter(({ at }) => at >= end)
      .map((event) => ({
        id: event.id,
        eventType: event.eventType,
        actorUid: event.actorUid,
        actorName: findPerson(world, event.actorUid)?.name ?? event.actorName,
        createdAt: new Date(event.at).toISOString(),
        payload: payloadFor(request, event),
        icon: event.icon,
        iconColor: event.iconColor,
        ...reactionState(account, pod, event),
      }));
    const { optOut: feedOptOut } = privacyOf(account);
    return { items, nextCursor: items.length < events.length ? end : 0, feedOptOut };
  });

  app.post("/api/front/pod/v1/feed/events/:id/react", (request) => {
    const account = world.signedIn(request);
    const { reaction } = fields(request);
    const { id } = request.params as { id: string };
    const event = allEvents(world).find((one) => String(one.id) === id);
    const pod = findPod(world, event?.podId);
    if (!event || !pod || !isMember(pod, account.uid) || !isShown(event)) throw notThere();
    if (reaction !== "heart" && reaction !== "fire") {
      throw new Refusal("There is no such reaction.", "没有这种回应。");
    }
    // The same once more takes it back.
    if (event.reactions[account.uid] === reaction) delete event.reactions[account.uid];
    else event.reactions[account.uid] = reaction;
    return { eventId: event.id, ...reactionState(account, pod, event) };
  });

  app.put("/api/front/pod/v1/feed/privacy", (request) => {
    privacyOf(world.signedIn(request)).optOut = fields(request).optOut === true;
    return {};
  });
}

const notThere = () => new Refusal("You are not in this pod.", "你不在这个沃群里。", { status: 404 });
