import { execFileSync } from "node:child_process";
import { ownProcess } from "./ownProcess";

const children = () =>
  execFileSync("ps", ["-A", "-o", "pid=,ppid=,args="], { encoding: "utf8" })
    .split("\n")
    .map((line) => line.trim().split(/ +/))
    .filter(([, parent, ...program]) => Number(parent) === process.pid && /fliteProcess/.test(program.join()))
    .map(([pid]) => Number(pid));

test("what a process leaves unanswered when it falls over, the next one answers", async () => {
  // Tests that ran before in this process have left theirs.
  const others = children();
  const speak = ownProcess<object, { samples: Uint8Array }>("fliteProcess.mjs");
  const spoken = speak({ words: ["Hello"], voice: "slt", pace: 1 });
  const running = children().filter((pid) => !others.includes(pid));
  expect(running).toHaveLength(1);
  for (const pid of running) process.kill(pid, "SIGKILL");
  expect((await spoken).samples.length).toBeGreaterThan(1000);
});
