/*
 * Drives the plan store through applyLiveCard and reads back what it keeps, what usePlanIndicator
 * shows of it and when it tells queryClient. The tests share one store, so each begins from a
 * cleared one. Signing out and a change of language are set off through their own modules, which
 * reach the store by the callbacks it registers when it is loaded.
 */
import { act, renderHook } from "@testing-library/react-native";
import { queryClient } from "@/data/queryClient";
import { queryKeys } from "@/data/queryKeys";
import { runSignOutCleanUps } from "@/data/signOut";
import { saveCachedUserSettings } from "@/services/userSettings";
import { useLearningPlanStore, usePlanIndicator } from "./planStore";
import type { PlanCardData, PlanChange } from "./planTypes";

/**
 * The store adds a title to the plan it keeps, so later checks use toMatchObject rather than
 * equality.
 */
const data = { planId: 1, plan: { planId: 1, status: "active" }, lessons: [] } as unknown as PlanCardData;
/**
 * Without a kind the card carries no change at all, which is not the same as a "snapshot", though
 * neither gets a number.
 */
const apply = (kind?: PlanChange["kind"], personaKey = "kai") =>
  useLearningPlanStore
    .getState()
    .applyLiveCard({ data, change: kind && { kind }, personaKey }, { autoOpen: false });
const eventIds = () => useLearningPlanStore.getState().changeEvents.map(({ id }) => id);

// Clearing also sets the numbering back to 1, which the exact ids below depend on.
beforeEach(() => useLearningPlanStore.getState().clear());

test("what happens in a plan is numbered, and waits until it was seen", () => {
  apply("snapshot");
  apply("point_done");
  apply();
  apply("lesson_done");
  expect(eventIds()).toEqual([1, 2]);
  const { consumeChangeEventsThrough, hydrate } = useLearningPlanStore.getState();
  consumeChangeEventsThrough(1);
  expect(eventIds()).toEqual([2]);
  // Empties the waiting events but leaves nextChangeEventID at 3, so the next event cannot reuse a
  // number already consumed.
  hydrate(data);
  apply("enter");
  expect(eventIds()).toEqual([3]);
  runSignOutCleanUps();
  expect(useLearningPlanStore.getState()).toMatchObject({
    data: null,
    personaKey: null,
    nextChangeEventID: 1,
  });
});

test("a plan in another language than the interface has now is forgotten", async () => {
  apply();
  await saveCachedUserSettings({ uiLocale: "en" });
  expect(useLearningPlanStore.getState().data).not.toBeNull();
  await saveCachedUserSettings({ uiLocale: "zh-CN" });
  expect(useLearningPlanStore.getState().data).toBeNull();
});

test("other screens ask again only when a card says what they do not know", () => {
  const expire = jest.spyOn(queryClient, "invalidateQueries");
  const tells = (kind?: PlanChange["kind"], dailyLessonStatus = "due", planId = 1) => {
    expire.mockClear();
    const card = { ...data, plan: { ...data.plan, planId, dailyLessonStatus } } as PlanCardData;
    useLearningPlanStore.getState().applyLiveCard({ data: card, change: kind && { kind } });
    // Keys are arrays, so they are compared as joined text; other calls to invalidateQueries do
    // not count.
    return expire.mock.calls.some(([filter]) => `${filter?.queryKey}` === `${queryKeys.voice.planHistory()}`);
  };
  // The first card differs from the empty store, the second changes nothing, and a finished point
  // is no news elsewhere.
  expect([tells(), tells(), tells("point_done")]).toEqual([true, false, false]);
  // One reason each: a finished lesson, "due" turned to "none", and plan 2 in place of 1.
  expect([tells("lesson_done"), tells("snapshot", "none"), tells(undefined, "none", 2)]).toEqual([
    true,
    true,
    true,
  ]);
});

test("a lesson that is none is left out, and the others are shown", () => {
  const lesson = { id: 1, name: "Harbour", lessonPoints: [null, { id: 1 }] };
  const odd = { planId: 1, plan: { title: null }, lessons: [null, lesson] } as unknown as PlanCardData;
  const { applyLiveCard } = useLearningPlanStore.getState();
  applyLiveCard({ data: odd });
  expect(useLearningPlanStore.getState().data).toMatchObject({
    plan: { title: "" },
    lessons: [{ name: "Harbour", lessonPoints: [{ id: 1 }] }],
  });
  applyLiveCard({ data: { planId: 1 } as PlanCardData });
  expect(renderHook(() => usePlanIndicator()).result.current).toMatchObject({ status: null, lessons: [] });
});

test("a screen shows its own tutor's plan, and clears the store when it changes its tutor", () => {
  apply();
  const { result, rerender } = renderHook(({ key }: { key: string | null }) => usePlanIndicator(key), {
    initialProps: { key: "kai" as string | null },
  });
  expect(result.current.status).toMatchObject(data.plan);
  // This hook starts with jasmine, so it hides kai's plan without clearing it for the other
  // screen.
  expect(renderHook(() => usePlanIndicator("jasmine")).result.current.status).toBeNull();
  rerender({ key: "kai" });
  expect(useLearningPlanStore.getState().data).toMatchObject(data);
  rerender({ key: "jasmine" });
  expect(useLearningPlanStore.getState().data).toBeNull();
  // Kai's plan arrives while jasmine is still shown, so the change back to kai finds its owner
  // matching and keeps it.
  act(() => apply());
  rerender({ key: "kai" });
  expect(useLearningPlanStore.getState().data).toMatchObject(data);
});
