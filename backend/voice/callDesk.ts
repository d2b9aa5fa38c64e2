import type { FastifyInstance } from "fastify";
import type { WebSocket } from "ws";
import { fields } from "../replies";

type Moment = "ready" | "interrupt";

/** What a test or a developer wants to happen in a call. */
interface CallScript {
  /** Cuts every call that is open, as if the network were gone. */
  cut?: boolean;
  /** Says something in every call that is open, such as `{ "type": "error", "data": { "code": "AT_CAPACITY" } }`. */
  say?: { type: string; data: object };
  /** Or the next time that the app says it is ready, or interrupts: */
  at?: Moment;
  /** answer so many milliseconds late, */
  delay?: number;
  /** say something else, */
  instead?: { type: string; data: object };
  /** or nothing; an interruption is refused then. */
  refuse?: boolean;
}

export interface CallDesk {
  /** Resolves to whether things take their usual course. */
  lets(moment: Moment, send: (type: string, data: object) => void): Promise<boolean>;
}

/** Lets calls go wrong when somebody asks for it: `POST /control/calls`. */
export function callDesk(app: FastifyInstance, openCalls: () => WebSocket[]): CallDesk {
  let scripts: CallScript[] = [];

  app.post("/control/calls", (request) => {
    const script = fields(request) as CallScript;
    const calls = openCalls();
    for (const call of calls) {
      if (script.cut) call.terminate();
      if (script.say) call.send(JSON.stringify({ label: "rtvi-ai", ...script.say }));
    }
    if (script.at) scripts.push(script);
    return { calls: calls.length };
  });

  return {
    async lets(moment, send) {
      const script = scripts.find(({ at }) => at === moment);
      if (!script) return true;
      scripts = scripts.filter((one) => one !== script);
      const { delay = 0, instead, refuse } = script;
      await new Promise((resolve) => setTimeout(resolve, delay));
      if (instead) send(instead.type, instead.data);
      return !instead && !refuse;
    },
  };
}
