import { reportAutomaticError } from "@/services/diagnostics/automaticErrorReporting";
import type { RecommendPreferences } from "./feedsApi";
import { createPreferencesEditor } from "./preferencesEditor";

jest.mock("@/services/diagnostics/automaticErrorReporting", () => ({
  captureAutomaticErrorContext: () => ({}),
  reportAutomaticError: jest.fn(),
}));

const stored: RecommendPreferences = {
  preferredArticleLevel: "b1",
  preferredArticleLength: 250,
  interestTopicSlugs: [],
  preferredAlbums: [],
  preferredArticleStyles: [],
  articleTitleLocale: "",
  availableTopics: [],
  availableAlbums: [],
  availableTitleLocales: [],
  supportLocale: "zh-CN",
};

function openEditor(known?: RecommendPreferences) {
  const services = {
    load: jest.fn(async () => stored),
    store: jest.fn(async (preferences: RecommendPreferences) => preferences),
    remember: jest.fn(),
    refresh: jest.fn(async () => {}),
  };
  const editor = createPreferencesEditor({ known, ...services });
  return { ...services, editor, shown: () => editor.form.getState() };
}

test("a length that is not offered stands in the field", async () => {
  const { editor, shown } = openEditor();
  expect(shown()).toMatchObject({ isLoading: true, preferences: undefined });
  await editor.open();
  expect(shown()).toMatchObject({ isLoading: false, customLength: "250" });
});

test("the server's answer does not overwrite what the learner has begun to change", async () => {
  const { editor, shown, remember } = openEditor({ ...stored, preferredArticleLevel: "a2" });
  const opening = editor.open();
  editor.touch();
  await opening;
  expect(shown().preferences?.preferredArticleLevel).toBe("a2");
  expect(remember).not.toHaveBeenCalled();
});

test("without an answer the known preferences stay, and only their lack is told", async () => {
  const known = openEditor(stored);
  known.load.mockRejectedValue(new Error());
  await known.editor.open();
  expect(known.shown().preferences).toBe(stored);
  expect(known.shown().failure).toBeUndefined();

  const unknown = openEditor();
  unknown.load.mockRejectedValue(new Error());
  await unknown.editor.open();
  expect(unknown.shown()).toMatchObject({
    isLoading: false,
    failure: { text: "recommend_pref_load_failed" },
  });
});

test.each([
  ["800", 500],
  ["120", 120],
  ["", 0],
  ["many", 0],
])("a typed length of %p is stored as %p", async (typed, preferredArticleLength) => {
  const { editor, store } = openEditor(stored);
  editor.typeLength(typed);
  expect(await editor.save()).toBe(true);
  expect(store).toHaveBeenCalledWith(expect.objectContaining({ preferredArticleLength }));
});

test("after a failed refresh only the refresh is repeated, until something changes", async () => {
  const { editor, shown, store, refresh } = openEditor(stored);
  refresh.mockRejectedValueOnce(new Error());
  expect(await editor.save()).toBe(false);
  expect(shown()).toMatchObject({ isStored: true, failure: { text: "core_recommend_load_failed" } });
  expect(await editor.save()).toBe(true);
  expect(store).toHaveBeenCalledTimes(1);

  editor.updateLocalPrefs({ preferredArticleLevel: "c1" });
  await editor.save();
  expect(store).toHaveBeenCalledTimes(2);
});

test("a refused save keeps the changes and is reported once", async () => {
  const { editor, shown, store, refresh } = openEditor(stored);
  store.mockRejectedValueOnce(new Error());
  editor.updateLocalPrefs({ preferredArticleLevel: "c1" });
  expect(await editor.save()).toBe(false);
  expect(refresh).not.toHaveBeenCalled();
  expect(shown()).toMatchObject({
    isSaving: false,
    isStored: false,
    preferences: { preferredArticleLevel: "c1" },
    failure: { text: "recommend_pref_save_failed" },
  });
  expect(reportAutomaticError).toHaveBeenCalledTimes(1);
  expect(reportAutomaticError).toHaveBeenCalledWith(
    expect.objectContaining({ errorCode: "RECOMMEND_PREFS_SAVE_FAILED" }),
  );
});
