import { randomInt } from "node:crypto";
import type { FastifyInstance, FastifyRequest } from "fastify";
import { actOnce } from "../actOnce";
import { findPerson, levelOfPerson, milesThisWeek } from "../people/persons";
import { levelOf } from "../progress/levels";
import { fields, Refusal, text } from "../replies";
import { makeCode } from "../signIn/invites";
import type { Account, World } from "../world";
import { CHEER_XP, countCheersToday, isCheeredToday, PAID_A_DAY } from "./cheerShelf";
import { tell, tellJoined } from "./podEvents";
import { liveOn } from "./podLife";
import { allPods, findPod, isMember, membersOf, type Pod, podsOf } from "./podShelf";

const MAX_JOIN = 3;
const MAX_OWN = 1;
const CREATE_MIN_LEVEL = 3;
const MAX_MEMBERS = 8;
const MILESTONES = [1000, 2500, 5000];
const LANGUAGES = ["en", "ja", "ko", ""];
const LIMITS = { name: 64, slogan: 64, intro: 128 };
const EMBLEMS = [
  "orvo:green",
  "wave:blue",
  "shell:coral",
  "starfish:amber",
  "lighthouse:purple",
  "sailboat:blue",
  "fish:green",
  "anchor:purple",
  "flame:coral",
  "star:amber",
];

type Look = Pick<Pod, "name" | "slogan" | "intro" | "emblem" | "languageCode">;

export function podsArea(app: FastifyInstance, world: World) {
  const totalOf = (pod: Pod) =>
    membersOf(world, pod).reduce((sum, member) => sum + milesThisWeek(world, member), 0);

  function canCreate(account: Account) {
    const pods = podsOf(world, account);
    return (
      levelOf(world, account).level >= CREATE_MIN_LEVEL &&
      pods.length < MAX_JOIN &&
      pods.filter(({ owner }) => owner === account.uid).length < MAX_OWN
    );
  }

  app.get("/api/front/pod/v1/mine", (request) => {
    const account = world.signedIn(request);
    const pods = podsOf(world, account).map((pod) => {
      liveOn(world, pod);
      const { id, name, emblem } = pod;
      return { id, name, emblem, weeklyXp: totalOf(pod), memberCount: membersOf(world, pod).length };
    });
    return {
      pods,
      maxJoin: MAX_JOIN,
      canCreate: canCreate(account),
      currentLevel: levelOf(world, account).level,
      createMinLevel: CREATE_MIN_LEVEL,
      emblemOptions: EMBLEMS,
    };
  });

  /** The pod that a request is about, for those who are in it. */
  function ownPod(request: FastifyRequest) {
    const account = world.signedIn(request);
    const pod = findPod(world, (request.params as { id: string }).id);
    if (!pod || !isMember(pod, account.uid)) {
      throw new Refusal("You are not in this pod.", "你不在这个沃群里。", { status: 404 });
    }
    return { account, pod };
  }

  function ledPod(request: FastifyRequest) {
    const { account, pod } = ownPod(request);
    if (pod.owner !== account.uid) {
      throw new Refusal("Only the owner can do this.", "只有群主可以这样做。", { status: 403 });
    }
    return { account, pod };
  }

  app.get("/api/front/pod/v1/pods/:id", (request) => {
    const { account, pod } = ownPod(request);
    liveOn(world, pod);
    const { id, name, intro, slogan, emblem, languageCode, podCode, maxMembers, owner, milestones } = pod;
    const total = totalOf(pod);
    const next = milestones.find((milestone) => milestone > total) ?? 0;
    const members = membersOf(world, pod)
      .map((member) => ({
        uid: member.uid,
        publicUid: member.uid,
        name: member.name,
        avatar: member.avatar,
        role: member.uid === owner ? "owner" : "member",
        currentLevel: levelOfPerson(world, member),
        weeklyXp: milesThisWeek(world, member),
        isMe: member.uid === account.uid,
        encouraged: isCheeredToday(world, account, member.uid),
      }))
      .sort((a, b) => b.weeklyXp - a.weeklyXp);
    return {
      ...{ id, name, intro, slogan, emblem, languageCode, podCode, maxMembers, members },
      memberCount: members.length,
      isOwner: owner === account.uid,
      weeklyTotalXp: total,
      milestone: { next, nextRemain: next && next - total },
      encourageSentToday: countCheersToday(world, account, pod),
      encourageDailyQuota: PAID_A_DAY,
      encourageXp: CHEER_XP,
    };
  });

  app.post("/api/front/pod/v1/pods", (request) => {
    const account = world.signedIn(request);
    return actOnce(request, account, () => {
      const { name = "", ...look } = readLook(fields(request));
      if (!name) throw new Refusal("A pod needs a name.", "沃群需要一个名字。");
      if (!canCreate(account)) {
        throw new Refusal("You cannot create a pod now.", "现在还不能创建沃群。", { status: 403 });
      }
      const now = world.now();
      const pod: Pod = {
        ...{ slogan: "", intro: "", emblem: "orvo:green", languageCode: "en", ...look, name },
        id: world.nextId(),
        podCode: makeCode(() => randomInt(2 ** 32) / 2 ** 32),
        maxMembers: MAX_MEMBERS,
        milestones: MILESTONES,
        owner: account.uid,
        members: [{ uid: account.uid, since: now }],
        toldUntil: now,
        madeAt: now,
      };
      allPods(world).push(pod);
      tellJoined(world, pod, account.uid, { payload: { role: "owner" }, icon: "flag" });
      return { id: pod.id };
    });
  });

  app.patch("/api/front/pod/v1/pods/:id", (request) => {
    const { pod } = ledPod(request);
    Object.assign(pod, readLook(fields(request)));
    return {};
  });

  function podByCode(request: FastifyRequest) {
    const code = text((request.params as { code: string }).code).toUpperCase();
    const pod = allPods(world).find(({ podCode }) => podCode === code);
    if (!pod) throw new Refusal("There is no pod with this code.", "没有这个邀请码的沃群。", { status: 404 });
    // Others may have found it meanwhile, and taken the last place.
    liveOn(world, pod);
    return pod;
  }

  /** Why somebody cannot join. */
  function obstacle(account: Account, pod: Pod) {
    if (membersOf(world, pod).length >= pod.maxMembers) {
      return new Refusal("This pod is full.", "这个沃群已满员。", { status: 409 });
    }
    if (podsOf(world, account).length >= MAX_JOIN) {
      return new Refusal(`You are in ${MAX_JOIN} pods already.`, `你已经加入了 ${MAX_JOIN} 个沃群。`, {
        status: 409,
      });
    }
    return undefined;
  }

  app.get("/api/front/pod/v1/preview/:code", (request) => {
    const account = world.signedIn(request);
    const pod = podByCode(request);
    const { name, emblem, slogan, intro, owner } = pod;
    const alreadyMember = isMember(pod, account.uid);
    return {
      ...{ name, emblem, slogan, intro, alreadyMember },
      ownerName: findPerson(world, owner)?.name ?? "",
      memberCount: membersOf(world, pod).length,
      weeklyTotalXp: totalOf(pod),
      joinable: !alreadyMember && !obstacle(account, pod),
    };
  });

  app.post("/api/front/pod/v1/join/:code", (request) => {
    const account = world.signedIn(request);
    const pod = podByCode(request);
    if (!isMember(pod, account.uid)) {
      const refusal = obstacle(account, pod);
      if (refusal) throw refusal;
      pod.members.push({ uid: account.uid, since: world.now() });
      tellJoined(world, pod, account.uid);
    }
    return { podId: pod.id };
  });

  function remove(pod: Pod, uid: string) {
    if (!isMember(pod, uid)) return;
    liveOn(world, pod);
    pod.members = pod.members.filter((member) => member.uid !== uid);
    const actorName = findPerson(world, uid)?.name;
    tell(world, pod, { eventType: "member_left", actorUid: uid, actorName, iconColor: "gray" });
  }

  app.post("/api/front/pod/v1/pods/:id/leave", (request) => {
    const account = world.signedIn(request);
    const pod = findPod(world, (request.params as { id: string }).id);
    if (pod?.owner === account.uid) {
      throw new Refusal("The owner cannot leave.", "群主不能直接退出。", { status: 409 });
    }
    // Asked again after a lost answer, they have left.
    if (pod) remove(pod, account.uid);
    return {};
  });

  const targetOf = (request: FastifyRequest, account: Account) => {
    const uid = text(fields(request).targetUid);
    if (uid === account.uid) throw new Refusal("This is you.", "这是你自己。");
    return uid;
  };

  app.post("/api/front/pod/v1/pods/:id/kick", (request) => {
    const { account, pod } = ledPod(request);
    remove(pod, targetOf(request, account));
    return {};
  });

  app.post("/api/front/pod/v1/pods/:id/transfer-owner", (request) => {
    const { account, pod } = ledPod(request);
    const uid = targetOf(request, account);
    if (!isMember(pod, uid)) throw new Refusal("They are not in this pod.", "TA 不在这个沃群里。");
    pod.owner = uid;
    return {};
  });

  app.post("/api/front/pod/v1/pods/:id/disband", (request) => {
    if (!findPod(world, (request.params as { id: string }).id)) return {};
    const { pod } = ledPod(request);
    allPods(world).splice(allPods(world).indexOf(pod), 1);
    return {};
  });
}

/** The fields that are there, each as it should be. */
function readLook(given: Record<string, unknown>): Partial<Look> {
  const look: Partial<Look> = {};
  for (const [name, limit] of Object.entries(LIMITS) as [keyof typeof LIMITS, number][]) {
    if (given[name] === undefined) continue;
    const words = text(given[name]);
    if ([...words].length > limit || (name === "name" && !words)) {
      throw new Refusal(`Please use 1 to ${limit} characters.`, `请输入 1 到 ${limit} 个字符。`);
    }
    look[name] = words;
  }
  if (EMBLEMS.includes(String(given.emblem))) look.emblem = String(given.emblem);
  if (LANGUAGES.includes(String(given.languageCode))) look.languageCode = String(given.languageCode);
  return look;
}
