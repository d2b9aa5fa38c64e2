import { type ChildProcess, fork } from "node:child_process";
import { join } from "node:path";

interface Waiting<Answer> {
  resolve(answer: Answer): void;
  reject(error: Error): void;
}

/**
 * A program beside this file, in a process of its own. It gets `{ id, ...request }` and sends `{ id, ...answer }`, or
 * `{ id, error }`. It starts with the first request and ends with the backend; should it fall over, the next request
 * starts another.
 */
export function ownProcess<Request extends object, Answer extends object>(file: string) {
  const waiting = new Map<number, Waiting<Answer>>();
  let running: ChildProcess | undefined;
  let lastId = 0;

  function start(): ChildProcess {
    const child = fork(join(__dirname, file), { serialization: "advanced", execArgv: ["--no-warnings"] });
    child.on("message", ({ id, error, ...answer }: { id: number; error?: string }) => {
      const request = waiting.get(id);
      waiting.delete(id);
      if (waiting.size === 0) child.channel?.unref();
      if (error) request?.reject(new Error(error));
      else request?.resolve(answer as Answer);
    });
    const end = () => {
      if (running !== child) return;
      running = undefined;
      for (const { reject } of waiting.values()) reject(new Error(`${file} has ended.`));
      waiting.clear();
    };
    child.on("exit", end);
    child.on("error", end);
    // It keeps the backend alive only while somebody waits for an answer.
    child.unref();
    child.channel?.unref();
    return child;
  }

  return (request: Request): Promise<Answer> => {
    running ??= start();
    const child = running;
    lastId += 1;
    const id = lastId;
    return new Promise((resolve, reject) => {
      waiting.set(id, { resolve, reject });
      child.channel?.ref();
      child.send({ id, ...request });
    });
  };
}
