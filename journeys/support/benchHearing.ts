import { fork } from "node:child_process";
import { availableParallelism } from "node:os";
import { join } from "node:path";
import type { Trial } from "./hearingShare";

const PROCESSES = Math.max(1, Math.floor(availableParallelism() / 2));

const hearShare = (share: number) =>
  new Promise<Trial[]>((resolve, reject) => {
    const child = fork(join(__dirname, "hearingShare.ts"), [String(share), String(PROCESSES)]);
    child.on("message", (trials) => resolve(trials as Trial[]));
    child.on("exit", () => reject(new Error("The recogniser has given up.")));
  });

/** Says all that tutors suggest and all words of the picture game, and what must not be taken for them, in two voices. */
export async function benchHearing() {
  const trials = (
    await Promise.all(Array.from({ length: PROCESSES }, (_, share) => hearShare(share)))
  ).flat();
  const tell = (kind: Trial["kind"], result: string, counts: boolean) => {
    const all = trials.filter((trial) => trial.kind === kind);
    const count = all.filter(({ isGood }) => isGood === counts).length;
    console.log(`${result}: ${count} of ${all.length} (${((100 * count) / all.length).toFixed(1)} %)`);
    for (const { isGood, story } of all) if (!isGood) console.log(`  ${story}`);
  };
  tell("answer", "Suggested answers understood", true);
  tell("word", "Words of pictures understood", true);
  tell("wrong", "Wrong words taken for right ones", false);
}
