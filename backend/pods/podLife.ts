import { DAY, HOUR } from "../days";
import { allLearners, firstMonday, type OtherLearner } from "../people/learners";
import { answers, newsOf } from "../people/news";
import { dice, nextStep, WEEK } from "../people/pace";
import { allBadges } from "../progress/badges";
import { companionsOf } from "../progress/friends";
import { eventsBetween } from "../progress/ledger";
import { allLevels } from "../progress/levels";
import type { World } from "../world";
import { newsOfAccount } from "./accountNews";
import { addCheer, allCheers, CHEER_XP } from "./cheerShelf";
import { allEvents, tell, tellJoined, writtenUntil } from "./podEvents";
import { accountsIn, allPods, isMember, learnersIn, type Pod } from "./podShelf";
import { countMessages } from "./stickers";

/** Whom a new pod finds by itself, and how fast. */
const NEWCOMERS = 4;
const FIRST_AFTER = 3 * HOUR;
const NEXT_AFTER = 30 * HOUR;
/** What is older is not answered any more. */
const STILL_NEWS = 3 * DAY;

const LEARNING_EVENTS = ["level_up", "badge_unlocked", "streak_milestone"];

/** Brings a pod up to this moment: who has found it, what its members have achieved, and whom they have cheered. */
export function liveOn(world: World, pod: Pod) {
  const [from, now] = [pod.toldUntil, world.now()];
  if (now <= from) return;
  pod.toldUntil = now;
  welcomeOthers(world, pod);
  tellNews(world, pod, from, now);
  cheerAccounts(world, pod);
}

/** When a learner is back in the app after a moment of the clock. */
function comesBack(world: World, learner: OtherLearner, after: number): number | undefined {
  const first = firstMonday(world);
  const step = nextStep(learner, after - first, world.now() - first);
  return step && step.at + first;
}

/** The owner's friends come first. */
function welcomeOthers(world: World, pod: Pod) {
  const { madeAt } = pod;
  const owner = accountsIn(world, pod).find(({ uid }) => uid === pod.owner);
  if (madeAt === undefined || !owner) return;
  const friends = companionsOf(owner).invitees.map(({ uid }) => uid);
  const hasBeenHere = ({ uid }: OtherLearner) =>
    allEvents(world).some(({ podId, actorUid }) => podId === pod.id && actorUid === uid);
  const order = ({ uid }: OtherLearner) => (friends.includes(uid) ? 0 : 1 + dice(`${uid}/${pod.id}`)());
  const isFree = ({ uid }: OtherLearner) => !allPods(world).some((one) => isMember(one, uid));

  for (let place = allLearners().filter(hasBeenHere).length; place < NEWCOMERS; place += 1) {
    const [next] = allLearners()
      .filter((learner) => isFree(learner) && !hasBeenHere(learner))
      .sort((a, b) => order(a) - order(b));
    const at = next && comesBack(world, next, madeAt + FIRST_AFTER + place * NEXT_AFTER);
    if (!at || pod.members.length >= pod.maxMembers) return;
    pod.members.push({ uid: next.uid, since: at });
    tellJoined(world, pod, next.uid, { at });
  }
}

function tellNews(world: World, pod: Pod, from: number, to: number) {
  const first = firstMonday(world);
  const accounts = accountsIn(world, pod);
  // A week's total begins with the week.
  const guests = accounts.flatMap((account) =>
    eventsBetween(account, from - WEEK, to).map(({ at, xp }) => ({ at: Date.parse(at) - first, miles: xp })),
  );
  const { milestones } = pod;
  const rules = { levels: allLevels(), badgeLines: allBadges() };
  const others = newsOf(
    { members: learnersIn(world, pod), milestones, guests },
    from - first,
    to - first,
    rules,
  )
    .map((news) => ({ ...news, at: news.at + first }))
    .filter(({ eventType, at }) => eventType === "pod_milestone" || at > writtenUntil(world));
  const own = accounts.flatMap((account) => newsOfAccount(world, account, from, to));

  /** Who leaves takes their miles along, and a total may be passed again. */
  const isKnown = ({ payload, at }: (typeof others)[number]) =>
    allEvents(world).some(
      (event) =>
        event.podId === pod.id &&
        event.eventType === "pod_milestone" &&
        JSON.stringify(event.payload) === JSON.stringify(payload) &&
        Math.floor((event.at - first) / WEEK) === Math.floor((at - first) / WEEK),
    );
  for (const news of [...others, ...own]) {
    if (news.eventType !== "pod_milestone" || !isKnown(news)) tell(world, pod, news);
  }
}

/** Some members cheer an account for its news, and some of those whom it has cheered cheer it back. */
function cheerAccounts(world: World, pod: Pod) {
  const learners = learnersIn(world, pod);
  const uids = accountsIn(world, pod).map(({ uid }) => uid);
  const isRecent = ({ at }: { at: number }) => at > world.now() - STILL_NEWS && at <= world.now();
  const news = allEvents(world)
    .filter(({ podId, eventType }) => podId === pod.id && LEARNING_EVENTS.includes(eventType))
    .map(({ actorUid: uid, at }) => ({ uid, at, by: learners }));
  const cheers = allCheers(world)
    .filter(({ podId }) => podId === pod.id)
    .map(({ from: uid, to, at }) => ({ uid, at, by: learners.filter((learner) => learner.uid === to) }));

  for (const { uid, at: since, by } of [...news, ...cheers].filter(isRecent)) {
    if (!uids.includes(uid)) continue;
    for (const learner of by) {
      const at = comesBack(world, learner, since);
      const hasCheered = allCheers(world).some(
        (cheer) => cheer.from === learner.uid && cheer.to === uid && Math.abs(cheer.at - Number(at)) < DAY,
      );
      const first = firstMonday(world);
      const isMoved = answers(learner, { actorUid: uid, at: since - first }, world.now() - first);
      if (!at || hasCheered || !isMoved) continue;
      const { tone } = learner.cheers;
      const place = Math.floor(dice(`${learner.uid}/${since}`)() * countMessages(tone));
      const sticker = `${tone}:${place}`;
      addCheer(world, { podId: pod.id, from: learner.uid, to: uid, sticker, at, xp: CHEER_XP });
    }
  }
}
