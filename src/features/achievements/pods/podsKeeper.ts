import { createStore } from "zustand/vanilla";
import { createSerialQueue } from "@/services/serialQueue";
import { isPodDisabled } from "./api";
import type { EncouragementInboxItem, Id, MyPods, PodDetail } from "./records";

export interface PodsService {
  getMyPods(): Promise<MyPods>;
  getEncourageInbox(): Promise<EncouragementInboxItem[]>;
  getPodDetail(podId: Id): Promise<PodDetail>;
  setFeedPrivacy(optOut: boolean): Promise<void>;
}

interface PodsState {
  summary?: MyPods;
  isLoading: boolean;
  hasFailed: boolean;
  /** There is something to show: no pods, or a first detail that has come or failed. */
  isReady: boolean;
  podId?: Id;
  /** always of this pod */
  detail?: PodDetail;
  isDetailLoading: boolean;
  inbox: EncouragementInboxItem[];
  feedOptOut: boolean;
}

/**
 * Keeps what the pods of a learner look like. Of several loads the latest counts, and one that fails takes nothing
 * away.
 */
export function createPodsKeeper(
  service: PodsService,
  onUnavailable: () => void,
  onPods?: (pods: MyPods["pods"]) => void,
) {
  const store = createStore<PodsState>(() => ({
    isLoading: true,
    hasFailed: false,
    isReady: false,
    isDetailLoading: false,
    inbox: [],
    feedOptOut: false,
  }));
  const set = store.setState;
  let latestSummary = 0;
  let latestDetail = 0;

  async function loadSummary() {
    latestSummary += 1;
    const load = latestSummary;
    set({ isLoading: true, hasFailed: false });
    const cheers = service.getEncourageInbox().catch(() => undefined);
    try {
      const summary = await service.getMyPods();
      const inbox = await cheers;
      if (load !== latestSummary) return;
      const { podId: before, inbox: inboxBefore } = store.getState();
      // Others may have taken the learner out of the pod, or closed it.
      const isThere = summary.pods.some(({ id }) => id === before);
      choose(isThere ? before : summary.pods[0]?.id);
      set({ summary, inbox: inbox ?? inboxBefore, isLoading: false });
      onPods?.(summary.pods);
      if (summary.pods.length === 0) set({ isReady: true });
    } catch (failure) {
      if (load !== latestSummary) return;
      const isOff = isPodDisabled(failure);
      set({ isLoading: false, hasFailed: !isOff });
      if (isOff) onUnavailable();
    }
  }

  /** What is shown belongs to the chosen pod, so another one begins without. */
  function choose(podId?: Id) {
    if (podId !== store.getState().podId)
      set({ podId, detail: undefined, isDetailLoading: podId !== undefined });
  }

  async function loadDetail() {
    const { podId } = store.getState();
    latestDetail += 1;
    const load = latestDetail;
    if (podId === undefined) return;
    set({ isDetailLoading: true });
    const detail = await service.getPodDetail(podId).catch(() => undefined);
    if (load !== latestDetail || podId !== store.getState().podId) return;
    set({ ...(detail && { detail }), isDetailLoading: false, isReady: true });
  }

  async function refreshPods() {
    await loadSummary();
    await loadDetail();
  }

  const inOrder = createSerialQueue();
  let changes = 0;
  /** as far as the server has told */
  let settled = false;
  /** A page that was asked for earlier may still tell the old setting. */
  let privacySettledAt = 0;

  return {
    store,
    refreshPods,
    async select(podId: Id) {
      choose(podId);
      await loadDetail();
    },
    /** After joining, creating, leaving or closing a pod: shows this one, or the first that is left. */
    async moveTo(podId?: Id) {
      choose(podId);
      await refreshPods();
    },
    /** A cheer that was claimed waits no longer, also while the reload takes its time, or when it fails. */
    async takeClaimed(cheerId: Id) {
      set({ inbox: store.getState().inbox.filter(({ id }) => id !== cheerId) });
      await refreshPods();
    },
    /** The server's answer to a page of the feed that was asked for at that moment. */
    takeFeedOptOut(feedOptOut: boolean, askedAt: number) {
      if (askedAt <= privacySettledAt) return;
      settled = feedOptOut;
      set({ feedOptOut });
    },
    async changeFeedOptOut(feedOptOut: boolean) {
      changes += 1;
      const change = changes;
      privacySettledAt = Number.POSITIVE_INFINITY;
      set({ feedOptOut });
      await inOrder(() => service.setFeedPrivacy(feedOptOut)).then(
        () => {
          settled = feedOptOut;
        },
        () => {},
      );
      if (change !== changes) return;
      privacySettledAt = Date.now();
      set({ feedOptOut: settled });
    },
  };
}

export type PodsKeeper = ReturnType<typeof createPodsKeeper>;
