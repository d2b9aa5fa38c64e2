import type { FastifyInstance } from "fastify";
import { allLearners, firstMonday, weekStart } from "../people/learners";
import { earned, totals, WEEK } from "../people/pace";
import { isCheeredToday } from "../pods/cheerShelf";
import { sharedPod } from "../pods/podShelf";
import { ok, Refusal, readsChinese } from "../replies";
import { currentSpace } from "../settings/learningSpaces";
import { knownWords } from "../words/wordShelf";
import type { Account, World } from "../world";
import { friendsOf, inviterOf } from "./friends";
import { eventsOf, xpBetween } from "./ledger";
import { levelByMiles, levelOf, titleOf } from "./levels";
import { metricOf } from "./metrics";

const TOP = 10;
const AROUND = 2;

interface Standing {
  uid: string;
  name: string;
  avatar: string;
  /** Counted for those who are shown: it takes all that they ever did. */
  level: () => number;
  value: number;
  /** Of two equals, the one who was there first leads. */
  lastAt: number;
}

type Category = "weekly_xp" | "mastered_words" | "vocabulary";
const CATEGORIES = ["weekly_xp", "mastered_words", "vocabulary"];

/** How everybody stands in a week, the accounts of this backend among the other learners. */
function standings(world: World, category: Category, start = weekStart(world)): Standing[] {
  const first = firstMonday(world);
  const end = Math.min(world.now(), start + WEEK - 1);
  const others = allLearners().map((learner): Standing => {
    const { miles, mastered, lastAt } = earned(learner, start - first, end - first);
    const all = () => totals(learner, end - first);
    return {
      uid: learner.uid,
      name: learner.name,
      avatar: "",
      level: () => levelByMiles(all().miles).level,
      value: category === "vocabulary" ? all().vocabulary : category === "weekly_xp" ? miles : mastered,
      lastAt: lastAt + first,
    };
  });
  const accounts = world.accounts.map((account): Standing => {
    const { uid, name, avatar } = account;
    const values = {
      weekly_xp: xpBetween(account, start, end),
      mastered_words: masteredSince(world, account, start),
      vocabulary: metricOf(world, account, "VOCABULARY_TOTAL"),
    };
    const lastAt = Date.parse(eventsOf(account).at(-1)?.at ?? account.createdAt);
    return { uid, name, avatar, level: () => levelOf(world, account).level, value: values[category], lastAt };
  });
  return [...others, ...accounts]
    .filter(({ value }) => value > 0)
    .sort((a, b) => b.value - a.value || a.lastAt - b.lastAt);
}

/** By the miles of a week; 0 without any. */
export const placeInWeek = (world: World, { uid }: Account, start: number) =>
  standings(world, "weekly_xp", start).findIndex((one) => one.uid === uid) + 1;

const masteredSince = (world: World, account: Account, start: number) =>
  knownWords(world, account).filter(
    ({ status, review }) => status === "mastered" && review && Date.parse(review.last) >= start,
  ).length;

export function boardsArea(app: FastifyInstance, world: World) {
  app.get("/compat/api/v1/user/gamification/leaderboard", (request) => {
    const account = world.signedIn(request);
    const { category = "weekly_xp" } = request.query as { category?: string };
    if (!CATEGORIES.includes(category)) throw new Refusal("There is no such board.", "没有这个排行榜。");
    const board = standings(world, category as Category);
    const inviter = inviterOf(world, account);
    const friends = friendsOf(world, account);

    const entry = (standing: Standing) => {
      const { uid, name, avatar, value } = standing;
      const level = standing.level();
      const pod = sharedPod(world, account, uid);
      const isFriend = friends.some((one) => one.uid === uid);
      const relation = pod ? "pod" : uid === inviter?.uid ? "inviter" : isFriend ? "invitee" : undefined;
      return {
        rank: board.indexOf(standing) + 1,
        user_id: uid,
        name,
        avatar,
        value,
        current_level: level,
        current_title_name: titleOf(level)?.[readsChinese(request) ? "zh-CN" : "en"],
        is_current_user: uid === account.uid,
        relation_type: relation,
        relation_pod_id: pod?.id,
        relation_pod_name: pod?.name,
        relation_pod_emblem: pod?.emblem,
        relation_uid: relation && uid,
        encouraged_today: isCheeredToday(world, account, uid),
      };
    };
    const place = board.findIndex((one) => one.uid === account.uid);
    const { uid, name, avatar } = account;
    const nowhere = { uid, name, avatar, level: () => levelOf(world, account).level, value: 0, lastAt: 0 };
    const behind = place < 0 ? 0 : board.length - 1 - place;
    return ok({
      learning_space_id: currentSpace(world, account).id,
      learning_language: currentSpace(world, account).learning_language,
      entries: board.slice(0, TOP).map(entry),
      current_user_entry: entry(board[place] ?? nowhere),
      total_count: board.length,
      beat_percent: board.length > 1 ? Math.round((100 * behind) / (board.length - 1)) : 0,
      neighbors: place < TOP ? [] : board.slice(place - AROUND, place + AROUND + 1).map(entry),
      invite_chase: category === "weekly_xp" ? inviteChase(account, board) : undefined,
    });
  });

  /** Whoever invited the account, and the friend of its own who is ahead of the others. */
  function inviteChase(account: Account, board: Standing[]) {
    const mine = xpBetween(account, weekStart(world), world.now());
    const side = (uid: string | undefined, relation: string) => {
      const standing = board.find((one) => one.uid === uid);
      const pod = standing && sharedPod(world, account, standing.uid);
      return (
        standing && {
          uid,
          public_uid: uid,
          name: standing.name,
          avatar: standing.avatar,
          weekly_xp: standing.value,
          diff_xp: standing.value - mine,
          relation_type: relation,
          pod_name: pod?.name,
          pod_emblem: pod?.emblem,
          encouraged_today: isCheeredToday(world, account, standing.uid),
          leading: standing.value > mine,
        }
      );
    };
    const invitees = friendsOf(world, account).map(({ uid }) => uid);
    const inviter = side(inviterOf(world, account)?.uid, "inviter");
    const invitee = side(board.find(({ uid }) => invitees.includes(uid))?.uid, "invitee");
    return inviter || invitee ? { inviter, invitee } : undefined;
  }

  app.get("/api/front/gamification/v1/invite/invitees", (request) => {
    const friends = friendsOf(world, world.signedIn(request));
    const list = friends.map(({ uid: publicUid, name, avatar, joinedAt, hasArrived }) => ({
      name,
      avatar,
      publicUid,
      joinedAt,
      status: hasArrived ? "awarded" : "pending",
    }));
    const awarded = friends.filter(({ hasArrived }) => hasArrived);
    return { list, totalCount: list.length, awardedCount: awarded.length };
  });
}
