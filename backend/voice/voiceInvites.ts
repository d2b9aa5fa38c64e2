import type { FastifyInstance, FastifyRequest } from "fastify";
import type { PushMessage } from "../push";
import { Refusal, text } from "../replies";
import { currentSpace } from "../settings/learningSpaces";
import { type Account, part, type World } from "../world";

/** A tutor's call, as the learner has dealt with it. */
interface VoiceInvite {
  inviteId: string;
  createdAt: string;
  openedAt?: string;
  acceptedAt?: string;
  declinedAt?: string;
}

const invitesOf = (account: Account) =>
  part(account, "voiceInvites", () => ({ byId: {} as Record<string, VoiceInvite> }));

const sentInvites = (world: World) => part(world, "sentVoiceInvites", () => ({ ids: [] as string[] }));
const MOST_SENT = 100;

/** Any page can open the app with a call that nobody has made: only those that went out from here are answered. */
export function rememberSentInvite(world: World, { data }: PushMessage): void {
  const sent = sentInvites(world);
  const inviteId = text(data?.inviteId);
  if (inviteId) sent.ids = [...sent.ids, inviteId].slice(-MOST_SENT);
}

/** The message that brings a call goes to every open page: it is the learner's when they answer. */
function inviteOf(world: World, account: Account, inviteId: string): VoiceInvite {
  const { byId } = invitesOf(account);
  if (!sentInvites(world).ids.includes(inviteId))
    throw new Refusal("Nobody is calling.", "没有来电。", { status: 404 });
  byId[inviteId] ??= { inviteId, createdAt: new Date(world.now()).toISOString() };
  return byId[inviteId];
}

const statusOf = ({ acceptedAt, declinedAt, openedAt }: VoiceInvite) =>
  (acceptedAt && "accepted") || (declinedAt && "declined") || (openedAt && "opened") || "pending";

export function voiceInvitesArea(app: FastifyInstance, world: World) {
  function find(request: FastifyRequest) {
    const account = world.signedIn(request);
    const invite = inviteOf(world, account, (request.params as { id: string }).id);
    return { account, invite, now: new Date(world.now()).toISOString() };
  }
  const record = (account: Account, invite: VoiceInvite) => ({
    ...invite,
    inviteeUid: account.uid,
    entrySource: "push_invite",
    status: statusOf(invite),
    targetMode: "realtime",
    learningSpaceId: currentSpace(world, account).id,
  });

  const path = "/api/front/voice/invites/:id";
  app.get(path, (request) => {
    const { account, invite } = find(request);
    return record(account, invite);
  });
  app.post(`${path}/open`, (request) => {
    const { account, invite, now } = find(request);
    invite.openedAt ??= now;
    return record(account, invite);
  });
  app.post(`${path}/decline`, (request) => {
    const { account, invite, now } = find(request);
    if (!invite.acceptedAt) invite.declinedAt ??= now;
    return record(account, invite);
  });
  /** Whoever could not begin the call accepts once more. */
  app.post(`${path}/accept`, (request) => {
    const { account, invite, now } = find(request);
    if (invite.declinedAt)
      throw new Refusal("You have declined this call.", "你已拒绝这次通话。", { status: 409 });
    invite.acceptedAt ??= now;
    const { inviteId, status, entrySource, learningSpaceId } = record(account, invite);
    const call = { voiceMode: "realtime", wsPath: "/front/voice/ws", autoStart: true };
    const bootstrap = { ...call, entrySource, learningSpaceId, agentStartsFirstTurn: true };
    return { inviteId, status, bootstrap };
  });
}
