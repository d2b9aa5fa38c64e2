import { buildWeeklyCard, isWeeklyCardWindow, utcWeekStart } from "./weeklyCard";

const week = (readWords: number, studyMinutes: number, checkinDays: number) => ({
  weekRange: "3/1 - 3/7",
  kpis: [
    { key: "readWords", value: readWords },
    { key: "studyMinutes", value: studyMinutes },
    { key: "checkinDays", value: checkinDays },
  ],
  practice: [{ key: "voice", count: 2 }],
  inputSources: [{ value: 3 }, { value: 2 }],
  wordCloud: [
    { name: "harbour", value: 4 },
    { name: "tide", value: 4 },
  ],
});

test("the card tells the week, its gains and its best word", () => {
  const card = buildWeeklyCard(week(900, 60, 9), week(700, 30, 4));
  expect(card).toMatchObject({ checkinDays: 7, fullWeek: true, articles: 5, topWord: "harbour" });
  expect(card.chips).toEqual([{ kind: "fullWeek" }, { kind: "moreReading", value: 200 }]);
  expect(buildWeeklyCard(week(700, 60, 2), week(700, 30, 4)).chips).toEqual([
    { kind: "moreMinutes", value: 30 },
  ]);
  expect(buildWeeklyCard(week(900, 60, 2), { ...week(0, 0, 0), practice: [] }).chips).toEqual([]);
});

test("weeks begin on Monday, and the card shows until Wednesday", () => {
  expect(utcWeekStart(new Date("2027-03-07T23:59:00Z"))).toBe("2027-03-01");
  const shown = ["2027-03-07", "2027-03-08", "2027-03-10", "2027-03-11"].map((day) =>
    isWeeklyCardWindow(new Date(`${day}T12:00:00Z`)),
  );
  expect(shown).toEqual([false, true, true, false]);
});
