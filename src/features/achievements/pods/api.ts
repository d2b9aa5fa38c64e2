/*
 * Sends the requests about pods, all under one path prefix. Answers that carry data go through a
 * reader from ./records before a caller sees them, and the other calls resolve to nothing.
 * Failures are not caught here but reach the caller; isPodDisabled picks out the 404 among them,
 * and a failure without any response does not count as one. Creating a pod and sending cheers go
 * through sendOnce, the other requests straight to the client.
 */
import { directClient, isHttpClientFailure } from "@/data/http";
import { sendOnce } from "@/data/sendOnce";
import {
  type EncouragementInboxItem,
  type FeedReactionResult,
  type Id,
  type MyPods,
  type PodCreateRequest,
  type PodDetail,
  type PodFeedPage,
  type PodPreview,
  type Reaction,
  readCreated,
  readFeedPage,
  readInbox,
  readJoined,
  readMyPods,
  readPodDetail,
  readPodPreview,
  readReactionResult,
  readStickers,
  type StickerTone,
} from "./records";

const PODS = "/front/pod/v1";

/**
 * Keeps a code within one path segment, whatever it contains: "a/b" becomes "a%2Fb" instead of
 * adding a level to the path.
 */
const codePath = (code: string) => encodeURIComponent(code);

export async function getMyPods(): Promise<MyPods> {
  return readMyPods((await directClient.get(`${PODS}/mine`)).data);
}

/** The learner has no pods at all, and is not to hear of them. */
export const isPodDisabled = (failure: unknown): boolean =>
  isHttpClientFailure(failure) && failure.response?.status === 404;

export async function getPodDetail(podId: Id): Promise<PodDetail> {
  return readPodDetail((await directClient.get(`${PODS}/pods/${podId}`)).data);
}

/** A pod that is sent again after a failure is made once. */
export async function createPod(request: PodCreateRequest): Promise<{ id: Id }> {
  // The first argument describes what is being sent, and the headers that sendOnce hands over have
  // to go out with the post.
  return sendOnce({ createPod: request }, async (headers) =>
    readCreated((await directClient.post(`${PODS}/pods`, request, { headers })).data),
  );
}

/**
 * A field left out of changes is left out of the body too, so pass only what should be different.
 */
export async function updatePod(podId: Id, changes: Partial<PodCreateRequest>): Promise<void> {
  await directClient.patch(`${PODS}/pods/${podId}`, changes);
}

export async function previewPod(code: string): Promise<PodPreview> {
  return readPodPreview((await directClient.get(`${PODS}/preview/${codePath(code)}`)).data);
}

export async function joinPod(code: string): Promise<{ podId: Id }> {
  return readJoined((await directClient.post(`${PODS}/join/${codePath(code)}`)).data);
}

export async function leavePod(podId: Id): Promise<void> {
  await directClient.post(`${PODS}/pods/${podId}/leave`);
}

export async function kickMember(podId: Id, targetUid: Id): Promise<void> {
  await directClient.post(`${PODS}/pods/${podId}/kick`, { targetUid });
}

export async function transferOwner(podId: Id, targetUid: Id): Promise<void> {
  await directClient.post(`${PODS}/pods/${podId}/transfer-owner`, { targetUid });
}

export async function disbandPod(podId: Id): Promise<void> {
  await directClient.post(`${PODS}/pods/${podId}/disband`);
}

export async function getStickers(): Promise<StickerTone[]> {
  // The reader returns a wrapper object; callers get just the list in it, as with the inbox.
  return readStickers((await directClient.get(`${PODS}/encourage/stickers`)).data).tones;
}

/** Cheers a member of a pod. What is sent again after a failure arrives once. */
export async function sendEncouragement(podId: Id, toUid: Id, stickerKey: string): Promise<void> {
  // The same object is described to sendOnce and sent as the body, so the two cannot drift apart.
  // The podId is added beside it because the body does not name the pod.
  const cheer = { toUid, stickerKey };
  await sendOnce({ podId, cheer }, (headers) =>
    directClient.post(`${PODS}/pods/${podId}/encourage`, cheer, { headers }),
  );
}

/** Cheers somebody the learner knows, wherever from. */
export async function sendRelationEncouragement(toUid: Id, stickerKey: string): Promise<void> {
  // No pod takes part here, neither in the path nor in what sendOnce is given.
  const cheer = { toUid, stickerKey };
  await sendOnce({ cheer }, (headers) => directClient.post(`${PODS}/encourage/send`, cheer, { headers }));
}

/** The cheers that wait to be claimed. */
export async function getEncourageInbox(): Promise<EncouragementInboxItem[]> {
  return readInbox((await directClient.get(`${PODS}/encourage/inbox`)).data).items;
}

export async function claimEncouragement(encouragementId: Id): Promise<void> {
  await directClient.post(`${PODS}/encourage/claim`, { encouragementId });
}

export async function getPodFeed(podId: Id, cursor = 0): Promise<PodFeedPage> {
  // A cursor of 0 or less is left out of the request altogether; 40 goes out as cursor=40.
  const params = cursor > 0 ? { cursor } : undefined;
  return readFeedPage((await directClient.get(`${PODS}/pods/${podId}/feed`, { params })).data);
}

/** The same reaction again takes it back; the answer tells how things stand. */
export async function reactFeedEvent(eventId: Id, reaction: Reaction): Promise<FeedReactionResult> {
  const answer = await directClient.post(`${PODS}/feed/events/${eventId}/react`, { reaction });
  return readReactionResult(answer.data);
}

/**
 * True means hidden, the reverse of what the switch in the settings reports.
 */
export async function setFeedPrivacy(optOut: boolean): Promise<void> {
  await directClient.put(`${PODS}/feed/privacy`, { optOut });
}
