import type { CelebrationSettings } from "@/features/progress/celebrations/settings";
import { scriptedPlan } from "@/features/talk/call/plan/scriptedPlan";
import type { PlanChange, PlanChangeEvent } from "@/features/tutors/planTypes";
import { scriptedClock } from "@/platform/scriptedClock";
import { type CelebrationPreview, createInCallCelebration } from "./createInCallCelebration";

const ledger = [
  { id: 9, eventType: "gam_lesson_point_done", xpDelta: 5 },
  { id: 8, eventType: "gam_checkin", xpDelta: 20 },
  { id: 7, eventType: "gam_lesson_point_done", xpDelta: 5 },
];

function call(mode: CelebrationSettings["mode"] = "ui", preview?: CelebrationPreview) {
  const clock = scriptedClock(Date.parse("2027-03-01T12:00:00"));
  const claims = new Set<string>();
  const claim = (key: string) => !claims.has(key) && Boolean(claims.add(key));
  const store = { setLastPointXp: jest.fn(), recordSessionLesson: jest.fn(), setSessionLessonXp: jest.fn() };
  const seen = { haptic: jest.fn(), emit: jest.fn(), showBanner: jest.fn(), ...store };
  const data = scriptedPlan(4);
  let entries = ledger.slice(2);
  const celebration = createInCallCelebration(
    {
      ...seen,
      clock,
      store,
      preview,
      settings: () => ({ mode, level: "M", style: "B", reduceMotion: false, haptics: true }),
      claimSessionOnce: claim,
      claimOnce: async (key) => claim(key),
      claimWeight: (weight) => weight,
      measureBoard: async () => null,
      readXpLedger: async () => entries,
      countLifetimeLessons: async () => 3,
      window: () => ({ height: 800, fallback: { x: 195, y: 150 } }),
    },
    { data, changeEvents: [], nextChangeEventID: 6 },
  );
  const tell = (id: number, kind: PlanChange["kind"], more?: Partial<PlanChange>) => {
    const event: PlanChangeEvent = { id, change: { kind, lessonId: 12, ...more } };
    celebration.follow({ data, changeEvents: [event], nextChangeEventID: id + 1 });
  };
  const settle = (ms = 0) => clock.pass(ms);
  const clear = () => celebration.follow({ data, changeEvents: [], nextChangeEventID: 1 });
  const earn = () => {
    entries = ledger;
  };
  return { ...seen, celebration, tell, settle, clear, earn };
}

test("a point is celebrated once, with what it has earned", async () => {
  const { tell, settle, earn, haptic, setLastPointXp } = call();
  await settle();
  earn();
  tell(6, "point_done", { pointId: 2 });
  tell(7, "point_done", { pointId: 2 });
  await settle();
  expect(haptic).toHaveBeenCalledTimes(1);
  expect(setLastPointXp.mock.calls).toEqual([[2, 5]]);
});

test("a lesson bursts on the board, and the banner tells its news", async () => {
  const { tell, settle, emit, showBanner, recordSessionLesson } = call();
  tell(6, "lesson_done", { pointId: 4 });
  await settle(450);
  expect(emit.mock.calls[0]?.[0]).toMatchObject({ tier: "T2", origin: { x: 195, y: 150 } });
  await settle(600);
  expect(recordSessionLesson.mock.calls[0]?.[0]).toMatchObject({ lessonId: 12, name: "Ordering a coffee" });
  expect(showBanner).toHaveBeenCalledTimes(1);
});

test("after the call nothing is written, shown or felt any more", async () => {
  const { celebration, tell, settle, earn, ...seen } = call();
  await settle();
  earn();
  tell(6, "point_done", { pointId: 2 });
  tell(7, "lesson_done", { pointId: 4 });
  seen.haptic.mockClear();
  celebration.end();
  await settle(2000);
  for (const name of ["haptic", "emit", "showBanner", "recordSessionLesson", "setLastPointXp"] as const) {
    expect(seen[name]).not.toHaveBeenCalled();
  }
});

test("the first changes after the plan was cleared count", async () => {
  const { tell, settle, clear, haptic } = call("fx");
  tell(5, "point_done", { pointId: 1 });
  expect(haptic).not.toHaveBeenCalled();
  clear();
  tell(1, "point_done", { pointId: 1 });
  await settle();
  expect(haptic).toHaveBeenCalledTimes(1);
});
