import { type ChildProcess, fork } from "node:child_process";
import { join } from "node:path";

interface Waiting<Answer> {
  resolve(answer: Answer): void;
  reject(error: Error): void;
  /** Asks the next process, if this was the first. */
  retry?(): void;
}

/**
 * A program beside this file, in a process of its own. It gets `{ id, ...request }` and sends `{ id, ...answer }`, or
 * `{ id, error }`. It starts with the first request and ends with the backend; should it fall over, another one gets
 * what it has left unanswered, once.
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
      if (error) request?.reject(new Error(error));
      else request?.resolve(answer as Answer);
    });
    const end = () => {
      if (running !== child) return;
      running = undefined;
      const left = [...waiting.values()];
      waiting.clear();
      for (const { retry, reject } of left) {
        if (retry) retry();
        else reject(new Error(`${file} has ended.`));
      }
    };
    child.on("exit", end);
    child.on("error", (error) => {
      console.error(`${file} cannot be reached.`, error);
      end();
    });
    // What is still being heard or spoken when all else has ended, nobody waits for.
    child.unref();
    child.channel?.unref();
    return child;
  }

  const ask = (request: Request, isRetry: boolean): Promise<Answer> => {
    running ??= start();
    const child = running;
    lastId += 1;
    const id = lastId;
    return new Promise((resolve, reject) => {
      const retry = isRetry ? undefined : () => ask(request, true).then(resolve, reject);
      waiting.set(id, { resolve, reject, retry });
      child.send({ id, ...request });
    });
  };
  return (request: Request) => ask(request, false);
}
