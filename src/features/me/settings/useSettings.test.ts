import { act, renderHook } from "@testing-library/react-native";
import { setApiClientCachedSettings } from "@/data/http";
import { scriptServer } from "@/data/scriptedServer";
import { useActiveLexiconStore } from "@/features/words/activeLexicon";
import { useSettings } from "./useSettings";

jest.mock("@react-navigation/native", () => ({
  ...jest.requireActual("@react-navigation/native"),
  useNavigation: () => ({ isFocused: () => true }),
}));

test.each([
  ["keeps its space", 4, { lexiconId: 9, learningSpaceId: 4 }],
  ["goes on in another space", 5, { lexiconId: null, learningSpaceId: 5 }],
])("the active wordbook of a learner who %s with a new language of explanations", async (_, id, expected) => {
  for (const method of ["log", "warn"] as const) jest.spyOn(console, method).mockImplementation(() => {});
  setApiClientCachedSettings({ resolvedLearningSpaceId: 4 });
  const { setActiveLexicon } = useActiveLexiconStore.getState();
  setActiveLexicon({ lexiconCode: "exam", lexiconId: 9, learningSpaceId: 4 });
  scriptServer(() => ({
    data: { code: 0, message: "", data: { settings: { resolved_learning_space_id: id } } },
  }));

  const { result } = renderHook(useSettings);
  await act(async () => result.current.handleLocaleChange("supportLocale", "ja-JP"));
  expect(useActiveLexiconStore.getState()).toMatchObject(expected);
});
