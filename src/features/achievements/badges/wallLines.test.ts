import type { BadgeCategory, BadgeLine } from "@/features/progress/badges";
import { linesOfZone, wallLines, wallZones } from "./wallLines";

const line = (badgeCode: string, category: string, currentValue: number, progressPercent: number) =>
  ({ badgeCode, zone: "growth", category, currentTier: 0, currentValue, progressPercent }) as BadgeLine;
const codes = (lines: BadgeLine[]) => lines.map(({ badgeCode }) => badgeCode).join(" ");

test("growth goes by its categories first, and only within one by progress", () => {
  const lines = [
    line("odd", "new", 9, 99),
    line("A", "vocab", 0, 10),
    line("B", "persist", 5, 50),
    line("C", "vocab", 2, 20),
  ];
  expect(codes(linesOfZone(lines, "growth"))).toBe("C A B odd");
  const hidden = lines.map((one) => ({ ...one, zone: "hidden" as const }));
  expect(codes(linesOfZone(hidden, "hidden"))).toBe("odd B C A");
});

test("zones without badges are not offered, apart from growth", () => {
  const inZone = (zone: BadgeLine["zone"]) => ({ ...line("x", "", 0, 0), zone });
  expect(wallZones([])).toEqual(["growth"]);
  expect(wallZones([inZone("season"), inZone("onboarding"), inZone("hidden")])).toEqual([
    "growth",
    "hidden",
    "season",
  ]);
});

test("without badges the categories stand in for them", () => {
  const category = { categoryKey: "known", category: "known", currentBadgeName: "Puffer", zone: "growth" };
  const [only] = wallLines({ badgeLines: [], badgeCategories: [category as BadgeCategory] });
  expect(only).toMatchObject({ badgeCode: "known-0", badgeName: "Puffer", maxTier: 0, currentTier: 0 });
});
