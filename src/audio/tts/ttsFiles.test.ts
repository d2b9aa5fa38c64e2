/*
 * Exercises the store of speech files together with its manifest and server requests, against a
 * scripted server and a replaced download. Each test counts requests and downloads separately,
 * since a text may need a new answer from the server while its file is still on the device. The
 * manifest and the folder outlive a single test, so both are emptied before each one.
 */
import { type ScriptedAnswer, scriptServer } from "@/data/scriptedServer";
import { runSignOutCleanUps } from "@/data/signOut";
import { settled } from "@/platform/scriptedClock";
import { files } from "@/platform/storage/files";
import type { FilePath } from "@/platform/types";
import { saveCachedUserSettings } from "@/services/userSettings";
import {
  discardLocalTtsFile,
  ensureTtsLocalFile,
  fallbackKey,
  peekLocalTtsFile,
  prefetchTtsBatch,
} from "./ttsFiles";
import { clearManifest, ttsManifest } from "./ttsManifest";
import { resolveLang } from "./ttsServer";

jest.mock("@/platform/storage/files");

const PLAYBACK = "POST /front/voice/tts/playback/word";

/** A server whose sounds can be held back and go missing. */
function openServer(identityOf: (text: string) => object = (text) => ({ cacheKey: `key-${text}` })) {
  // Downloads wait at the gate, which is open until hold is called. An address listed in gone
  // fails, and one that ends in "silence" leaves an empty file.
  const downloads: string[] = [];
  const gone = new Set<string>();
  let gate = Promise.resolve();
  const spoken = (text: string) => ({ url: `https://cdn.test/${text}`, ...identityOf(text) });
  const sent = scriptServer(({ call, body }): ScriptedAnswer => {
    const { text, texts = [] } = body as { text: string; texts?: string[] };
    // A playback request carries one text and gets one identity; the other request carries a list
    // and gets an item for each text.
    if (call === PLAYBACK) return { data: spoken(text) };
    return { data: { items: texts.map((one) => ({ text: one, ...spoken(one) })) } };
  });
  jest.spyOn(files, "download").mockImplementation(async (url, path) => {
    downloads.push(url);
    await gate;
    if (gone.has(url)) throw new Error("The download failed with status 403");
    await files.write(path, url.endsWith("silence") ? "" : `sound of ${url}`);
    return (await files.info(path)) as NonNullable<Awaited<ReturnType<typeof files.info>>>;
  });
  // Closes the gate for the downloads that follow and returns the function that opens it.
  const hold = () => {
    let letGo = () => {};
    gate = new Promise((resolve) => {
      letGo = resolve;
    });
    return letGo;
  };
  return { sent, downloads, gone, hold };
}

beforeEach(async () => {
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
  await clearManifest();
  for (const { path } of await files.list("cache/tts")) await files.remove(path);
});

test("a text is asked for and downloaded once, however many want it at the same time", async () => {
  const { sent, downloads } = openServer();
  // Trimming and the small letters of the language give both calls the key "en::Hello", so the
  // second joins the task of the first.
  const both = await Promise.all([
    ensureTtsLocalFile(" Hello ", "en", "word"),
    ensureTtsLocalFile("Hello", "EN", "word"),
  ]);
  expect(both).toEqual(["cache/tts/key-Hello.mp3", "cache/tts/key-Hello.mp3"]);
  expect(await ensureTtsLocalFile("Hello", "en", "word")).toBe(both[0]);
  expect(await peekLocalTtsFile("Hello", "en")).toBe(both[0]);
  expect(await peekLocalTtsFile("Hello", "fr")).toBeNull();
  expect([sent.length, downloads.length]).toEqual([1, 1]);
});

test("two texts with one sound share its download", async () => {
  const { downloads, hold } = openServer(() => ({ cacheKey: "same", contentType: "audio/wav" }));
  // The keys "en::Hello" and "en::hello" differ, so each text asks the server for itself. Holding
  // the download lets both reach the same path; the second waits its turn there and then finds the
  // file present.
  const letGo = hold();
  const both = Promise.all([
    ensureTtsLocalFile("Hello", "en", "word"),
    ensureTtsLocalFile("hello", "en", "word"),
  ]);
  await settled();
  letGo();
  expect(await both).toEqual(["cache/tts/same.wav", "cache/tts/same.wav"]);
  expect(downloads).toHaveLength(1);
});

test("a file that is gone or empty is fetched again", async () => {
  const { downloads } = openServer();
  const path = await ensureTtsLocalFile("Hello", "en", "word");
  // The peek sees a size of 0 in both cases and drops the entry, so the next call has to download
  // again: one download at first and two here make three.
  for (const spoil of [() => files.remove(path), () => files.write(path, "")]) {
    await spoil();
    expect(await peekLocalTtsFile("Hello", "en")).toBeNull();
    await ensureTtsLocalFile("Hello", "en", "word");
  }
  await discardLocalTtsFile("Hello", "en");
  expect(await files.info(path)).toBeNull();
  expect(downloads).toHaveLength(3);
  await expect(ensureTtsLocalFile("silence", "en", "word")).rejects.toThrow(
    "tts download produced empty file",
  );
  expect(await files.info("cache/tts/key-silence.mp3")).toBeNull();
});

test("a file stays in use after a sign-out, and after the week in which its text is remembered", async () => {
  const { sent, downloads } = openServer();
  const path = await ensureTtsLocalFile("Hello", "en", "word");
  await clearManifest();
  expect(await peekLocalTtsFile("Hello", "en")).toBeNull();
  expect(await ensureTtsLocalFile("Hello", "en", "word")).toBe(path);
  const entry = await ttsManifest.getCacheEntry("key-Hello");
  // An index time of 1 lies far more than a week back, so the lookup fails although entry and file
  // remain.
  if (entry) await ttsManifest.recordCacheEntry({ ...entry, lookupIndexedAt: 1 });
  expect(await peekLocalTtsFile("Hello", "en")).toBeNull();
  await ensureTtsLocalFile("Hello", "en", "word");
  expect(await peekLocalTtsFile("Hello", "en")).toBe(path);
  // The first call, the one after the clearing and the one after the expiry each ask the server,
  // but the file found on the device spares the second and third download.
  expect([sent.length, downloads.length]).toEqual([3, 1]);
});

test("speech that comes anew under another ending leaves only the new file", async () => {
  let contentType = "audio/mpeg";
  const { downloads } = openServer(() => ({ cacheKey: "same", contentType }));
  await ensureTtsLocalFile("Hello", "en", "word");
  await clearManifest();
  // The scripted server reads this variable at each answer, so the same key now leads to same.wav,
  // and the fresh download removes same.mp3.
  contentType = "audio/wav";
  expect(await ensureTtsLocalFile("Hello", "en", "word")).toBe("cache/tts/same.wav");
  expect((await files.list("cache/tts")).map(({ name }) => name)).toEqual(["same.wav"]);
  expect(downloads).toHaveLength(2);
});

test("an address that has expired is asked for anew", async () => {
  const { sent, downloads, gone } = openServer();
  gone.add("https://cdn.test/old");
  // With both an address and a key given, the file is tried without asking the server; the single
  // playback request comes only after that download has failed.
  const known = { url: "https://cdn.test/old", cacheKey: "key-Hello" };
  expect(await ensureTtsLocalFile("Hello", "en", "word", known)).toBe("cache/tts/key-Hello.mp3");
  expect(downloads).toEqual(["https://cdn.test/old", "https://cdn.test/Hello"]);
  expect(sent.map(({ call }) => call)).toEqual([PLAYBACK]);
});

test("a key of the server becomes a plain file name in the folder", async () => {
  // Slashes, a leading dot and more than 151 characters keep a key from being used as it is; such
  // a key is hashed into a name. The last one is plain and stays.
  const keys = ["../../documents/secret", "a/b", "..", "", "x".repeat(300), "plain_Key-1.2"];
  openServer((text) => ({ cacheKey: keys[Number(text)] }));
  const paths: FilePath[] = [];
  for (const at of keys.keys()) paths.push(await ensureTtsLocalFile(String(at), "en", "word"));
  expect(new Set(paths).size).toBe(keys.length);
  for (const path of paths) expect(path).toMatch(/^cache\/tts\/[\w-][\w.-]{0,160}\.mp3$/);
  expect(paths.at(-1)).toBe("cache/tts/plain_Key-1.2.mp3");
  // The name joins two hashes and the length. For "abc" the first runs 177670, 5863208, 193485963,
  // which is b885c8b in hex; the second runs 97, 3105, 96354, which is 17862. A change in this
  // result would give files already stored under such names a name that nobody looks for.
  expect(fallbackKey("abc", "en")).toBe("en_b885c8b17862_3");
});

test("a batch asks for at most 20 different texts and survives every failure", async () => {
  const { sent, downloads, gone } = openServer();
  const texts = Array.from({ length: 22 }, (_, at) => `word${at}`);
  gone.add("https://cdn.test/word1");
  // Trimming and removing duplicates and blanks leaves word0 to word21, of which the first 20 are
  // sent, in their order.
  await prefetchTtsBatch([" word0", "word0", "", "  ", ...texts], "en", "review");
  expect(sent[0]?.body).toEqual({ type: "review", lang: "en", texts: texts.slice(0, 20) });
  expect(await peekLocalTtsFile("word19", "en")).not.toBeNull();
  expect(await peekLocalTtsFile("word1", "en")).toBeNull();
  expect(downloads).toHaveLength(20);
  // Now the request itself fails; the test passes only if the call still resolves.
  scriptServer(() => "offline");
  await prefetchTtsBatch(["another"], "en");
});

test("an account hears the language that it learns, also right after another one has left", async () => {
  await saveCachedUserSettings({ learningLanguage: "fr" });
  expect(await resolveLang("")).toBe("fr");
  // A language remembered from the first account would show here as "fr" in the second answer.
  runSignOutCleanUps();
  await saveCachedUserSettings({ learningLanguage: "ja" });
  expect(await resolveLang("")).toBe("ja");
});
