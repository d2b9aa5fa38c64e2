import { type QueryKey, QueryObserver } from "@tanstack/react-query";
import { compatClient, directClient } from "@/data/http";
import { queryClient } from "@/data/queryClient";
import { queryKeys } from "@/data/queryKeys";
import { scriptServer } from "@/data/scriptedServer";
import { followEarnings } from "./earnings";

followEarnings();
afterEach(() => queryClient.clear());

const EPISODE = "/front/reading/v1/episodes/7/progress";
const profile = queryKeys.user.gamification();
const isOld = () => queryClient.getQueryState(profile)?.isInvalidated;

test.each([
  ["a word that is marked", () => compatClient.post("/word/add/enhanced"), { code: 0 }, true],
  ["a word from the dictionary", () => directClient.post("/front/word/v1/add"), {}, true],
  ["an article read", () => compatClient.post("/article/read"), { code: 0 }, true],
  ["one that was recommended", () => directClient.post("/front/home/v1/recommend/mark-read"), {}, true],
  ["one that was heard", () => directClient.post("/front/article/v1/listen"), {}, true],
  ["a text written to order", () => directClient.post("/front/express/v1/generate"), {}, true],
  ["an episode read", () => directClient.put(EPISODE, { status: "read" }), {}, true],
  ["a page of it", () => directClient.put(EPISODE, { status: "in_progress" }), {}, false],
  ["a refusal", () => compatClient.post("/word/add"), { code: 7 }, false],
  ["a look", () => compatClient.get("/article/list"), { code: 0 }, false],
])("%s: whether the learner's standing is old", async (_, act, data, expected) => {
  scriptServer(() => ({ data }));
  queryClient.setQueryData(profile, {});
  await act();
  expect(isOld()).toBe(expected);
});

test("while words are marked only the tasks are asked for; what a task earns shows everywhere when it is credited", async () => {
  jest.useFakeTimers();
  scriptServer(() => ({ data: { code: 0 } }));
  const asked: string[] = [];
  const watch = (name: string, queryKey: QueryKey, record: object) =>
    new QueryObserver(queryClient, {
      queryKey,
      queryFn: () => {
        asked.push(name);
        return record;
      },
    }).subscribe(() => {});
  const ends = [
    watch("profile", profile, {}),
    watch("tasks", queryKeys.user.today(), { tasks: [{ completed: true, xpAwarded: false }] }),
  ];
  await jest.advanceTimersByTimeAsync(0);
  asked.length = 0;

  await compatClient.post("/article/read");
  await compatClient.post("/word/add");
  await jest.advanceTimersByTimeAsync(1000);
  expect(asked).toEqual(["tasks"]);
  await jest.advanceTimersByTimeAsync(60_000);
  expect(asked).toEqual(["tasks", "profile", "tasks"]);
  for (const end of ends) end();
});
