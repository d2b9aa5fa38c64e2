/*
 * Checks which headers a conversation's requests get, with cached settings that disagree with the
 * device, first without a token and then with one.
 */
import { useAuthStore } from "@/data/authStore";
import { setApiClientCachedSettings } from "@/data/http";
import { buildVoiceHeaders } from "./voiceHeaders";

test("a conversation says who talks, in which languages and in which learning space", async () => {
  setApiClientCachedSettings({ uiLocale: "fr", activeLearningSpaceId: 7, learningLanguage: "en" });
  // The settings say `fr` and `en`, yet the locale headers are `en-US`; only the learning space 7
  // comes from them.
  expect(await buildVoiceHeaders()).toEqual({
    "X-User-Locale": "en-US",
    "X-User-Timezone": expect.any(String),
    "X-Corvane-Ui-Locale": "en-US",
    "X-Corvane-Support-Locale": "en-US",
    "X-Corvane-Learning-Space-Id": "7",
    "X-Corvane-Selector-Source": "device",
  });
  useAuthStore.setState({ token: "t" });
  expect(await buildVoiceHeaders()).toMatchObject({ Authorization: "Bearer t" });
});
