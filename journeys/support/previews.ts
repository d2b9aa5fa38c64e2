import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import type { Person } from "./person";

const FOLDER = join(__dirname, "../../src/features/devtools/voicePreview");
/** By then everything that a state plays has begun. */
const PLAYED_MS = 2800;
/** Soon after the end of a call its screen closes. */
const ENDED_MS = 1500;

/** What is photographed: the made-up states of the chat and of the call whose ids begin so. */
export function previewIds(start: string): string[] {
  const sources = readdirSync(FOLDER).filter((name) => name.endsWith("Scenarios.ts"));
  return sources
    .flatMap((name) => [...readFileSync(join(FOLDER, name), "utf8").matchAll(/id: "(\w+\.\w+)"/g)])
    .map(([, id = ""]) => id)
    .filter((id) => id.startsWith(start));
}

/** Opens a state afresh, right above the tabs. */
export async function openPreview({ page }: Person, id: string) {
  const route = id.startsWith("practice") ? "VoicePractice" : "VoiceRealtime";
  await page.waitForFunction(
    ([name, debugPreviewScenario]) => {
      const { navigationRef } = globalThis as unknown as { navigationRef: Navigation };
      const [tabs] = navigationRef.isReady() ? navigationRef.getRootState().routes : [];
      if (tabs?.name !== "Main") return false;
      navigationRef.resetRoot({ index: 1, routes: [tabs, { name, params: { debugPreviewScenario } }] });
      return true;
    },
    [route, id] as const,
  );
  await page.waitForTimeout(id.includes("hangup") ? ENDED_MS : PLAYED_MS);
}

interface Navigation {
  isReady(): boolean;
  getRootState(): { routes: { name: string }[] };
  resetRoot(state: object): void;
}
