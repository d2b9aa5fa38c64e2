import { clockAt, DAY, dayOf, HOUR } from "../days";
import { once, readContent } from "../library";
import { knownWords } from "../words/wordShelf";
import { type Account, part, type World } from "../world";
import { finishedSeasons } from "./league";
import { countUnits, eventsOf, isLearning } from "./ledger";
import { metricOf } from "./metrics";

type Names = Record<string, string>;

interface Tier {
  threshold: number;
  badgeNameI18n: Names;
  taglineI18n: Names;
  icon: string;
  imageUrl: string;
}

interface Badge {
  badgeCode: string;
  zone: "growth" | "hidden";
  category: string;
  metric: string;
  badgeNameI18n: Names;
  taglineI18n: Names;
  icon: string;
  maxTier: number;
  /** A hidden badge has no tiers, and a picture of its own. */
  items?: Tier[];
  imageUrl?: string;
  currentTarget?: number;
  clueI18n?: Names;
  clueRevealLevel?: number;
}

/** For so long an unlocked badge waits to be celebrated. */
const NEWS = HOUR;
/** So many words learned in a day, days away, times forgotten. */
const SURGE = 60;
const LONG_AWAY = 14;
const STUBBORN = 5;

export const allBadges = once(
  () => (JSON.parse(readContent("badges", "badges.json")) as { badgeLines: Badge[] }).badgeLines,
);

interface Water {
  tier: number;
  badgeNameI18n: Names;
  taglineI18n: Names;
  imageUrl: string;
}

const allWaters = once(() => (JSON.parse(readContent("badges", "league.json")) as { tiers: Water[] }).tiers);

/** The tiers that the learner has won, the latest last: "streak:3". */
export const wonBadges = (account: Account) =>
  part<{ id: string; at: string }[]>(account, "badges", () => []);

const tierOf = (account: Account, code: string) =>
  wonBadges(account).filter(({ id }) => id.startsWith(`${code}:`)).length;

function win(world: World, account: Account, id: string) {
  if (wonBadges(account).some((badge) => badge.id === id)) return;
  wonBadges(account).push({ id, at: new Date(world.now()).toISOString() });
}

export const winHidden = (world: World, account: Account, code: string) => win(world, account, `${code}:1`);

export function awardBadges(world: World, account: Account) {
  for (const { badgeCode, metric, items } of allBadges()) {
    if (!items) continue;
    const value = metricOf(world, account, metric);
    items.forEach(({ threshold }, index) => {
      if (value >= threshold) win(world, account, `${badgeCode}:${index + 1}`);
    });
    if (tierOf(account, badgeCode) === items.length) winHidden(world, account, "hidden-collector");
  }
  awardHidden(world, account);
}

/** What the latest thing that was learned gives away. */
function awardHidden(world: World, account: Account) {
  const latest = eventsOf(account).findLast(isLearning);
  const before = eventsOf(account).findLast((event) => isLearning(event) && event !== latest);
  if (!latest || !before) return;
  const [date = "", time = ""] = clockAt(account, latest.at).split(" ");
  const hour = Number(time.slice(0, 2));
  const isReading = latest.type === "gam_article_read_done" || latest.type === "gam_review_word_done";
  const isMidnight = (date.endsWith("-12-31") && hour === 23) || (date.endsWith("-01-01") && hour === 0);
  const isStubborn = knownWords(world, account).some(
    ({ review }) => review && review.difficulty >= STUBBORN && review.streak > 0,
  );
  const found = {
    "hidden-owl": hour === 2 || hour === 3,
    "hidden-early": hour === 4 || hour === 5,
    "hidden-newyear": isReading && isMidnight,
    "hidden-comeback": Date.parse(latest.at) - Date.parse(before.at) >= LONG_AWAY * DAY,
    "hidden-surge": countUnits(account, "gam_review_word_done", dayOf(account, latest.at)) >= SURGE,
    "hidden-stubborn": isStubborn,
  };
  for (const [code, isWon] of Object.entries(found)) if (isWon) winHidden(world, account, code);
}

/** How near the learner is to a hidden badge, where that can be told: 0 to 1, which only the badge itself reaches. */
function nearness(world: World, account: Account, code: string): number {
  const today = dayOf(account, world.now());
  const measured: Record<string, () => number> = {
    "hidden-surge": () => countUnits(account, "gam_review_word_done", today) / SURGE,
    "hidden-stubborn": () =>
      Math.max(0, ...knownWords(world, account).map(({ review }) => review?.difficulty ?? 0)) / STUBBORN,
    "hidden-collector": () =>
      Math.max(
        ...allBadges().map(({ badgeCode, items }) => (items ? tierOf(account, badgeCode) / items.length : 0)),
      ),
  };
  return Math.min(0.95, measured[code]?.() ?? 0);
}

export const badgePicture = (file: string) =>
  [...allBadges().flatMap((badge) => [badge, ...(badge.items ?? [])]), ...allWaters()].some(
    ({ imageUrl }) => imageUrl === `pictures/${file}`,
  )
    ? readContent("badges", "pictures", file)
    : undefined;

/** `address` is where the pictures are served. */
export function badgeAnswer(world: World, account: Account, address: string) {
  const picture = (path = "") => `${address}/badges/${path.replace("pictures/", "")}`;
  const badges = allBadges().map((badge) => {
    const { items, ...line } = badge;
    const tier = tierOf(account, badge.badgeCode);
    const next = items?.[Math.min(tier, items.length - 1)];
    const currentTarget = next?.threshold ?? badge.currentTarget ?? 1;
    const value = items
      ? metricOf(world, account, badge.metric)
      : currentTarget * (tier > 0 ? 1 : nearness(world, account, badge.badgeCode));
    return {
      badge,
      tier,
      value,
      line: {
        ...line,
        imageUrl: picture(next?.imageUrl ?? badge.imageUrl),
        unlockedBadgeNameI18n: items
          ? items[tier - 1]?.badgeNameI18n
          : tier > 0
            ? badge.badgeNameI18n
            : undefined,
        currentTier: tier,
        currentValue: Math.floor(value),
        currentTarget,
        progressPercent: percent(value, currentTarget),
        currentTierLabel: items?.[tier - 1]?.badgeNameI18n.en ?? "",
        // The tiers of the others have a date each.
        ...(!items && { unlockedAt: wonBadges(account).find(({ id }) => id === `${badge.badgeCode}:1`)?.at }),
      },
    };
  });
  const series = badges.flatMap(({ badge: { items, badgeCode, zone, maxTier }, tier, value }) =>
    items
      ? {
          badgeCode,
          categoryKey: badgeCode,
          zone,
          maxTier,
          currentTier: tier,
          currentValue: value,
          currentStatus: statusOf(maxTier - 1, tier),
          items: items.map((item, index) => ({
            ...item,
            imageUrl: picture(item.imageUrl),
            currentValue: value,
            progressValue: Math.min(value, item.threshold),
            progressPercent: percent(value, item.threshold),
            status: statusOf(index, tier),
            unlockedAt: wonBadges(account).find(({ id }) => id === `${badgeCode}:${index + 1}`)?.at,
          })),
        }
      : [],
  );
  // Each season of the league leaves the emblem of the water in which it ended.
  const seasons = finishedSeasons(account).map(({ seasonId, tier }) => {
    const water = allWaters().find((one) => one.tier === tier);
    return {
      badgeCode: `season-${seasonId}`,
      zone: "season",
      category: "league",
      badgeNameI18n: water?.badgeNameI18n,
      unlockedBadgeNameI18n: water?.badgeNameI18n,
      taglineI18n: water?.taglineI18n,
      imageUrl: picture(water?.imageUrl),
      currentTier: 1,
      maxTier: 1,
      currentValue: 1,
      currentTarget: 1,
      progressPercent: 100,
    };
  });
  return {
    badgeLines: [...badges.map(({ line }) => line), ...seasons],
    badgeCategories: [],
    badgeCategorySeries: series,
    newlyUnlockedBadge: newlyUnlocked(world, account),
  };
}

function newlyUnlocked(world: World, account: Account) {
  const { id = "", at = "" } = wonBadges(account).at(-1) ?? {};
  const [code, level] = id.split(":");
  const badge = allBadges().find(({ badgeCode }) => badgeCode === code);
  if (!badge || Date.parse(at) + NEWS < world.now()) return undefined;
  const tier = badge.items?.[Number(level) - 1];
  const nameI18n = tier?.badgeNameI18n ?? badge.badgeNameI18n;
  const { category, zone } = badge;
  return { id, name: nameI18n.en, nameI18n, level: Number(level), target: tier?.threshold, category, zone };
}

const percent = (value: number, target: number) => Math.min(100, Math.floor((100 * value) / target));

const statusOf = (index: number, tier: number) =>
  index < tier ? "UNLOCKED" : index === tier ? "IN_PROGRESS" : "LOCKED";
