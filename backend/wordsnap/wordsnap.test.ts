import { openBackend } from "../testClient";

const { app, ask, signIn } = openBackend();
afterAll(() => app.close());

const PACKS = "/api/front/wordsnap/v1/packs";
const round = {
  difficulty: "easy",
  attemptId: "first",
  versionId: 1,
  correct: 4,
  total: 6,
  durationMs: 30_000,
};

test("a pack has the words of the difficulty that was asked for, and names it", async () => {
  const token = await signIn("eve@selvano.test");
  const { body } = await ask("GET", PACKS, { token });
  expect(body.packs).toHaveLength(6);
  const [{ slug, preview }] = body.packs;
  expect((await app.inject(preview[0])).headers["content-type"]).toBe("image/svg+xml");
  for (const [difficulty, count, roundSize] of [
    ["", 12, 10],
    ["easy", 6, 6],
    ["random", 12, 10],
  ]) {
    const pack = await ask("GET", `${PACKS}/${slug}?difficulty=${difficulty}`, { token });
    expect(pack.body).toMatchObject({ difficulty, availableCount: count, roundSize });
    expect(pack.body.items).toHaveLength(Number(count));
    expect((await app.inject(pack.body.items[0].visualValue)).statusCode).toBe(200);
  }
  expect((await ask("GET", `${PACKS}/${slug}?difficulty=deadly`, { token })).status).toBe(400);
  expect((await ask("GET", `${PACKS}/unknown`, { token })).status).toBe(404);
});

test("a round counts once; the last and the best are kept", async () => {
  const token = await signIn("ann@selvano.test");
  const send = (body: object) =>
    ask("POST", `${PACKS}/animals/progress`, { token, body: { ...round, ...body } });
  const progress = async () => {
    const { body } = await ask("GET", PACKS, { token });
    const card = body.packs.find(({ slug }: { slug: string }) => slug === "animals");
    return [card.progress, card.difficulties[0].progress];
  };
  expect(await progress()).toEqual([undefined, undefined]);
  await send({});
  await send({});
  await send({ attemptId: "second", correct: 2 });
  expect(await progress()).toEqual([
    { lastCorrect: 2, lastTotal: 6 },
    { attemptCount: 2, bestCorrect: 4, bestTotal: 6 },
  ]);
  expect((await send({ attemptId: "third", correct: 7 })).status).toBe(400);
});
