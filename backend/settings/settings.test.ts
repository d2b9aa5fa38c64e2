import { DEMO_EMAIL } from "../seed";
import { openBackend } from "../testClient";

const SETTINGS = "/compat/api/v1/user/settings";
const SPACES = "/compat/api/v1/learning-spaces";

async function openSettings(email: string) {
  const { ask, signIn } = openBackend();
  const token = await signIn(email);
  const put = async (body: object) => (await ask("PUT", SETTINGS, { token, body })).body;
  const get = async () => (await ask("GET", SETTINGS, { token })).body.data.settings;
  const spaces = async () => (await ask("GET", SPACES, { token })).body.data;
  const open = (path: string, body = {}) => ask("POST", `${SPACES}${path}`, { token, body });
  return { put, get, spaces, open };
}

test("a new account meets the onboarding with one English space, which its choices go into", async () => {
  const { put, get, spaces } = await openSettings("new@selvano.test");
  const before = await get();
  expect(before).toMatchObject({ learning_space_onboarding_completed: false, learning_language: "en" });

  const chosen = {
    nativeLocale: "ja-JP",
    uiLocale: "ja-JP",
    defaultSupportLocale: "ja-JP",
    supportLocale: "ja-JP",
  };
  const { data } = await put({
    ...chosen,
    learningLanguage: "en",
    proficiencyLevel: "",
    learningSpaceOnboardingCompleted: true,
  });
  expect(data.settings).toMatchObject({
    learning_space_onboarding_completed: true,
    effective_ui_locale: "ja-JP",
    effective_support_locale: "ja-JP",
    resolved_task_intensity: "standard",
    resolved_learning_space_id: before.resolved_learning_space_id,
    current_learning_space: { support_locale: "ja-JP", status: "ready" },
  });
  expect((await spaces()).spaces).toHaveLength(1);
});

test("a patch is taken whole or not at all", async () => {
  const { put, get } = await openSettings(DEMO_EMAIL);
  const before = await get();
  for (const wrong of [
    { reviewFrontCard: "back" },
    { isAdmin: true },
    { uiLocale: "" },
    { dailyReviewGoal: 0 },
  ]) {
    expect(await put({ theme: "dark", ...wrong })).toMatchObject({ code: 400, data: null });
  }
  expect(await put({ theme: "dark", learningLanguage: "ja" })).toMatchObject({ code: 400 });
  expect(await get()).toEqual(before);
});

test("a pair of languages has one space, however often it is added", async () => {
  const { put, get, spaces, open } = await openSettings(DEMO_EMAIL);
  const first = (await get()).current_learning_space.id;
  const { body } = await open("", { learningLanguage: "en", supportLocale: "fr-FR" });
  const second = body.data.space.id;
  expect(second).not.toBe(first);
  expect((await open("", { learningLanguage: "en", supportLocale: "zh-CN" })).body.data.space.id).toBe(first);
  expect((await open(`/${second}/activate`)).body.data.resolved_learning_space_id).toBe(second);

  // Explained in Chinese from now on: that is what the first one is.
  await put({ supportLocale: "zh-CN" });
  expect((await get()).current_learning_space.id).toBe(first);
  expect((await spaces()).spaces).toHaveLength(2);
  expect((await open("/999/activate")).body.code).toBe(404);
});
