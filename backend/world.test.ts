import {
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  utimesSync,
  writeFileSync,
} from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { World } from "./world";

let folder: string;
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), "world-"));
});
afterEach(() => rmSync(folder, { recursive: true }));

test("a half-written file costs the last change at most, and is kept", () => {
  const warn = jest.spyOn(console, "warn").mockImplementation(() => {});
  const file = join(folder, "world.json");
  const world = new World(file);
  world.addAccount("email:mei@selvano.test", "Mei");
  world.save();
  world.addAccount("email:ren@selvano.test", "Ren");
  world.save();
  writeFileSync(file, readFileSync(file, "utf8").slice(0, -40));

  expect(new World(file).accounts.map(({ name }) => name)).toEqual(["Mei"]);
  expect(warn).toHaveBeenCalledTimes(1);
  expect(readdirSync(folder)).toContain("world.json.unreadable");
});

test("what finds no room on the disk is told, and saved with the next change", () => {
  const log = jest.spyOn(console, "error").mockImplementation(() => {});
  const file = join(folder, "world.json");
  const world = new World(file);
  world.addAccount("email:mei@selvano.test", "Mei");
  // Nothing can be written where a folder is.
  mkdirSync(`${file}.new`);
  writeFileSync(join(folder, "world-blobs"), "");
  world.save();
  world.blobs.write("round-1", Buffer.from("Hello"));
  expect(log).toHaveBeenCalledTimes(2);
  expect(String(world.blobs.read("round-1"))).toBe("Hello");

  rmSync(`${file}.new`, { recursive: true });
  world.save();
  expect(new World(file).accounts.map(({ name }) => name)).toEqual(["Mei"]);
});

test("sounds older than a month go, reports stay", () => {
  const { blobs } = new World(join(folder, "world.json"));
  const names = ["round-1.pcm", "round-2.pcm", "report-1"];
  for (const name of names) blobs.write(name, Buffer.from("Hello"));
  const longAgo = Date.now() / 1000 - 40 * 24 * 3600;
  for (const name of ["round-1%2Epcm", "report-1"])
    utimesSync(join(folder, "world-blobs", name), longAgo, longAgo);
  blobs.removeOld(["round-"], 30 * 24 * 3_600_000);
  expect(names.map((name) => blobs.has(name))).toEqual([false, true, true]);
});
