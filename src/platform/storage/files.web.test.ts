/*
 * Runs the browser's file storage against an in-memory IndexedDB that the first import puts among
 * the globals. The tests share one database and clear nothing between them, so each relies on its
 * own paths or on what it has written before. They go through the public methods alone and check
 * the division into pieces by its effects.
 */
import "fake-indexeddb/auto";
import { files } from "./files.web";

const text = async (bytes: Promise<Uint8Array>) => new TextDecoder().decode(await bytes);

it("keeps appended lines in order, also when nobody waits for one before the next", async () => {
  // Each line has its own number and length, so a lost or swapped one shows.
  const lines = Array.from({ length: 300 }, (_, index) => `${index} ${"x".repeat(index)}\n`);
  await Promise.all(lines.map((line) => files.append("documents/log", line)));
  expect(await files.readText("documents/log")).toBe(lines.join(""));
  // All ASCII, so characters equal bytes: 46,240, enough for appends to outgrow a joined piece and
  // begin another.
  expect((await files.info("documents/log"))?.size).toBe(lines.join("").length);
});

it("reads any part of a file that lies in several pieces", async () => {
  // Pieces begin at 0, 262,144 and 524,288; the last is too long to be joined, so "end" becomes a
  // fourth at 600,000.
  const content = new Uint8Array(600_000).map((_, index) => index % 251);
  await files.write("cache/sound", content);
  await files.append("cache/sound", "end");
  const all = Buffer.concat([content, Buffer.from("end")]);
  for (const [offset, length] of [
    [0, 10],
    [262_140, 10],
    [262_144, 300_000],
    [599_998, 100],
    [700_000, 5],
  ] as const) {
    // From 599,998 only 5 of 100 bytes are left, across two pieces; from 700,000 none.
    const part = await files.readRange("cache/sound", offset, length);
    expect(all.subarray(offset, offset + length).equals(part)).toBe(true);
  }
});

it("leaves nothing of a file behind that was replaced, renamed over or removed", async () => {
  await files.write("cache/a", "a long first text");
  await files.write("cache/a", "short");
  expect(await files.readText("cache/a")).toBe("short");
  await files.write("cache/b", "b");
  await files.rename("cache/a", "cache/b");
  expect(await files.info("cache/a")).toBeNull();
  expect(await files.readText("cache/b")).toBe("short");
  // Renaming a file to itself must not delete it.
  await files.rename("cache/b", "cache/b");
  expect(await files.readText("cache/b")).toBe("short");
  await files.remove("cache/b");
  await files.append("cache/b", "new");
  expect(await files.readText("cache/b")).toBe("new");
});

it("lists the files of one folder alone", async () => {
  // Only the first two count: one lies deeper, and two merely begin with the same letters.
  for (const path of ["cache/x/1", "cache/x/2", "cache/x/deeper/3", "cache/xy/4", "cache/x.5"] as const) {
    await files.write(path, path);
  }
  expect((await files.list("cache/x")).map(({ name, size }) => [name, size])).toEqual([
    ["1", 9],
    ["2", 9],
  ]);
  expect(await files.list("cache/none")).toEqual([]);
});

it("says when there is no such file", async () => {
  await expect(files.readText("cache/gone")).rejects.toThrow("cache/gone");
  await expect(files.rename("cache/gone", "cache/b")).rejects.toThrow("cache/gone");
  await expect(files.remove("cache/gone")).resolves.toBeUndefined();
});

it("keeps the earlier file when a download fails", async () => {
  await files.write("cache/clip", "earlier");
  // `fetch` resolves on a 404 too, so the download must check the status before it replaces
  // anything.
  jest.spyOn(globalThis, "fetch").mockResolvedValue(new Response("not here", { status: 404 }));
  await expect(files.download("https://example.test/clip", "cache/clip")).rejects.toThrow("404");
  expect(await text(files.readBytes("cache/clip"))).toBe("earlier");
});
