import type { MessageKey } from "@/i18n/messages";

/** The colours that wordbooks can have. Learners pick from the first eight; the others fill in. */
export const WORD_BOOK_EFFECTIVE_COLOR_PALETTE = [
  "#00B86C",
  "#F59E0B",
  "#EF4444",
  "#3B82F6",
  "#8B5CF6",
  "#EC4899",
  "#14B8A6",
  "#6B7280",
  "#6366F1",
  "#0EA5E9",
  "#84CC16",
  "#F97316",
  "#06B6D4",
  "#A855F7",
  "#E11D48",
  "#64748B",
] as const;

export const WORD_BOOK_COLOR_OPTIONS = WORD_BOOK_EFFECTIVE_COLOR_PALETTE.slice(0, 8);

/** "#F59E0B" for " #f59e0b ", nothing for what is no such colour. */
export function normalizeWordbookColor(text: string): string | undefined {
  const color = text.trim().toUpperCase();
  return /^#[0-9A-F]{6}$/.test(color) ? color : undefined;
}

const COLOR_NAMES: MessageKey[] = [
  "core_wb_color_green",
  "core_wb_color_orange",
  "core_wb_color_red",
  "core_wb_color_blue",
  "core_wb_color_purple",
  "core_wb_color_pink",
  "core_wb_color_turquoise",
  "core_wb_color_gray",
];

/** What people call a colour: by the name of the one to pick that is most like it. */
export function nameOfColor(color: string): MessageKey {
  const parts = (hex: string) => [1, 3, 5].map((at) => Number.parseInt(hex.slice(at, at + 2), 16));
  const own = parts(color);
  const difference = (option: string) =>
    Math.hypot(...parts(option).map((part, at) => part - (own[at] ?? 0)));
  const differences = WORD_BOOK_COLOR_OPTIONS.map(difference);
  return COLOR_NAMES[differences.indexOf(Math.min(...differences))] ?? "core_wb_color_gray";
}

interface ColoredRow {
  lexiconId: number;
  color: string;
  colorChanged: boolean;
}

/**
 * Gives a lexicon the colour that was picked. No two share one: whoever held it gets the old colour of the picker if
 * that is free, else another.
 */
export function applyWordbookColorSelection<Row extends ColoredRow>(
  rows: Row[],
  lexiconId: number,
  color: string,
): Row[] {
  const picked = normalizeWordbookColor(color);
  const target = rows.find((row) => row.lexiconId === lexiconId);
  if (!picked || !target) return rows;

  const previous = normalizeWordbookColor(target.color);
  const assigned = new Map([[lexiconId, picked]]);
  const taken = new Set([picked]);
  const assign = (id: number, one: string) => {
    assigned.set(id, one);
    taken.add(one);
  };

  const others = rows.filter((row) => row !== target).sort((a, b) => a.lexiconId - b.lexiconId);
  const waiting = others.filter((row) => {
    const own = normalizeWordbookColor(row.color);
    if (!own || taken.has(own)) return true;
    assign(row.lexiconId, own);
    return false;
  });
  for (const { lexiconId: id } of waiting) {
    const start = stablePaletteStart(id);
    const palette = [
      ...WORD_BOOK_EFFECTIVE_COLOR_PALETTE.slice(start),
      ...WORD_BOOK_EFFECTIVE_COLOR_PALETTE.slice(0, start),
    ];
    const candidates = previous ? [previous, ...palette] : palette;
    assign(id, candidates.find((one) => !taken.has(one)) ?? palette[0] ?? picked);
  }

  return rows.map((row) => {
    const own = assigned.get(row.lexiconId);
    return !own || normalizeWordbookColor(row.color) === own
      ? row
      : { ...row, color: own, colorChanged: true };
  });
}

/** Where a lexicon begins to look for a colour: always at the same place, and neighbours far apart. */
export function stablePaletteStart(lexiconId: number): number {
  const mix = (x: number) => Math.imul(x ^ (x >>> 16), 0x45d9f3b);
  const mixed = mix(mix(lexiconId | 0));
  return ((mixed ^ (mixed >>> 16)) >>> 0) % WORD_BOOK_EFFECTIVE_COLOR_PALETTE.length;
}
