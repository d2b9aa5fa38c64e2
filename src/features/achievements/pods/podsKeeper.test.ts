import { AxiosError, type AxiosResponse } from "axios";
import { createPodsKeeper, type PodsService } from "./podsKeeper";
import { readInbox, readMyPods, readPodDetail } from "./records";

const pods = (...ids: number[]) => readMyPods({ pods: ids.map((id) => ({ id, name: `Pod ${id}` })) });
const detail = (id: unknown) => readPodDetail({ id, members: [] });

/** Answers that come when the test wants them, by what was asked. */
function openKeeper(answers: Partial<PodsService> = {}) {
  const waiting: { id: unknown; answer: () => void }[] = [];
  const service: PodsService = {
    getMyPods: async () => pods(1, 2),
    getEncourageInbox: async () => readInbox({ items: [{ id: 5, podId: 1 }] }).items,
    getPodDetail: (id) => new Promise((resolve) => waiting.push({ id, answer: () => resolve(detail(id)) })),
    setFeedPrivacy: async () => {},
    ...answers,
  };
  const onUnavailable = jest.fn();
  const keeper = createPodsKeeper(service, onUnavailable);
  const settle = () => new Promise((resolve) => setTimeout(resolve));
  return { service, keeper, waiting, onUnavailable, settle, state: keeper.store.getState };
}

test("a late answer about another pod is not shown, and each pod is asked about once", async () => {
  const { keeper, waiting, settle, state } = openKeeper();
  void keeper.refreshPods();
  await settle();
  expect(state()).toMatchObject({ podId: 1, isReady: false, isDetailLoading: true });
  void keeper.select(2);
  const [first, second] = waiting;
  second?.answer();
  await settle();
  first?.answer();
  await settle();
  expect(state()).toMatchObject({ podId: 2, isReady: true, isDetailLoading: false, detail: { id: 2 } });
  void keeper.moveTo(1);
  await settle();
  expect(waiting.map(({ id }) => id)).toEqual([1, 2, 1]);
  expect(state().detail).toBeUndefined();
});

test("whoever is no longer in a pod sees the first that is left", async () => {
  const { service, keeper, waiting, settle, state } = openKeeper();
  void keeper.select(2);
  waiting[0]?.answer();
  service.getMyPods = async () => pods(3, 4);
  void keeper.refreshPods();
  await settle();
  expect(state()).toMatchObject({ podId: 3, detail: undefined });
});

test("a refresh that fails takes nothing away; where pods are off, the screen is left", async () => {
  const { service, keeper, waiting, settle, state, onUnavailable } = openKeeper();
  void keeper.refreshPods();
  await settle();
  waiting[0]?.answer();
  await settle();
  const before = state();
  service.getMyPods = () => Promise.reject(new Error("no network"));
  service.getEncourageInbox = service.getPodDetail = service.getMyPods as never;
  await keeper.refreshPods();
  expect(state()).toEqual({ ...before, hasFailed: true });
  expect(onUnavailable).not.toHaveBeenCalled();

  const response = { status: 404 } as AxiosResponse;
  service.getMyPods = () => Promise.reject(new AxiosError("Off", "404", undefined, {}, response));
  await keeper.refreshPods();
  expect(onUnavailable).toHaveBeenCalledTimes(1);
});

test("a cheer that was claimed waits no longer, also when the reload fails", async () => {
  const { service, keeper, settle, state } = openKeeper();
  void keeper.refreshPods();
  await settle();
  expect(state().inbox).toHaveLength(1);
  service.getEncourageInbox = () => Promise.reject(new Error("no network"));
  void keeper.takeClaimed(5);
  await settle();
  expect(state().inbox).toEqual([]);
});

test("a page of the feed that was asked for earlier does not bring the old privacy back", async () => {
  const { service, keeper, state } = openKeeper();
  const askedAt = Date.now();
  keeper.takeFeedOptOut(false, askedAt);
  const change = keeper.changeFeedOptOut(true);
  expect(state().feedOptOut).toBe(true);
  keeper.takeFeedOptOut(false, Date.now());
  await change;
  keeper.takeFeedOptOut(false, askedAt);
  expect(state().feedOptOut).toBe(true);

  service.setFeedPrivacy = () => Promise.reject(new Error("no network"));
  await Promise.all([
    keeper.changeFeedOptOut(false),
    keeper.changeFeedOptOut(true),
    keeper.changeFeedOptOut(false),
  ]);
  expect(state().feedOptOut).toBe(true);
});
