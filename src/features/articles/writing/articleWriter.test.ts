import { useAuthStore } from "@/data/authStore";
import { CompatApiError } from "@/data/envelope";
import { generateArticle } from "@/features/articles/api";
import { articleOrders } from "./articleOrders";
import { createArticleWriter, findLeftOrders } from "./articleWriter";

jest.mock("@/features/articles/api", () => ({ generateArticle: jest.fn() }));

const params = { words: ["kite"], random: false };

test("a text that could not be stored is stored by the next attempt, not written anew", async () => {
  jest.mocked(generateArticle).mockResolvedValue({ title: " Wind ", content: "# Kites\nfly." });
  const store = jest.fn().mockRejectedValueOnce(new Error()).mockResolvedValue({ id: "42" });
  const { attempt } = createArticleWriter(params, store);
  await expect(attempt()).rejects.toThrow();
  expect(await attempt()).toEqual({ articleId: "42", title: "Wind", content: "# Kites\nfly." });
  expect(generateArticle).toHaveBeenCalledTimes(1);
});

test("a text that the server will not have is written anew", async () => {
  jest.mocked(generateArticle).mockClear().mockResolvedValue({ title: "Wind", content: "It blows." });
  const refusal = new CompatApiError({ code: 400, message: "Too long" }, "");
  const store = jest.fn().mockRejectedValueOnce(refusal).mockResolvedValue({ id: "42" });
  const { attempt } = createArticleWriter(params, store);
  await expect(attempt()).rejects.toThrow("Too long");
  await attempt();
  expect(generateArticle).toHaveBeenCalledTimes(2);
});

test("a text that comes without a title is called by its heading", async () => {
  jest.mocked(generateArticle).mockResolvedValue({ title: " ", content: "# Kites\n\nThey fly." });
  const { attempt } = createArticleWriter(params, async () => ({ id: "42" }));
  expect(await attempt()).toMatchObject({ title: "Kites", content: "They fly." });
});

test("an order goes on with its own key after the app was closed, until it is stored or given up", async () => {
  jest.mocked(generateArticle).mockClear().mockResolvedValue({ title: "Wind", content: "It blows." });
  await createArticleWriter(params, jest.fn().mockRejectedValue(new Error()))
    .attempt()
    .catch(() => {});
  const [key = ""] = articleOrders.names();
  const store = jest.fn().mockResolvedValue({ id: "42" });
  await createArticleWriter(params, store, key).attempt();
  expect(store).toHaveBeenCalledWith({ title: "Wind", content: "It blows.", key });
  expect(generateArticle).toHaveBeenCalledTimes(1);
  createArticleWriter(params, store).giveUp();
  expect(articleOrders.names()).toEqual([]);
});

test("an order that is seen to is not taken up a second time, unless its session has ended", () => {
  const signIn = (session: string) =>
    useAuthStore.setState({ token: `head.${btoa('{"sub":"kai"}')}.${session}` });
  signIn("first");
  const { giveUp } = createArticleWriter(params, jest.fn());
  expect(findLeftOrders()).toEqual([]);
  signIn("second");
  expect(findLeftOrders()).toHaveLength(1);
  giveUp();
  useAuthStore.setState({ token: null });
});
