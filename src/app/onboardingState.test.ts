import { sleep } from "@/platform/clock";
import { scriptedClock } from "@/platform/scriptedClock";
import {
  type OnboardingServices,
  type OnboardingState,
  resolveLearningSpaceOnboardingState,
  undecided,
} from "./onboardingState";

const done = { learningSpaceOnboardingCompleted: true };
const notDone = { learningSpaceOnboardingCompleted: false };
const networkDown = Object.assign(new Error("Network Error"), { code: "ERR_NETWORK" });
const serverBroken = Object.assign(new Error("Server answered 500"), { response: { status: 500 } });

type Step = object | Error | null;

async function run(script: {
  snapshot?: object;
  cached?: object;
  answers: Step[];
  /** ms until an answer comes */
  slowness?: number;
  leaveAfter?: number;
}) {
  const clock = scriptedClock();
  const waits: number[] = [];
  const seen: OnboardingState[] = [{ ...undecided }];
  const answers = [...script.answers];
  let asked = 0;
  const services: OnboardingServices = {
    isCurrent: () => script.leaveAfter === undefined || asked < script.leaveAfter,
    snapshot: () => script.snapshot,
    loadCached: async () => script.cached,
    fetchSettings: async () => {
      asked += 1;
      const answer = answers.shift();
      if (script.slowness) await sleep(clock, script.slowness);
      if (answer instanceof Error) throw answer;
      return answer;
    },
    isTransient: (error) => !(error as { response?: object }).response,
    wait: (ms) => {
      waits.push(ms);
      return sleep(clock, ms);
    },
    untilForeground: async () => {},
    update: (change) => void seen.push({ ...(seen.at(-1) as OnboardingState), ...change }),
    describe: (failure) => (failure === serverBroken ? "try later" : "no settings"),
  };
  const run = resolveLearningSpaceOnboardingState(services);
  await clock.pass(100_000);
  await run;
  return { waits: waits.slice(1), seen, last: seen.at(-1) };
}

beforeEach(() => {
  jest.spyOn(console, "log").mockImplementation();
  jest.spyOn(console, "warn").mockImplementation();
});

test.each([
  [
    "a remembered answer stands against a broken server",
    { cached: done, answers: [serverBroken] },
    false,
    null,
  ],
  ["the server corrects a remembered answer", { snapshot: done, answers: [notDone] }, true, null],
  ["a record without the flag counts as done", { answers: [{ theme: "dark" }] }, false, null],
  ["a broken server with nothing remembered is an error", { answers: [serverBroken] }, null, "try later"],
  ["an empty answer is an error", { answers: [null] }, null, "no settings"],
])("%s", async (_name, script, needsOnboarding, error) => {
  expect((await run(script)).last).toEqual({ needsOnboarding, error, waitingForNetwork: false });
});

test("a lost network is waited for, longer each time, and shown from the third failure on", async () => {
  const { waits, seen, last } = await run({ answers: [...Array(7).fill(networkDown), done] });
  expect(waits).toEqual([800, 2000, 5000, 10_000, 15_000, 15_000, 15_000]);
  expect(seen.findIndex((state) => state.waitingForNetwork)).toBe(1);
  expect(last).toEqual({ needsOnboarding: false, error: null, waitingForNetwork: false });
});

test("a start without an answer says after ten seconds that it waits for the network", async () => {
  const { seen } = await run({ answers: [done], slowness: 12_000 });
  expect(seen.map(({ waitingForNetwork }) => waitingForNetwork)).toEqual([false, true, false]);
});

test("the outcome for a session that has ended changes nothing", async () => {
  const { seen } = await run({ answers: [done], leaveAfter: 1 });
  expect(seen).toEqual([undecided]);
});
