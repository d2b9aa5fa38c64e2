import { randomUUID } from "node:crypto";
import type { FastifyInstance, FastifyRequest } from "fastify";
import { actOnce } from "../actOnce";
import { DAY } from "../days";
import { fields, Refusal, text } from "../replies";
import { type Account, part, type World } from "../world";
import type { Band } from "./scoring";

export const KINDS = ["vocab", "reading", "listening", "speaking"] as const;
export type Kind = (typeof KINDS)[number];

/** One test that a learner has begun. `State` is what its kind needs until it ends. */
export interface Test<State = unknown> {
  id: string;
  kind: Kind;
  status: "open" | "scoring" | "failed" | "completed";
  createdAt: string;
  completedAt?: string;
  band?: Band;
  result?: object;
  state?: State;
}

export type OpenTest<State> = Test<State> & { state: State };

/** For so long a learner remembers what was asked. */
const FRESH_MEMORY = 7 * DAY;

export const testsOf = (account: Account) =>
  part(account, "assessment", () => ({
    /** the latest last */
    tests: [] as Test[],
    /** The ids of all that was ever asked, the latest last. */
    met: [] as string[],
    /** What the learner says of themselves. */
    selfReport: {} as Partial<Record<Kind, Band>>,
  }));

/** Whoever begins anew has given up the test that was still open. */
export function beginTest<State>(world: World, account: Account, kind: Kind, state: State): OpenTest<State> {
  const record = testsOf(account);
  record.tests = record.tests.filter((test) => test.kind !== kind || test.status !== "open");
  const createdAt = new Date(world.now()).toISOString();
  const test: OpenTest<State> = { id: randomUUID(), kind, status: "open", createdAt, state };
  record.tests.push(test);
  return test;
}

export function openTest<State>(account: Account, kind: Kind, id: unknown) {
  const test = testsOf(account).tests.find((one) => one.id === id && one.kind === kind);
  if (test?.status !== "open") throw new Refusal("This test is over.", "这次测试已经结束。", { status: 409 });
  return test as OpenTest<State>;
}

export function completeTest(world: World, test: Test, band: Band, result: object) {
  const completedAt = new Date(world.now()).toISOString();
  Object.assign(test, { status: "completed", band, completedAt, result: { ...result, completedAt } });
  delete test.state;
  return test.result as object;
}

/** Takes the answers of a part. What arrives twice, since its answer was lost, counts once. */
export function handIn<State>(
  world: World,
  request: FastifyRequest,
  kind: Kind,
  act: (account: Account, test: OpenTest<State>, body: Record<string, unknown>) => object,
) {
  const account = world.signedIn(request);
  const body = fields(request);
  return actOnce(request, account, () => act(account, openTest<State>(account, kind, body.sessionId), body));
}

/** The latest result of a kind. */
export const latestTest = (account: Account, kind: Kind) =>
  testsOf(account).tests.findLast((test) => test.kind === kind && test.status === "completed");

/** An earlier test of the same skill is surer than what the learner says; what another skill tells is less so. */
const SAME_SKILL = 0.9;
const OTHER_SKILL = 2;

export interface EarlierLevel {
  band: Band;
  spread?: number;
}

/** What is known of a skill before it is tested, if only from a skill that often goes with it. */
export function earlierLevel(
  account: Account,
  skill: Kind,
  akin: Kind,
  selfBand?: Band,
): EarlierLevel | undefined {
  const own = latestTest(account, skill)?.band;
  if (own) return { band: own, spread: SAME_SKILL };
  const other = latestTest(account, akin)?.band;
  if (other) return { band: other, spread: OTHER_SKILL };
  return selfBand && { band: selfBand };
}

/** What is known of the learner's levels: measured, and as they see themselves. */
export function skillLevels(account: Account) {
  const { selfReport } = testsOf(account);
  return KINDS.flatMap((skill) => [
    ...levelOf(skill, latestTest(account, skill)?.band, "test"),
    ...levelOf(skill, selfReport[skill], "self_report"),
  ]);
}

const levelOf = (skill: Kind, band: Band | undefined, source: "test" | "self_report") =>
  band ? [{ skill, band, source }] : [];

interface Item {
  id: string;
  difficulty: number;
}

/**
 * Something around a level that the learner has never been asked. When there is none left within a band, it is what
 * was asked longest ago.
 */
export function pickNear<T extends Item>(account: Account, items: T[], level: number): T {
  const { met } = testsOf(account);
  const wanted = Math.min(6, Math.max(0, level));
  const distance = ({ difficulty }: T) => Math.abs(difficulty - wanted);
  const near = items.filter((item) => distance(item) <= 1).sort((a, b) => distance(a) - distance(b));
  const fresh = near.find(({ id }) => !met.includes(id));
  const picked = fresh ?? near.toSorted((a, b) => met.indexOf(a.id) - met.indexOf(b.id))[0];
  if (!picked) throw new Error(`There is nothing to ask at level ${level}.`);
  testsOf(account).met = [...met.filter((id) => id !== picked.id), picked.id];
  return picked;
}

/** What the tests have in common: where the learner stands, and what came out of earlier ones. */
export function testsArea(app: FastifyInstance, world: World) {
  app.get("/api/front/assessment/v1/overview", (request) => {
    const account = world.signedIn(request);
    const cooldowns = KINDS.flatMap((kind) => {
      const { band, completedAt = "" } = latestTest(account, kind) ?? {};
      const retryAt = () => new Date(Date.parse(completedAt) + FRESH_MEMORY).toISOString();
      return band ? [[kind, { band, retryAt: retryAt() }]] : [];
    });
    return { cooldowns: Object.fromEntries(cooldowns), skills: skillLevels(account) };
  });

  app.get("/api/front/assessment/v1/history", (request) => {
    const { kind, limit = "20" } = request.query as { kind?: string; limit?: string };
    const tests = testsOf(world.signedIn(request)).tests.filter(
      (test) => test.kind === kind && test.status !== "open",
    );
    const items = tests.reverse().slice(0, Number(limit));
    return {
      items: items.map(({ id, status, band, completedAt, createdAt }) => ({
        sessionId: id,
        status,
        band,
        completedAt,
        createdAt,
      })),
    };
  });

  app.get("/api/front/assessment/v1/sessions/:id", (request) => {
    const id = text((request.params as { id: string }).id);
    const test = testsOf(world.signedIn(request)).tests.find((one) => one.id === id);
    if (!test || test.status === "open") {
      throw new Refusal("There is no such test.", "没有这次测试。", { status: 404 });
    }
    return { status: test.status, result: test.result };
  });
}
