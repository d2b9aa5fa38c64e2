import type { Person } from "./support/person";
import type { Stage } from "./support/stage";

/** Changes what the server answers to a path. */
const spoil = ({ page }: Person, path: string, change: (text: string) => string) =>
  page.route(
    (url) => url.pathname === path,
    async (route) => {
      const response = await route.fetch();
      await route.fulfill({ response, body: change(await response.text()) });
    },
  );

export async function leavesOutWhatIsBroken(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await spoil(mei, "/compat/api/vocabulary/article-learning-words", (text) =>
    text
      .replace(/"words":\[/, '"words":[null,{"word":null},"sea",')
      .replace(/"wordbooks":\[.*\]/, '"wordbooks":[null,{"code":"odd","hits":null}]'),
  );
  await spoil(mei, "/compat/api/user/info", () => "null");
  await mei.open("Reading", { articleId: "curated-1" });
  await mei.sees("Learning Words (3)");

  // The log-in page of a Wi-Fi.
  await spoil(mei, "/compat/api/word/translate/enhanced", () => "<html>Welcome to Hotel Nord</html>");
  await mei.tapWord("worried");
  await mei.sees("Translation failed");
  await mei.sees("Please try again later");
  await mei.tap("OK");
  await mei.tap("Close");
  await mei.sees("Learning Words (3)");
}

export async function startsAnewWhenWhatWasKeptIsBroken(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await mei.tap("Articles");
  await mei.sees("关灯的章鱼");
  await mei.until("keep what was answered", () =>
    mei.page.evaluate(() => {
      const key = "corvane-rq-cache";
      const kept = localStorage.getItem(key);
      const spoilt = kept?.replaceAll(/"(articles|items)":\[/g, '"$1":[null,');
      if (!spoilt || spoilt === kept) return false;
      localStorage.setItem(key, spoilt);
      return true;
    }),
  );
  await mei.restart();
  await mei.tap("Articles");
  await mei.sees("Something went wrong on this page");
  await mei.tap("Retry");
  await mei.tap("Articles");
  await mei.sees("关灯的章鱼");
}
