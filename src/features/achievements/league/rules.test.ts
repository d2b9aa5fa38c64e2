import { createMobileCoreTranslator } from "@/i18n/translator";
import type { LeagueEntry } from "./api";
import { stayRows } from "./rankingRows";
import { exemptLabel, seasonLabel, tierKeyOf, tierLabel } from "./tiers";
import { countdownTo } from "./useCountdown";

const t = createMobileCoreTranslator("en");

test("a tier is called by its name and star", () => {
  const names: [tier: number, star: number, name: string][] = [
    [2, 2, "Bay II"],
    [1, 0, "Shallows"],
    [5, 7, "Current V"],
    [5, 1.5, "Current 1.5"],
    [6, 3, "Hall of Deep Blue"],
    [9, 1, "Shallows I"],
  ];
  for (const [tier, star, name] of names) expect(tierLabel(t, tier, star)).toBe(name);
  expect([0, 7, undefined, 4].map(tierKeyOf)).toEqual(["shallows", "shallows", "shallows", "deep"]);
  expect(["S0", "S12", "s12", "X1"].map((id) => seasonLabel(t, id))).toEqual([
    "Founding Season",
    "Season 12",
    "Season 12",
    "Season X1",
  ]);
  expect(["shield", "", "toString"].map((reason) => exemptLabel(t, reason))).toEqual([
    "shield · safe",
    "min · safe",
    "min · safe",
  ]);
});

test("a countdown leaves out the seconds, and ends with its instant", () => {
  const end = "2027-03-08T00:00:00Z";
  const at = (left: number) => countdownTo(end, Date.parse(end) - left * 1000);
  expect(at(90061)).toEqual({ days: 1, hms: "01:01", urgent: false, ended: false });
  expect(at(59)).toEqual({ days: 0, hms: "00:00", urgent: true, ended: false });
  expect(at(-5)).toEqual({ days: 0, hms: "00:00", urgent: false, ended: true });
  for (const none of [undefined, "", "soon"]) expect(countdownTo(none, 0).ended).toBe(false);
});

test("the middle of a long list folds up around the learner", () => {
  const folded = (size: number, me = 0, showAll = false) => {
    const entries = Array.from(
      { length: size },
      (_, index) => ({ rank: index + 1, isCurrentUser: index + 1 === me }) as LeagueEntry,
    );
    return stayRows(entries, showAll).map((row) => ("collapsed" in row ? `+${row.collapsed}` : row.rank));
  };
  expect(folded(10)).toEqual([1, 2, 3, "+7"]);
  expect(folded(4)).toEqual([1, 2, 3, 4]);
  expect(folded(12, 8)).toEqual([1, 2, 3, "+3", 7, 8, 9, "+3"]);
  expect(folded(5, 5, true)).toEqual([1, 2, 3, 4, 5]);
});
