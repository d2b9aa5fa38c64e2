import {
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from "node:fs";
import { join } from "node:path";

/** Bytes by name, each in a file of its own; without a folder they live as long as the process. */
export class Blobs {
  private inMemory = new Map<string, Buffer>();

  constructor(private folder?: string) {}

  write(name: string, bytes: Buffer) {
    this.inMemory.set(name, bytes);
    if (!this.folder) return;
    try {
      mkdirSync(this.folder, { recursive: true });
      // What stands under a name is whole, also after a crash.
      const unfinished = `${this.path(name)}.new`;
      writeFileSync(unfinished, bytes);
      renameSync(unfinished, this.path(name));
      this.inMemory.delete(name);
    } catch (error) {
      console.error(`${name} is kept in memory only.`, error);
    }
  }

  read(name: string): Buffer | undefined {
    const kept = this.inMemory.get(name);
    if (kept || !this.folder) return kept;
    return existsSync(this.path(name)) ? readFileSync(this.path(name)) : undefined;
  }

  has(name: string): boolean {
    return this.inMemory.has(name) || (this.folder !== undefined && existsSync(this.path(name)));
  }

  remove(name: string) {
    this.inMemory.delete(name);
    if (this.folder) rmSync(this.path(name), { force: true });
  }

  /** Drops what was written so many milliseconds ago. Files are dated by the machine's clock, not by the world's. */
  removeOld(beginnings: string[], age: number) {
    if (!this.folder || !existsSync(this.folder)) return;
    for (const file of readdirSync(this.folder)) {
      const path = join(this.folder, file);
      if (!beginnings.some((beginning) => file.startsWith(beginning))) continue;
      if (statSync(path).mtimeMs < Date.now() - age) rmSync(path);
    }
  }

  /** Names may hold what a request asked for, so they never lead out of the folder. */
  private path(name: string) {
    return join(this.folder ?? "", encodeURIComponent(name).replaceAll(".", "%2E"));
  }
}
