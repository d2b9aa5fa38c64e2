import type { UserSettings } from "@/services/userSettings";
import { createSettingsEditor } from "./settingsEditor";

function edit(known: UserSettings) {
  const answers: { accept: (record: UserSettings) => void; refuse: () => void }[] = [];
  const editor = createSettingsEditor(
    known,
    () =>
      new Promise((accept, reject) => {
        answers.push({ accept, refuse: () => reject(new Error("refused")) });
      }),
  );
  const change = (values: UserSettings, alsoShown?: UserSettings) => {
    editor.change(values, alsoShown).catch(() => {});
  };
  const answer = async (index: number, record?: UserSettings) => {
    if (record) answers[index]?.accept(record);
    else answers[index]?.refuse();
    await Promise.resolve();
    await Promise.resolve();
  };
  return { editor, change, answer, shown: editor.shown.getState };
}

test("a choice shows at once, and only the refused one comes back", async () => {
  const { change, answer, shown } = edit({ theme: "light", reviewAutoPlay: true, uiLocale: "en" });
  change({ theme: "dark" });
  change({ reviewAutoPlay: false });
  expect(shown()).toEqual({ theme: "dark", reviewAutoPlay: false, uiLocale: "en" });
  await answer(1, { reviewAutoPlay: false });
  await answer(0);
  expect(shown()).toEqual({ theme: "light", reviewAutoPlay: false, uiLocale: "en" });
});

test("what the server sends while a choice is under way does not hide it", async () => {
  const { editor, change, answer, shown } = edit({});
  change({ theme: "dark" });
  editor.receive({ theme: "light", uiLocale: "ja-JP" });
  expect(shown()).toEqual({ theme: "dark", uiLocale: "ja-JP" });
  await answer(0);
  expect(shown()).toEqual({ theme: "light", uiLocale: "ja-JP" });
});

test.each([
  ["the last is accepted first", [1, 0], {}, {}, "intense"],
  ["only the first is accepted", [0, 1], {}, undefined, "standard"],
  ["only the last is accepted", [0, 1], undefined, {}, "intense"],
  ["both are refused", [1, 0], undefined, undefined, "light"],
])("of two choices for one setting, %s", async (_name, order, first, last, expected) => {
  const { change, answer, shown } = edit({ taskIntensity: "light" });
  change({ taskIntensity: "standard" });
  change({ taskIntensity: "intense" });
  for (const index of order) await answer(index, index === 0 ? first : last);
  expect(shown()).toEqual({ taskIntensity: expected });
});

test("what follows from a choice is shown with it but not sent", async () => {
  const save = jest.fn(async () => ({}));
  const editor = createSettingsEditor({ englishLevel: "b1" }, save);
  await editor.change({ proficiencyLevel: "" }, { englishLevel: "" });
  expect(save).toHaveBeenCalledWith({ proficiencyLevel: "" });
  expect(editor.shown.getState()).toEqual({ proficiencyLevel: "", englishLevel: "" });
});
