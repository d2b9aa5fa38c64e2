// Draws the pictures of the tutors in src/assets/voice-avatar from their puppet. After a change of it:
//   CHROMIUM=$(command -v chromium) npx tsx scripts/drawTutors.ts
import { writeFileSync } from "node:fs";
import { pathToFileURL } from "node:url";
import type { Browser, Page } from "playwright-core";
import { openBrowser } from "../journeys/support/browser";

const FOLDER = "src/assets/voice-avatar";
const TUTORS = {
  personas: ["jasmine", "kai", "savage", "quirky"],
  avatars: ["liam", "mia", "noah", "emma", "leo", "zoe", "finn", "luna"],
};

/** The half figure of Home in the points of its square box; it runs out at the bottom. */
const FIGURE = { box: 302, scale: 0.565, middle: 159, hairTop: 48 };
/** The two who smile little look better with a hand up. */
const GREETING = ["kai", "savage"];

const puppet = (tutor: string, query: string) =>
  `${pathToFileURL(`${FOLDER}/puppet.html`)}?tutor=${tutor}&frame=0.8&${query}`;

/** The picture of the page, and the first of its rows that is not empty. */
async function take(page: Page, quality: number) {
  const png = await page.screenshot({ omitBackground: true });
  return page.evaluate(
    async ([source, quality]) => {
      const image = await createImageBitmap(await (await fetch(`data:image/png;base64,${source}`)).blob());
      const canvas = document.createElement("canvas");
      Object.assign(canvas, { width: image.width, height: image.height });
      const brush = canvas.getContext("2d") as CanvasRenderingContext2D;
      brush.drawImage(image, 0, 0);
      const { data } = brush.getImageData(0, 0, image.width, image.height);
      const firstPixel = data.findIndex((value, at) => at % 4 === 3 && value > 0);
      const top = Math.floor(firstPixel / 4 / image.width) / devicePixelRatio;
      return { top, webp: canvas.toDataURL("image/webp", quality).replace(/.*,/, "") };
    },
    [png.toString("base64"), quality] as const,
  );
}

const save = (path: string, webp: string) => writeFileSync(`${FOLDER}/${path}.webp`, webp, "base64");

/** A head on its disc, for rounds of 36 to 96 points. */
async function drawPortrait(browser: Browser, folder: string, tutor: string) {
  const page = await browser.newPage({ viewport: { width: 288, height: 288 } });
  await page.goto(puppet(tutor, "pose=idle&crop=head&disc&pen=8"));
  save(`${folder}/${tutor}`, (await take(page, 0.86)).webp);
  await page.close();
}

async function drawFigure(browser: Browser, tutor: string) {
  const { box, scale, middle, hairTop } = FIGURE;
  const page = await browser.newPage({ viewport: { width: box, height: box }, deviceScaleFactor: 3 });
  await page.goto(puppet(tutor, `pose=${GREETING.includes(tutor) ? "greet" : "happy"}`));
  const place = (top: number) =>
    page.addStyleTag({
      content: `svg { position: absolute; overflow: visible; left: ${middle - 200 * scale}px; top: ${top}px;
        width: ${400 * scale}px; height: ${500 * scale}px }`,
    });
  await place(0);
  const { top } = await take(page, 0);
  await place(hairTop - top);
  save(`figures/${tutor}`, (await take(page, 0.86)).webp);
  await page.close();
}

async function draw() {
  const browser = await openBrowser();
  for (const [folder, tutors] of Object.entries(TUTORS)) {
    for (const tutor of tutors) {
      await drawPortrait(browser, folder, tutor);
      await drawFigure(browser, tutor);
    }
  }
  await browser.close();
}

void draw();
