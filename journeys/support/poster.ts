import { writeFileSync } from "node:fs";
import { openBrowser } from "./browser";
import type { Person } from "./person";
import { Stage } from "./stage";

// Takes the README's picture anew: `node scripts/withBrowser.mjs poster`

const DAY = "2026-12-23T09:00:00+08:00";

async function takePictures(stage: Stage) {
  const take = async ({ page }: Person) => {
    await page.waitForTimeout(1500);
    return (await page.screenshot()).toString("base64");
  };
  const tablet = await stage.open({ as: "demo", at: DAY, device: "tablet" });
  await tablet.tap("Articles");

  const reader = await stage.open({ as: "demo", at: DAY });
  await reader.tap("Articles");
  await reader.tap("关灯的章鱼");
  await reader.tapWord("worried");

  const listener = await stage.open({ as: "demo", at: DAY, theme: "dark" });
  await listener.tap("Articles");
  await listener.tap("关灯的章鱼");
  await listener.tap("Listen mode");

  return { tablet: await take(tablet), left: await take(reader), right: await take(listener) };
}

/** Runs in the page: lays the screens on each other, as devices. */
async function compose(screens: Record<"tablet" | "left" | "right", string>) {
  const canvas = new OffscreenCanvas(1600, 880);
  const brush = canvas.getContext("2d") as OffscreenCanvasRenderingContext2D;
  const place = async (screen: string, x: number, y: number, width: number, radius: number) => {
    const picture = new Image();
    picture.src = `data:image/png;base64,${screen}`;
    await picture.decode();
    const height = (width * picture.height) / picture.width;
    const frame = 9;
    brush.save();
    brush.shadowColor = "rgba(0, 40, 24, 0.28)";
    brush.shadowBlur = 36;
    brush.shadowOffsetY = 14;
    brush.fillStyle = "#16191D";
    brush.beginPath();
    brush.roundRect(x - frame, y - frame, width + 2 * frame, height + 2 * frame, radius + frame);
    brush.fill();
    brush.restore();
    brush.save();
    brush.beginPath();
    brush.roundRect(x, y, width, height, radius);
    brush.clip();
    brush.drawImage(picture, x, y, width, height);
    brush.restore();
  };
  await place(screens.tablet, 240, 50, 1120, 22);
  await place(screens.left, 110, 130, 330, 34);
  await place(screens.right, 1160, 130, 330, 34);
  const file = await canvas.convertToBlob({ type: "image/webp", quality: 0.86 });
  return Array.from(new Uint8Array(await file.arrayBuffer()));
}

async function drawPoster() {
  const browser = await openBrowser();
  const stage = new Stage(browser);
  await stage.begin();
  const screens = await takePictures(stage);
  const page = await browser.newPage();
  await page.addInitScript("globalThis.__name = (value) => value");
  await page.goto("about:blank");
  writeFileSync("docs/screens.webp", Buffer.from(await page.evaluate(compose, screens)));
  await stage.end();
  await browser.close();
}

drawPoster();
