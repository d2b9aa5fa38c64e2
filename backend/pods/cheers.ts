import type { FastifyInstance } from "fastify";
import { actOnce } from "../actOnce";
import { findPerson } from "../people/persons";
import { settle } from "../progress/day";
import { friendsOf, inviterOf } from "../progress/friends";
import { addEvent } from "../progress/ledger";
import { fields, Refusal, text } from "../replies";
import type { Account, World } from "../world";
import {
  addCheer,
  allCheers,
  CHEER_LIFETIME,
  CHEER_XP,
  type Cheer,
  countCheersToday,
  isCheeredToday,
  PAID_A_DAY,
} from "./cheerShelf";
import { liveOn } from "./podLife";
import { findPod, isMember, type Pod, podsOf, sharedPod } from "./podShelf";
import { isSticker, stickerAnswer } from "./stickers";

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
    return actOnce(request, account, () => send(account, text(toUid), text(stickerKey), pod));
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
    return actOnce(request, account, () => send(account, uid, text(stickerKey), pod));
  });

  const waitingFor = ({ uid }: Account) =>
    allCheers(world).filter(
      ({ to, at, isClaimed }) =>
        to === uid && !isClaimed && at <= world.now() && at + CHEER_LIFETIME > world.now(),
    );

  app.get("/api/front/pod/v1/encourage/inbox", (request) => {
    const account = world.signedIn(request);
    for (const pod of podsOf(world, account)) liveOn(world, pod);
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
        expiresAt: new Date(at + CHEER_LIFETIME).toISOString(),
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
