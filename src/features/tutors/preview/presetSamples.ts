import type { SoundTurnServices } from "@/audio/soundTurns";

export interface Languages {
  /** the one that is learned */
  lang: string;
  /** the learner's own */
  commLang?: string;
}

export interface SampleServices<Player> extends SoundTurnServices {
  /** "" when there is no sample. */
  fetchPresetUrl(personaKey: string, languages: Languages): Promise<string>;
  createPlayer(uri: string, options?: { downloadFirst: boolean }): Player;
  untilLoaded(player: Player): Promise<boolean>;
}

/** One for each voice that says something of its own. */
export const presetDescriptorKey = (personaKey: string, lang: string, commLang = ""): string =>
  JSON.stringify([personaKey, lang, commLang].map((part) => part.trim()));

interface PreloadedPresetPlayer<Player> {
  descriptorKey: string;
  url: string;
  player: Player;
  ready: boolean;
}

/** Where the samples of the house's tutors are, and the sound of the one that is likely to be heard next. */
export function createPresetSamples<Player extends { dispose(): void }>({
  fetchPresetUrl,
  createPlayer,
  untilLoaded,
}: SampleServices<Player>) {
  const urls = new Map<string, string>();
  const requests = new Map<string, Promise<string>>();
  let preloadGeneration = 0;
  let preloaded: PreloadedPresetPlayer<Player> | null = null;
  let pending: { descriptorKey: string; outcome: Promise<void> } | null = null;

  const keyOf = (personaKey: string, { lang, commLang }: Languages) =>
    presetDescriptorKey(personaKey, lang, commLang);

  async function findUrl(personaKey: string, languages: Languages, { isRefresh = false } = {}) {
    const key = keyOf(personaKey, languages);
    if (isRefresh) urls.delete(key);
    const known = requests.get(key) ?? urls.get(key);
    if (known !== undefined) return known;
    const request = fetchPresetUrl(personaKey, languages);
    requests.set(key, request);
    try {
      const url = (await request).trim();
      if (url) urls.set(key, url);
      return url;
    } finally {
      if (requests.get(key) === request) requests.delete(key);
    }
  }

  function release() {
    preloadGeneration += 1;
    pending = null;
    preloaded?.player.dispose();
    preloaded = null;
  }

  async function load(personaKey: string, languages: Languages, generation: number) {
    const url = await findUrl(personaKey, languages, { isRefresh: true });
    if (generation !== preloadGeneration || !url) return;
    const player = createPlayer(url, { downloadFirst: true });
    const record = { descriptorKey: keyOf(personaKey, languages), url, player, ready: false };
    preloaded = record;
    record.ready = await untilLoaded(player).catch(() => false);
    if (record.ready || preloaded !== record) return;
    preloaded = null;
    player.dispose();
  }

  /** Whatever comes of it: a sample that is not there is fetched when it is asked for. */
  async function preload(personaKey: string, languages: Languages): Promise<void> {
    release();
    const outcome = load(personaKey, languages, preloadGeneration).catch(() => {});
    const mine = { descriptorKey: keyOf(personaKey, languages), outcome };
    pending = mine;
    await outcome;
    if (pending === mine) pending = null;
  }

  /** The sound that was preloaded for this very sample; it belongs to the caller from now on. */
  async function takePreloaded(personaKey: string, languages: Languages): Promise<Player | null> {
    const key = keyOf(personaKey, languages);
    if (pending?.descriptorKey === key) await pending.outcome;
    const record = preloaded;
    if (record?.descriptorKey !== key || !record.ready) return null;
    preloaded = null;
    if (urls.get(key) === record.url) return record.player;
    record.player.dispose();
    return null;
  }

  return { findUrl, preload, release, takePreloaded };
}
