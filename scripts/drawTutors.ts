// Draws the pictures of the tutors in src/assets/voice-avatar from their puppet. After a change of it:
//   CHROMIUM=$(command -v chromium) npx tsx scripts/drawTutors.ts
import { mkdirSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";
import { pathToFileURL } from "node:url";
import type { Browser, Page } from "playwright-core";
import { openBrowser } from "../journeys/support/browser";

const FOLDER = "src/assets/voice-avatar";
const TUTORS = {
  personas: ["jasmine", "kai", "savage", "quirky"],
  avatars: ["liam", "mia", "noah", "emma", "leo", "zoe", "finn", "luna"],
};

/** In points. The figures run out at the bottom of their pictures. */
interface Frame {
  width: number;
  height: number;
  /** of the puppet's 400 by 500 */
  scale: number;
  middle: number;
  hairTop: number;
}

/** The half figure of Home. */
const FIGURE = { width: 302, height: 302, scale: 0.565, middle: 159, hairTop: 48 };
/** Waves from behind a card. */
const WAVING = { width: 300, height: 196, scale: 0.5, middle: 150, hairTop: 3 };
const BUST = { width: 168, height: 140, scale: 0.42, middle: 84, hairTop: 3 };

/** How they look at what stands beside them: a mood of the puppet, and what is different in it. */
const LOOKS = {
  /** up to a thought of the learner */
  musing: { mood: "thinking", change: { arm: 0, smile: 0.75, tilt: -3 } },
  /** at what they make of the learner */
  pondering: { mood: "thinking", change: { arm: 1, hand: "chin" } },
  /** down at a text */
  reading: { mood: "listening", change: { lx: 0, ly: 0.95, pitch: 0.55, yaw: 0, tilt: 0 } },
};
/** What a tutor does in a chat. Only the mouth is another one while they talk. */
const POSES = {
  resting: "pose=idle",
  talking: "pose=idle&mouth=ah",
  listening: "pose=listening",
  thinking: "pose=thinking",
  happy: "pose=happy",
  greeting: "pose=greet",
};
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

function save(path: string, webp: string) {
  mkdirSync(dirname(`${FOLDER}/${path}`), { recursive: true });
  writeFileSync(`${FOLDER}/${path}.webp`, webp, "base64");
}

/** A head on its disc, for rounds of 36 to 96 points. */
async function drawPortrait(browser: Browser, folder: string, tutor: string) {
  const page = await browser.newPage({ viewport: { width: 288, height: 288 } });
  await page.goto(puppet(tutor, "pose=idle&crop=head&disc&pen=8"));
  save(`${folder}/${tutor}`, (await take(page, 0.86)).webp);
  await page.close();
}

async function drawFigure(browser: Browser, tutor: string) {
  const page = await openFrame(browser, FIGURE);
  await page.goto(puppet(tutor, `pose=${GREETING.includes(tutor) ? "greet" : "happy"}`));
  await saveFigure(page, `figures/${tutor}`, FIGURE);
}

async function drawPose(browser: Browser, tutor: string, pose: keyof typeof POSES) {
  const page = await openFrame(browser, FIGURE, pose === "greeting" ? 2 : 1.5);
  await page.goto(puppet(tutor, POSES[pose]));
  await saveFigure(page, `${pose}/${tutor}`, FIGURE);
}

async function drawWaving(browser: Browser, tutor: string) {
  const page = await openFrame(browser, WAVING);
  await page.goto(puppet(tutor, "pose=greet"));
  await saveFigure(page, `waving/${tutor}`, WAVING);
}

async function drawLook(browser: Browser, tutor: string, look: keyof typeof LOOKS) {
  const { mood, change } = LOOKS[look];
  const page = await openFrame(browser, BUST);
  await page.goto(puppet(tutor, "pose=idle"));
  await page.evaluate(`
    OWN["${tutor}"]["${mood}"] = { ...OWN["${tutor}"]["${mood}"], ...${JSON.stringify(change)} };
    puppet.mood = "${mood}";
    puppet.advance(2);
    puppet.pose();
    puppet.draw();
  `);
  await saveFigure(page, `${look}/${tutor}`, BUST);
}

const openFrame = (browser: Browser, { width, height }: Frame, deviceScaleFactor = 3) =>
  browser.newPage({ viewport: { width, height }, deviceScaleFactor });

async function saveFigure(page: Page, path: string, { scale, middle, hairTop }: Frame) {
  const place = (top: number) =>
    page.addStyleTag({
      content: `svg { position: absolute; overflow: visible; left: ${middle - 200 * scale}px; top: ${top}px;
        width: ${400 * scale}px; height: ${500 * scale}px }`,
    });
  await place(0);
  const { top } = await take(page, 0);
  await place(hairTop - top);
  save(path, (await take(page, 0.86)).webp);
  await page.close();
}

async function draw() {
  const browser = await openBrowser();
  for (const [folder, tutors] of Object.entries(TUTORS)) {
    for (const tutor of tutors) {
      await drawPortrait(browser, folder, tutor);
      await drawFigure(browser, tutor);
      await drawWaving(browser, tutor);
      await drawLook(browser, tutor, "musing");
      await drawLook(browser, tutor, "pondering");
      for (const pose of Object.keys(POSES)) await drawPose(browser, tutor, pose as keyof typeof POSES);
    }
  }
  for (const tutor of [...TUTORS.personas, "aarav"]) await drawLook(browser, tutor, "reading");
  await browser.close();
}

void draw();
