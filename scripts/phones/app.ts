import { randomUUID } from "node:crypto";
import { readFileSync } from "node:fs";
import type { AddressInfo } from "node:net";
import { join } from "node:path";
import { setTimeout as sleep } from "node:timers/promises";
import { createContext, runInContext } from "node:vm";
import { buildServer } from "../../backend/server";
import { World } from "../../backend/world";

/** What there is to see depends on the day; this one is a Thursday. */
const MOMENT = Date.parse("2027-03-11T13:00:00Z");
const TIME_ZONE = "Europe/London";
const LANGUAGE = "en-GB";
/** The app's time runs so much faster than ours. */
const SPEED = 4;
/**
 * It has settled when it was looked at so often without a change, and after the most looks in any case. On a busy
 * machine the looks come as late as everything else.
 */
const LOOK_MS = 10;
const QUIET_LOOKS = 12;
const MOST_LOOKS = 75;

interface Navigation {
  navigate(route: string, params?: object): void;
  reset(state: object): void;
  isReady(): boolean;
  getCurrentRoute(): { name: string } | undefined;
  getRootState(): { routeNames: string[] };
}

interface Phone {
  start(): void;
  checkSilence(): void;
  closeAlerts(): void;
  /** Whether there was something to tap. A text is written there. */
  tap(label: string, text?: string): boolean;
  ring(inviteId: string): void;
  navigation(): Navigation;
}

export type PhoneApp = Awaited<ReturnType<typeof openApp>>;

async function startBackend() {
  const world = new World();
  world.setClock(MOMENT);
  const server = buildServer(world);
  await server.listen({ port: 0, host: "localhost" });
  return `http://localhost:${(server.server.address() as AddressInfo).port}`;
}

/** The app's configuration, as it is built into an app that talks to this server. */
function manifestFor(address: string): string {
  Object.assign(process.env, { API_ORIGIN: address, APP_ENV: "production" });
  return JSON.stringify(require("../../app.config"));
}

type Answered = (
  failure: string | null,
  status?: number,
  headers?: string,
  text?: string,
  base64?: string,
) => void;

interface AppRequest {
  method: string;
  url: string;
  headers: string;
  body?: string;
}

/** Starts the app, and notes whatever goes wrong in it from now on. */
export async function openApp(platform: string, bundle: string) {
  process.env.TZ = TIME_ZONE;
  const address = await startBackend();
  const findings = new Set<string>();
  let place = "the start";
  let pending = 0;
  let looks = 0;
  let firstLanguage: string | null = null;

  function find(text: string, id = text) {
    if (findings.has(id)) return;
    findings.add(id);
    console.log(`✗ ${place}\n  ${text}\n`);
  }

  /** One line of the app may fail in several ways. */
  function fail(error: unknown) {
    const [message, ...frames] = String((error as Error)?.stack ?? error).split("\n");
    const own = frames.filter((frame) => frame.includes("bundle.js")).slice(0, 3);
    find([message, ...own].join("\n"), own[0]);
  }

  async function request({ method, url, headers, body }: AppRequest, tell: Answered) {
    pending += 1;
    const given = new Headers(JSON.parse(headers));
    // Later ones name the language that the learner has chosen.
    firstLanguage ??= given.get("X-User-Locale");
    if (firstLanguage && firstLanguage !== LANGUAGE) find(`A phone in ${LANGUAGE} says ${firstLanguage}`);
    try {
      const answer = await fetch(url, { method, headers: given, body });
      const content = Buffer.from(await answer.arrayBuffer());
      const answerHeaders = JSON.stringify(Object.fromEntries(answer.headers));
      tell(null, answer.status, answerHeaders, content.toString("utf8"), content.toString("base64"));
    } catch (error) {
      tell(String(error));
    }
    pending -= 1;
  }

  process.on("unhandledRejection", fail);

  const began = performance.now();
  const now = () => (performance.now() - began) * SPEED;
  const host = {
    platform,
    language: LANGUAGE,
    manifest: manifestFor(address),
    now,
    date: () => Math.round(MOMENT + now()),
    noteChange: () => {
      looks = 0;
    },
    find,
    fail,
    request,
    randomUUID,
    setTimeout: (act: () => void, ms: number) => setTimeout(act, ms / SPEED),
    setInterval: (act: () => void, ms: number) => setInterval(act, ms / SPEED),
    clearTimeout,
  };
  const context = createContext({ host, TextEncoder, TextDecoder, atob, btoa }) as { phone: Phone };
  for (const name of ["nativeSide.js", "nativeViews.js"]) {
    runInContext(readFileSync(join(__dirname, name), "utf8"), context, { filename: name });
  }
  runInContext(bundle, context, { filename: "bundle.js" });

  /** Does something, and waits until what was asked for has come and is drawn. */
  async function at<Result>(name: string, act: () => Result): Promise<Awaited<Result>> {
    place = name;
    const result = await act();
    looks = 0;
    for (let all = 0; all < MOST_LOOKS && looks < QUIET_LOOKS; all += 1) {
      await sleep(LOOK_MS);
      looks = pending > 0 ? 0 : looks + 1;
    }
    context.phone.checkSilence();
    return result;
  }
  await at(place, context.phone.start);
  return { phone: context.phone, findings, find, at };
}
