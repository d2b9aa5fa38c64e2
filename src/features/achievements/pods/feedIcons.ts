import { entryOf } from "@/services/entryOf";
import type { GlyphName } from "./Glyph";

/** What the server calls an icon, and the glyph that shows it. */
const STICKER_ICONS: Partial<Record<string, GlyphName>> = {
  flame: "fire",
  zap: "flash",
  star: "star",
  rocket: "rocket",
  flag: "flag",
  book: "book",
  "book-open": "book-open-variant",
  heart: "heart",
  smile: "emoticon-happy-outline",
  sparkles: "star-four-points",
  eye: "eye",
  coffee: "coffee",
  "trending-up": "trending-up",
  laugh: "emoticon-excited-outline",
  crown: "crown",
  droplets: "water",
  sun: "weather-sunny",
  users: "account-group",
  calendar: "calendar",
  moon: "weather-night",
  footprints: "shoe-print",
  "user-plus": "account-plus",
  "user-minus": "account-minus",
  medal: "medal",
  trophy: "trophy",
};

const EVENT_ICONS: Partial<Record<string, GlyphName>> = {
  member_joined: "account-plus",
  member_left: "account-minus",
  level_up: "trending-up",
  badge_unlocked: "medal",
  streak_milestone: "fire",
  pod_milestone: "trophy",
};

const ANY_ICON = "star-four-points";

export const stickerIconName = (key: string): GlyphName => entryOf(STICKER_ICONS, key) ?? ANY_ICON;

/** An icon that the server chose comes before the one of the event. */
export const feedIconName = (eventType: string, icon?: string): GlyphName =>
  entryOf(STICKER_ICONS, icon ?? "") ?? entryOf(EVENT_ICONS, eventType) ?? ANY_ICON;

interface FeedColor {
  background: string;
  glyph: string;
}

const GRAY: FeedColor = { background: "#F3F4F6", glyph: "#9CA3AF" };

const FEED_COLOR: Partial<Record<string, FeedColor>> = {
  gray: GRAY,
  emerald: { background: "#DCFCE7", glyph: "#059669" },
  amber: { background: "#FEF3C7", glyph: "#D97706" },
  coral: { background: "#FFEDD5", glyph: "#F97316" },
  red: { background: "#FEE2E2", glyph: "#EF4444" },
  gold: { background: "#FEF9C3", glyph: "#CA8A04" },
  pink: { background: "#FCE7F3", glyph: "#EC4899" },
  purple: { background: "#F3E8FF", glyph: "#9333EA" },
  blue: { background: "#DBEAFE", glyph: "#2563EB" },
};

export const feedColor = (key?: string): FeedColor => entryOf(FEED_COLOR, key ?? "") ?? GRAY;
