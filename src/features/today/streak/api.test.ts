import { type ScriptedAnswer, scriptServer } from "@/data/scriptedServer";
import { getCheckinCalendar, repairCheckin } from "./api";

beforeEach(() => {
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
});

const inEnvelope = (data: unknown): ScriptedAnswer => ({ data: { code: 0, message: "", data } });

test("a month is asked for by its number, and a day by its key", async () => {
  jest.useFakeTimers({ now: new Date(2025, 4, 12), doNotFake: ["setTimeout", "queueMicrotask"] });
  const sent = scriptServer(() => inEnvelope({ lexicons: null }));
  expect((await getCheckinCalendar()).lexicons).toBeUndefined();
  await getCheckinCalendar(2024, 0);
  await repairCheckin(" 2025-05-10 ");
  expect(sent.map(({ query, body }) => query ?? body)).toEqual([
    { year: 2025, month: 5 },
    { year: 2024, month: 5 },
    { date: "2025-05-10" },
  ]);
});

test("of a field with two names in a month of check-ins, the first one counts that is there", async () => {
  const lexicons = [{ lexicon_id: 3, can_release_now: false, canReleaseNow: true }];
  scriptServer(() =>
    inEnvelope({
      repair_cards: 0,
      repairCards: 2,
      perfect_dates: null,
      perfectDates: ["2027-03-01"],
      lexicons,
    }),
  );
  expect(await getCheckinCalendar()).toMatchObject({
    repairCards: 0,
    perfectDates: ["2027-03-01"],
    lexicons: [{ lexiconId: 3, canReleaseNow: true }],
  });
});
