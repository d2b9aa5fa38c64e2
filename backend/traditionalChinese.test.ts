import { openBackend } from "./testClient";

test("a learner in Taiwan reads and looks up in Traditional Chinese, and what they wrote stays", async () => {
  const { ask, signIn } = openBackend();
  const token = await signIn("yating@selvano.test");
  const headers = { "x-corvane-ui-locale": "zh-TW" };

  const found = await ask("POST", "/api/front/ai/v1/word/candidates", {
    token,
    headers,
    body: { query: "尷尬的" },
  });
  expect(found.body.items[0]).toMatchObject({ word: "awkward", exampleTranslation: "場面一時冷了下來。" });

  const refused = await ask("POST", "/api/front/ai/v1/sentence/translate", {
    token,
    headers,
    body: { sentence: "Nobody has translated this." },
  });
  expect(refused.body.message).toBe("此伺服器沒有這段文字的譯文，請逐個查詢單字。");

  const { body } = await ask("GET", "/api/front/word/v1/search-history", { token, headers });
  expect(JSON.stringify(body)).toContain("尷尬的");

  const profile = { personaKey: "jasmine", learnerDisplayName: "余小姐" };
  await ask("PUT", "/api/front/voice/learning-profile", { token, headers, body: profile });
  const known = await ask("GET", "/api/front/voice/learning-profile?personaKey=jasmine", { token, headers });
  expect(JSON.stringify(known.body)).toContain("余小姐");
});

test("what one reader types changes nothing that another one reads", async () => {
  const { ask, signIn } = openBackend();
  const headers = { "x-corvane-ui-locale": "zh-TW" };
  const [yating, ren] = [await signIn("yating@selvano.test"), await signIn("ren@selvano.test")];
  const translate = (token: string) =>
    ask("POST", "/api/front/ai/v1/sentence/translate", { token, headers, body: { sentence: "Nobody did." } });
  const refusal = "此服务器没有这段文字的译文，请逐个查询单词。";
  await ask("POST", "/api/front/ai/v1/word/candidates", { token: yating, headers, body: { query: refusal } });
  expect((await translate(ren)).body.message).toBe("此伺服器沒有這段文字的譯文，請逐個查詢單字。");

  // But her name is hers on everybody's screen.
  await ask("PUT", "/api/front/user/v1/me", { token: yating, headers, body: { name: "余小姐" } });
  const { code } = (await ask("GET", "/api/front/gamification/v1/profile", { token: yating })).body.invite;
  const preview = `/api/public/gamification/v1/invite/preview?code=${code}`;
  expect((await ask("GET", preview, { headers })).body.inviterName).toBe("余小姐");
});
