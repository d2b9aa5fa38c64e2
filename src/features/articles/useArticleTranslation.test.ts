/*
 * Runs the translation hook against a request that stays open until the test answers it or its
 * signal is aborted. So the hook can be observed while a translation is pending, and the tests can
 * call it twice, answer in the wrong language or change the locale midway.
 */
import { act, renderHook } from "@testing-library/react-native";
import { type ArticleTranslationResult, generateArticleTranslation } from "./api";
import { useArticleTranslation } from "./useArticleTranslation";

jest.mock("./api", () => ({ generateArticleTranslation: jest.fn() }));

const translated = (translationLocale: string): ArticleTranslationResult => ({
  translationAvailable: true,
  bodyTranslation: "风在吹。",
  translationLocale,
});

function open() {
  const answers: ((result: ArticleTranslationResult) => void)[] = [];
  jest.mocked(generateArticleTranslation).mockImplementation(
    (_ref, signal) =>
      new Promise((answer, fail) => {
        answers.push(answer);
        // The last test never answers its request; without this, an aborted one would stay open
        // forever.
        signal?.addEventListener("abort", () => fail(new Error("canceled")));
      }),
  );
  const hook = renderHook(
    ({ locale }: { locale: string }) => useArticleTranslation("42", "It blows.", locale, 3),
    {
      initialProps: { locale: "zh-CN" },
    },
  );
  return { ...hook, answers };
}

test("one translation runs at a time", async () => {
  const { result, answers } = open();
  let generated: Promise<boolean[]> | undefined;
  act(() => {
    // Both calls come from the same render, before the pending state can be seen there. The second
    // must still resolve to false without a request of its own.
    generated = Promise.all([result.current.generate(), result.current.generate()]);
  });
  expect(result.current.pending).toBe(true);
  await act(async () => answers[0]?.(translated("zh-CN")));
  expect(await generated).toEqual([true, false]);
  expect(answers).toHaveLength(1);
  expect(result.current).toMatchObject({ pending: false, result: translated("zh-CN") });
});

test("a translation into another language than the one that is read now is dropped", async () => {
  const { result, answers } = open();
  act(() => void result.current.generate());
  // The hook was rendered for zh-CN, so this answer ends the run but is not kept as a result.
  await act(async () => answers[0]?.(translated("ja-JP")));
  expect(result.current).toMatchObject({ pending: false, result: undefined });
});

test("another support language ends the translation that runs", async () => {
  const { result, rerender } = open();
  let generated: Promise<boolean> | undefined;
  act(() => {
    generated = result.current.generate();
  });
  rerender({ locale: "ja-JP" });
  await act(async () => expect(await generated).toBe(false));
  expect(result.current).toMatchObject({ pending: false, result: undefined });
  // Going back to the first locale must not bring the ended run back to life.
  rerender({ locale: "zh-CN" });
  expect(result.current.pending).toBe(false);
});
