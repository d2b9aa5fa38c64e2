import { files } from "@/platform/storage/files";
import type { FilePath } from "@/platform/types";
import { recordDiagnostic } from "@/services/diagnostics/log";
import { ttsManifest } from "./ttsManifest";
import {
  type KnownTtsIdentity,
  requestTtsPrefetch,
  resolveLang,
  resolvePlayback,
  type TtsPlaybackIdentity,
} from "./ttsServer";

export type { KnownTtsIdentity, TtsPlaybackIdentity };

// The speech of texts, kept on the device. A local file is told by its path, which the sound player understands.

const FOLDER = "cache/tts";
const PREFETCH_LIMIT = 20;
const EMPTY_TEXT = "tts text is empty";

const lookupKeyOf = (text: string, language: string) => `${language.toLowerCase() || "x"}::${text}`;

/** The name of a text's file when the server gives none. */
export function fallbackKey(text: string, language: string): string {
  const letters = language
    .toLowerCase()
    .replace(/[^a-z]/g, "")
    .slice(0, 6);
  const hash = (start: number, factor: number) => {
    let value = start;
    for (let at = 0; at < text.length; at += 1) {
      value = (Math.imul(value, factor) + text.charCodeAt(at)) >>> 0;
    }
    return value.toString(16);
  };
  return `${letters || "x"}_${hash(5381, 33)}${hash(0, 31)}_${text.length}`;
}

/** The server's key becomes a file name, so only a plain one is taken as it is. */
const safeCacheKey = (cacheKey: string) =>
  /^[\w-][\w.-]{0,150}$/.test(cacheKey) ? cacheKey : fallbackKey(cacheKey, "");

const ENDINGS = ["wav", "mp3"] as const;
const pathWith = (cacheKey: string, ending: (typeof ENDINGS)[number]): FilePath =>
  `${FOLDER}/${cacheKey}.${ending}`;
const pathOf = (cacheKey: string, contentType: string) =>
  pathWith(cacheKey, contentType.includes("wav") ? "wav" : "mp3");

const sizeOf = async (path: FilePath) => (await files.info(path).catch(() => null))?.size ?? 0;

/** Whatever the address says, only a file of this folder is deleted. */
const pathOfUri = (uri: string): FilePath => `${FOLDER}/${uri.slice(uri.lastIndexOf("/") + 1)}`;
const remove = (path: FilePath) => files.remove(path).catch(() => {});

async function findLocalFile(lookupKey: string): Promise<FilePath | null> {
  const cacheKey = await ttsManifest.findCacheKeyByLookup(lookupKey);
  const entry = cacheKey && (await ttsManifest.getCacheEntry(cacheKey));
  if (!entry) return null;
  const path = pathOf(entry.cacheKey, entry.contentType);
  if ((await sizeOf(path)) > 0) {
    await ttsManifest.touchCacheEntry(entry.cacheKey);
    return path;
  }
  await ttsManifest.removeCacheEntry(entry.cacheKey);
  return null;
}

async function enforceLRU() {
  try {
    await ttsManifest.recordUnlistedFiles(() => files.list(FOLDER));
    for (const { uri, cacheKey } of await ttsManifest.collectLRUEvictions()) {
      const path = pathOfUri(uri);
      // Somebody may have asked for it again meanwhile.
      await inTurn(path, async () => (await ttsManifest.getCacheEntry(cacheKey)) ?? remove(path));
    }
  } catch {
    // The next download tries again.
  }
}

async function download(path: FilePath, cacheKey: string, source: string, identity: TtsPlaybackIdentity) {
  const start = Date.now();
  const record = (event: string, more: object) => {
    const { url, visibility, requestId } = identity;
    const durationMs = Date.now() - start;
    const details = { source, cacheKey, visibility, cdnHost: hostOf(url), requestId, durationMs, ...more };
    recordDiagnostic("tts", event, details, { level: event === "download_failed" ? "warn" : "info" });
  };
  try {
    await files.download(identity.url, path);
  } catch (error) {
    record("download_failed", { errorCode: (error as { code?: unknown } | null)?.code });
    throw error;
  }
  const bytes = await sizeOf(path);
  if (bytes === 0) {
    await remove(path);
    await ttsManifest.removeCacheEntry(cacheKey);
    record("download_failed", { reason: "empty_file" });
    throw new Error("tts download produced empty file");
  }
  record("download_completed", { bytes });
  return bytes;
}

const hostOf = (url: string) => {
  try {
    return new URL(url).hostname;
  } catch {
    return "";
  }
};

/** What is being done for a file; the next one for the same file waits for it. */
const filesAtWork = new Map<FilePath, Promise<unknown>>();

async function inTurn<T>(path: FilePath, step: () => Promise<T>): Promise<T> {
  const previous = filesAtWork.get(path);
  const run = previous ? previous.then(step, step) : step();
  filesAtWork.set(path, run);
  try {
    return await run;
  } finally {
    if (filesAtWork.get(path) === run) filesAtWork.delete(path);
  }
}

function persist(
  text: string,
  language: string,
  source: string,
  identity: TtsPlaybackIdentity,
): Promise<FilePath> {
  const { contentType, visibility } = identity;
  const cacheKey = identity.cacheKey ? safeCacheKey(identity.cacheKey) : fallbackKey(text, language);
  const lookupKey = lookupKeyOf(text, language);
  const path = pathOf(cacheKey, contentType);
  return inTurn(path, async () => {
    const present = await sizeOf(path);
    const bytes = present || (await download(path, cacheKey, source, identity));
    const ownerScope = present ? (await ttsManifest.getCacheEntry(cacheKey))?.ownerScope : undefined;
    const now = Date.now();
    await ttsManifest.recordCacheEntry({
      cacheKey,
      uri: path,
      bytes,
      lastAccessedAt: now,
      visibility,
      ownerScope: ownerScope ?? "",
      contentType,
      lookupKey,
      lookupIndexedAt: now,
    });
    if (!present) {
      // The same speech may have come under another ending before; nobody would ask for that file again.
      for (const ending of ENDINGS) {
        const other = pathWith(cacheKey, ending);
        if (other !== path) await remove(other);
      }
      void enforceLRU();
    }
    return path;
  });
}

async function fetchFile(text: string, language: string, source: string, known: KnownTtsIdentity) {
  const { url, cacheKey, contentType = "audio/mpeg", visibility = "", requestId = "" } = known;
  if (url && cacheKey) {
    const identity = { url, cacheKey, contentType, visibility, requestId };
    const path = await persist(text, language, source, identity).catch(() => null);
    if (path) return path;
  }
  return persist(text, language, source, await resolvePlayback(text, language, source));
}

const fetching = new Map<string, Promise<FilePath>>();

/** The local file of a text, downloaded if need be. */
export async function ensureTtsLocalFile(
  text: string,
  lang?: string,
  source = "",
  identity: KnownTtsIdentity = {},
): Promise<FilePath> {
  const trimmed = text.trim();
  if (!trimmed) throw new Error(EMPTY_TEXT);
  const language = await resolveLang(lang);
  const lookupKey = lookupKeyOf(trimmed, language);
  const local = await findLocalFile(lookupKey);
  if (local) return local;
  let task = fetching.get(lookupKey);
  if (!task) {
    task = fetchFile(trimmed, language, source, identity).finally(() => fetching.delete(lookupKey));
    fetching.set(lookupKey, task);
  }
  return task;
}

/** Brings the speech of up to 20 texts to the device, for a learner who will soon hear them. Never fails. */
export async function prefetchTtsBatch(texts: string[], lang?: string, type = ""): Promise<void> {
  const wanted = [...new Set(texts.map((text) => text.trim()))].filter(Boolean).slice(0, PREFETCH_LIMIT);
  if (wanted.length === 0) return;
  try {
    const language = await resolveLang(lang);
    const items = await requestTtsPrefetch(wanted, language, type);
    await Promise.allSettled(
      items.map(({ text, identity }) => ensureTtsLocalFile(text, language, type, identity)),
    );
  } catch {
    // Each text is fetched when it is spoken.
  }
}

/** The local file of a text if there is one; asks no server. */
export async function peekLocalTtsFile(text: string, lang?: string): Promise<FilePath | null> {
  const trimmed = text.trim();
  return trimmed ? findLocalFile(lookupKeyOf(trimmed, await resolveLang(lang))) : null;
}

/** Throws away a file that would not play. */
export async function discardLocalTtsFile(text: string, lang?: string): Promise<void> {
  const trimmed = text.trim();
  if (!trimmed) return;
  const cacheKey = await ttsManifest.findCacheKeyByLookup(lookupKeyOf(trimmed, await resolveLang(lang)));
  const entry = cacheKey && (await ttsManifest.getCacheEntry(cacheKey));
  if (!entry) return;
  const path = pathOfUri(entry.uri);
  await inTurn(path, async () => {
    await ttsManifest.removeCacheEntry(entry.cacheKey);
    await remove(path);
  });
}

export async function resolveTtsPlaybackIdentity(
  text: string,
  lang?: string,
  source = "",
): Promise<TtsPlaybackIdentity> {
  const trimmed = text.trim();
  if (!trimmed) throw new Error(EMPTY_TEXT);
  return resolvePlayback(trimmed, await resolveLang(lang), source);
}

export async function resolveTtsRemoteUrl(text: string, lang?: string, source = ""): Promise<string> {
  return (await resolveTtsPlaybackIdentity(text, lang, source)).url;
}
