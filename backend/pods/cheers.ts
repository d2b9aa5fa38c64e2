import type { FastifyInstance } from "fastify";
import { DAY, dayOf } from "../days";
import { once } from "../once";
import { findPerson } from "../people/persons";
import { settle } from "../progress/day";
import { friendsOf, inviterOf } from "../progress/friends";
import { addEvent } from "../progress/ledger";
import { fields, Refusal, text } from "../replies";
import { type Account, part, type World } from "../world";
import { findPod, isMember, type Pod, sharedPod } from "./podShelf";
import { isSticker, stickerAnswer } from "./stickers";

interface Cheer {
  id: number;
  /** 0: between friends who share no pod */
  podId: number;
  from: string;
  to: string;
  /** "cheer:7" */
  sticker: string;
  at: number;
  /** for whoever claims it */
  xp: number;
  isClaimed: boolean;
}

/** What a cheer earns on either side, and how many a day earn it in one pod. */
export const CHEER_XP = 2;
export const PAID_A_DAY = 3;
const LIFETIME = 2 * DAY;

export const allCheers = (world: World) => part<Cheer[]>(world, "cheers", () => []);

export function addCheer(world: World, cheer: Omit<Cheer, "id" | "isClaimed">) {
  allCheers(world).push({ ...cheer, id: world.nextId(), isClaimed: false });
}

const sentToday = (world: World, account: Account) =>
  allCheers(world).filter(
    ({ from, at }) => from === account.uid && dayOf(account, at) === dayOf(account, world.now()),
  );

/** Everybody can be cheered once a day. */
export const isCheeredToday = (world: World, account: Account, uid: string) =>
  sentToday(world, account).some(({ to }) => to === uid);

export const countCheersToday = (world: World, account: Account, pod: Pod) =>
  sentToday(world, account).filter(({ podId }) => podId === pod.id).length;

export function cheersArea(app: FastifyInstance, world: World) {
  function send(account: Account, to: string, sticker: string, pod?: Pod) {
    if (!isSticker(sticker)) throw new Refusal("There is no such sticker.", "没有这张贴纸。");
    if (isCheeredToday(world, account, to)) {
      throw new Refusal("You have cheered them today already.", "今天已经鼓励过 TA 了，明天再来。", {
        status: 409,
      });
    }
    const isPaid = pod && countCheersToday(world, account, pod) < PAID_A_DAY;
    const xp = pod ? CHEER_XP : 0;
    addCheer(world, { podId: pod?.id ?? 0, from: account.uid, to, sticker, at: world.now(), xp });
    if (isPaid) addEvent(world, account, "pod_encourage_send", CHEER_XP);
    settle(world, account);
    return {};
  }

  app.post("/api/front/pod/v1/pods/:id/encourage", (request) => {
    const account = world.signedIn(request);
    const { toUid, stickerKey } = fields(request);
    const pod = findPod(world, (request.params as { id: string }).id);
    if (!pod || !isMember(pod, account.uid) || !isMember(pod, text(toUid)) || toUid === account.uid) {
      throw new Refusal("They are not in this pod.", "TA 不在这个沃群里。", { status: 404 });
    }
    return once(request, account, () => send(account, text(toUid), text(stickerKey), pod));
  });

  app.post("/api/front/pod/v1/encourage/send", (request) => {
    const account = world.signedIn(request);
    const { toUid, stickerKey } = fields(request);
    const uid = text(toUid);
    const pod = sharedPod(world, account, uid);
    const friends = [inviterOf(world, account), ...friendsOf(world, account)];
    if (!pod && !friends.some((friend) => friend?.uid === uid)) {
      throw new Refusal("You can only cheer people you know.", "只能鼓励认识的伙伴。", { status: 403 });
    }
    return once(request, account, () => send(account, uid, text(stickerKey), pod));
  });

  const waitingFor = ({ uid }: Account) =>
    allCheers(world).filter(
      ({ to, at, isClaimed }) => to === uid && !isClaimed && at <= world.now() && at + LIFETIME > world.now(),
    );

  app.get("/api/front/pod/v1/encourage/inbox", (request) => {
    const account = world.signedIn(request);
    const items = waitingFor(account).flatMap(({ id, podId, from, sticker, at, xp }) => {
      const sender = findPerson(world, from);
      const said = stickerAnswer(request, sticker);
      if (!sender || !said) return [];
      return {
        id,
        podId,
        icon: said.icon,
        imageUrl: said.imageUrl,
        sticker: said.text,
        fromName: sender.name,
        podName: findPod(world, podId)?.name ?? "",
        xp,
        expiresAt: new Date(at + LIFETIME).toISOString(),
      };
    });
    return { items };
  });

  app.post("/api/front/pod/v1/encourage/claim", (request) => {
    const account = world.signedIn(request);
    const { encouragementId } = fields(request);
    const isWanted = ({ id, to }: Cheer) => to === account.uid && String(id) === String(encouragementId);
    const cheer = waitingFor(account).find(isWanted);
    if (cheer) {
      cheer.isClaimed = true;
      if (cheer.xp > 0) addEvent(world, account, "pod_encourage_claim", cheer.xp);
      settle(world, account);
    } else if (!allCheers(world).find(isWanted)?.isClaimed) {
      throw new Refusal("This cheer has expired.", "这份鼓励已过期。", { status: 410 });
    }
    return {};
  });
}
