import { execFileSync } from "node:child_process";
import { ownProcess } from "./ownProcess";

const pids = () =>
  execFileSync("ps", ["-o", "pid=,args=", "--ppid", String(process.pid)], { encoding: "utf8" })
    .split("\n")
    .filter((line) => line.includes("fliteProcess"))
    .map((line) => Number.parseInt(line, 10));

test("what a process leaves unanswered when it falls over, the next one answers", async () => {
  const speak = ownProcess<object, { samples: Uint8Array }>("fliteProcess.mjs");
  const spoken = speak({ words: ["Hello"], voice: "slt", pace: 1 });
  for (const pid of pids()) process.kill(pid, "SIGKILL");
  expect((await spoken).samples.length).toBeGreaterThan(1000);
});
