/*
 * Fetches an invite by its id and reports that it was opened, declined or accepted. The first
 * three requests give back a whole invite; accepting gives the id, the status and the settings the
 * call starts with. The answers pass through normalizers, so the rest of the app doesn't meet raw
 * ones.
 */
import { directClient } from "@/data/http";
import { asRecord } from "@/services/isRecord";
import { pick, pickString, project } from "@/voice/recordReader";

/** A tutor asks the learner to a call. */
export type VoiceInvite = ReturnType<typeof normalizeVoiceInvite>;
/**
 * The steps an invite may not have reached are "str?", so a missing time is undefined and not an
 * empty text.
 */
export const normalizeVoiceInvite = (answer: unknown) =>
  project(answer, {
    inviteId: "str",
    inviterUid: "str?",
    inviteeUid: "str?",
    scheduleId: "str?",
    scene: "str",
    entrySource: "str",
    status: "str",
    targetVoiceVersion: "str",
    targetMode: "str",
    learningSpaceId: "num",
    openedAt: "str?",
    acceptedAt: "str?",
    declinedAt: "str?",
    boundAt: "str?",
    consumedAt: "str?",
    expiresAt: "str?",
    acceptedSessionId: "str?",
    acceptedConversationId: "str?",
    createdAt: "str",
  });

/** How the call of an accepted invite begins. */
export type VoiceInviteBootstrap = ReturnType<typeof normalizeVoiceInviteBootstrap>;
/**
 * An answer of undefined still gives a full object, with empty texts, 0 and false.
 */
export const normalizeVoiceInviteBootstrap = (answer: unknown) =>
  project(answer, {
    voiceVersion: "str",
    voiceMode: "str",
    wsPath: "str",
    entrySource: "str",
    openingLineMode: "str?",
    landingTitle: "str",
    learningSpaceId: "num",
    autoStart: "bool",
    agentStartsFirstTurn: "bool",
  });

/**
 * The id is encoded so that it stays one segment of the path: "a/b" becomes "a%2Fb".
 */
const pathOf = (inviteId: string) => `/front/voice/invites/${encodeURIComponent(inviteId)}`;

export const getVoiceInvite = async (inviteId: string): Promise<VoiceInvite> =>
  normalizeVoiceInvite((await directClient.get(pathOf(inviteId))).data);

export const openVoiceInvite = async (inviteId: string): Promise<VoiceInvite> =>
  normalizeVoiceInvite((await directClient.post(`${pathOf(inviteId)}/open`)).data);

export const declineVoiceInvite = async (inviteId: string): Promise<VoiceInvite> =>
  normalizeVoiceInvite((await directClient.post(`${pathOf(inviteId)}/decline`)).data);

/**
 * The settings sit nested under "bootstrap" in the answer and are normalized by themselves.
 */
export async function acceptVoiceInvite(inviteId: string) {
  const answer = asRecord((await directClient.post(`${pathOf(inviteId)}/accept`)).data);
  return {
    inviteId: pickString(answer, "inviteId"),
    status: pickString(answer, "status"),
    bootstrap: normalizeVoiceInviteBootstrap(pick(answer, "bootstrap")),
  };
}
