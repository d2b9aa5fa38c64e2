import { mkdirSync } from "node:fs";
import { parseArgs } from "node:util";
import { openBrowser } from "./browser";
import { Stage } from "./stage";

const USAGE = `npm run look -- ROUTE takes pictures of a screen into pictures/. A screen in a tab is "Main/MeTab".
  --params '{"title":"…"}'   what the route is opened with
  --as newcomer | nobody     instead of the demo account
  --language zh-CN           the language of the device, English without it
  --tap "Label"              taps that come before the picture, as many as needed`;

async function look() {
  const { values, positionals } = parseArgs({
    allowPositionals: true,
    options: {
      params: { type: "string", default: "{}" },
      as: { type: "string", default: "demo" },
      language: { type: "string", default: "en-US" },
      tap: { type: "string", multiple: true, default: [] },
    },
  });
  const [route = ""] = positionals;
  if (!route) return console.log(USAGE);
  const params = JSON.parse(values.params);
  const as = values.as === "nobody" ? null : (values.as as "demo" | "newcomer");

  const browser = await openBrowser();
  const stage = new Stage(browser);
  await stage.begin();
  mkdirSync("pictures", { recursive: true });

  async function takePicture(device: "phone" | "tablet", theme: "light" | "dark") {
    const person = await stage.open({ device, theme, as, language: values.language });
    if (as) await person.open(route, params);
    await person.page.waitForTimeout(1500);
    for (const label of values.tap) await person.tap(label);
    await person.page.waitForTimeout(values.tap.length ? 800 : 0);
    const path = `pictures/${route.replace("/", "-")}-${device}-${theme}.png`;
    await person.page.screenshot({ path });
    console.log(path);
  }

  try {
    await Promise.all([
      takePicture("phone", "light"),
      takePicture("phone", "dark"),
      takePicture("tablet", "light"),
      takePicture("tablet", "dark"),
    ]);
  } catch (error) {
    console.error(`${(error as Error).message}\n${stage.log.slice(-20).join("\n")}`);
    process.exitCode = 1;
  }
  await stage.end();
  await browser.close();
}

look();
