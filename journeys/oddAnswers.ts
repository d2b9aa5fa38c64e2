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
  await mei.sees(/^Learning Words \(4/);

  // The log-in page of a Wi-Fi.
  await spoil(mei, "/compat/api/word/translate/enhanced", () => "<html>Welcome to Hotel Nord</html>");
  await mei.tapWord("worried");
  await mei.sees("Translation failed");
  await mei.sees("Please try again later.");
  await mei.tap("OK");
  await mei.tap("Close");
  await mei.sees(/^Learning Words \(4/);
}
