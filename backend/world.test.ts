import { mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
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
