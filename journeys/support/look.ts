import { mkdirSync } from "node:fs";
import { parseArgs } from "node:util";
import { openBrowser } from "./browser";
import type { Person } from "./person";
import { openPreview, previewIds } from "./previews";
import { Stage } from "./stage";

const USAGE = `npm run look -- ROUTE takes pictures of a screen into pictures/. A screen in a tab is "Main/MeTab".
  --params '{"title":"…"}'   what the route is opened with
  --as newcomer | nobody     instead of the demo account
  --language zh-CN           the language of the device, English without it
  --gallery PAGE             a page of the gallery of controls instead of a route
  --tap "Label"              taps that come before the picture, as many as needed
  --previews practice        the made-up states of the chat and the call whose ids begin so; "" for all 67
A screen that needs the one before it is reached from there: npm run look -- Support --tap "Open Diagnostics"`;

async function look() {
  const { values, positionals } = parseArgs({
    allowPositionals: true,
    options: {
      params: { type: "string", default: "{}" },
      as: { type: "string", default: "demo" },
      language: { type: "string", default: "en-US" },
      gallery: { type: "string" },
      tap: { type: "string", multiple: true, default: [] },
      previews: { type: "string" },
    },
  });
  const { gallery } = values;
  const [route = gallery ?? ""] = positionals;
  const previews = values.previews === undefined ? [] : previewIds(values.previews);
  if (!route && previews.length === 0) return console.log(USAGE);
  const params = JSON.parse(values.params);
  const as = values.as === "nobody" ? null : (values.as as "demo" | "newcomer");

  const browser = await openBrowser();
  const stage = new Stage(browser);
  await stage.begin();
  mkdirSync("pictures", { recursive: true });

  async function takePicture(device: "phone" | "tablet", theme: "light" | "dark") {
    const person = await stage.open({ device, theme, as, gallery, language: values.language });
    async function keep(name: string) {
      const path = `pictures/${name}-${device}-${theme}.png`;
      await person.page.screenshot({ path });
      console.log(path);
    }
    for (const id of previews) {
      await openPreview(person, id);
      await keep(id);
    }
    if (!route) return;
    if (as && !gallery) await person.open(route, params);
    await settle(person);
    for (const label of values.tap) {
      await person.tap(label);
      await settle(person);
    }
    await keep(route.replace("/", "-"));
  }

  try {
    await Promise.all([
      takePicture("phone", "light"),
      takePicture("phone", "dark"),
      takePicture("tablet", "light"),
      takePicture("tablet", "dark"),
    ]);
  } catch (error) {
    console.error(`${(error as Error).message}\n${await stage.keepTraces("look")}`);
    process.exitCode = 1;
  }
  await stage.end();
  await browser.close();
}

/** Until what was asked for has come and has moved to its place. */
async function settle({ page }: Person) {
  await page.waitForTimeout(500);
  await page.waitForLoadState("networkidle", { timeout: 8000 }).catch(() => {});
  await page.waitForTimeout(1000);
}

look();
