import { act, renderHook } from "@testing-library/react-native";
import {
  type CategoryPage,
  type CuratedArticle,
  getCategoryArticles,
} from "@/features/articles/feeds/feedsApi";
import { useFurtherPages } from "./useFurtherPages";

jest.mock("@/features/articles/feeds/feedsApi", () => ({ getCategoryArticles: jest.fn() }));

const SCIENCE = 4;
const article = (id: number) => ({ id }) as CuratedArticle;

function scriptedAnswers() {
  const answers: ((page: CategoryPage) => void)[] = [];
  jest.mocked(getCategoryArticles).mockImplementation(() => new Promise((answer) => answers.push(answer)));
  return answers;
}

test("each page follows the last, one request at a time", async () => {
  const answers = scriptedAnswers();
  const { result } = renderHook(useFurtherPages);
  act(() => void result.current.handleLoadMore(SCIENCE));
  act(() => void result.current.handleLoadMore(SCIENCE));
  expect(getCategoryArticles).toHaveBeenCalledTimes(1);
  expect(getCategoryArticles).toHaveBeenLastCalledWith(SCIENCE, 2, 20);
  await act(async () => answers[0]?.({ articles: [article(21)], page: 2, hasMore: true }));
  act(() => void result.current.handleLoadMore(SCIENCE));
  expect(getCategoryArticles).toHaveBeenLastCalledWith(SCIENCE, 3, 20);
  await act(async () => answers[1]?.({ articles: [article(41)], page: 3, hasMore: false }));
  expect(result.current.pages[SCIENCE]).toEqual({
    articles: [article(21), article(41)],
    page: 3,
    hasMore: false,
    isLoading: false,
  });
});

test("a page that comes after the preferences have changed is dropped", async () => {
  const answers = scriptedAnswers();
  const { result } = renderHook(useFurtherPages);
  act(() => void result.current.handleLoadMore(SCIENCE));
  act(() => result.current.dropAll());
  await act(async () => answers[0]?.({ articles: [article(21)], page: 2, hasMore: true }));
  expect(result.current.pages).toEqual({});
});
