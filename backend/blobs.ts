import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from "node:fs";
import { join } from "node:path";

/** Bytes by name, each in a file of its own; without a folder they live as long as the process. */
export class Blobs {
  private inMemory = new Map<string, Buffer>();

  constructor(private folder?: string) {}

  write(name: string, bytes: Buffer) {
    if (!this.folder) {
      this.inMemory.set(name, bytes);
      return;
    }
    mkdirSync(this.folder, { recursive: true });
    // What stands under a name is whole, also after a crash.
    const unfinished = `${this.path(name)}.new`;
    writeFileSync(unfinished, bytes);
    renameSync(unfinished, this.path(name));
  }

  read(name: string): Buffer | undefined {
    if (!this.folder) return this.inMemory.get(name);
    return existsSync(this.path(name)) ? readFileSync(this.path(name)) : undefined;
  }

  /** Names may hold what a request asked for, so they never lead out of the folder. */
  private path(name: string) {
    return join(this.folder ?? "", encodeURIComponent(name).replaceAll(".", "%2E"));
  }
}
