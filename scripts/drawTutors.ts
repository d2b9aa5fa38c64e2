// Draws the pictures of the tutors in src/assets/voice-avatar. After a change of their figures:
//   CHROMIUM=$(command -v chromium) npx tsx scripts/drawTutors.ts
import { mkdirSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";
import type { Browser, Page } from "playwright-core";
import { openBrowser } from "../journeys/support/browser";
import { openStudio, sit } from "./tutorStudio";
import type { Sitting, TutorId } from "./tutorStudioPage";

const FOLDER = "src/assets/voice-avatar";
const TUTORS: Record<string, TutorId[]> = {
  personas: ["jasmine", "kai", "savage", "quirky"],
  avatars: ["liam", "mia", "noah", "emma", "leo", "zoe", "finn", "luna"],
};

/** In points. The figures run out at the bottom of their pictures. */
interface Frame {
  width: number;
  height: number;
  /** of the stage of 400 by 500 */
  scale: number;
  middle: number;
  hairTop: number;
}

/** The half figure of Home. */
const FIGURE = { width: 302, height: 302, scale: 0.565, middle: 159, hairTop: 48 };
/** Waves from behind a card. */
const WAVING = { width: 300, height: 196, scale: 0.5, middle: 150, hairTop: 3 };
const BUST = { width: 168, height: 140, scale: 0.42, middle: 84, hairTop: 3 };

/** How they look at what stands beside them. */
const LOOKS = {
  /** up to a thought of the learner */
  musing: { mood: "thinking", change: { arm: 0, smile: 0.75, tilt: -3 } },
  /** at what they make of the learner */
  pondering: { mood: "thinking", change: { arm: 1, hand: "chin" } },
  /** down at a text */
  reading: { mood: "listening", change: { lookX: 0, lookY: 0.95, pitch: 0.55, yaw: 0, tilt: 0 } },
} satisfies Record<string, Omit<Sitting, "tutor">>;
/** What a tutor does in a chat. Only the mouth is another one while they talk. */
const POSES: Record<string, Omit<Sitting, "tutor">> = {
  resting: { mood: "idle" },
  talking: { mood: "idle", saysAh: true },
  listening: { mood: "listening" },
  thinking: { mood: "thinking" },
  happy: { mood: "happy" },
  greeting: { mood: "greet" },
};
/** The two who smile little look better with a hand up. */
const GREETING: TutorId[] = ["kai", "savage"];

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
async function drawPortrait(browser: Browser, folder: string, tutor: TutorId) {
  const page = await browser.newPage({ viewport: { width: 288, height: 288 } });
  await openStudio(page);
  await sit(page, { tutor, mood: "idle", isPortrait: true });
  save(`${folder}/${tutor}`, (await take(page, 0.86)).webp);
  await page.close();
}

async function drawFigure(
  browser: Browser,
  folder: string,
  frame: Frame,
  sitting: Sitting,
  deviceScaleFactor = 3,
) {
  const { width, height, scale, middle, hairTop } = frame;
  const page = await browser.newPage({ viewport: { width, height }, deviceScaleFactor });
  const place = (top: number) =>
    page.addStyleTag({
      content: `body > svg { position: absolute; left: ${middle - 200 * scale}px; top: ${top}px;
        width: ${400 * scale}px; height: ${500 * scale}px }`,
    });
  await openStudio(page);
  await sit(page, sitting);
  await place(0);
  const { top } = await take(page, 0);
  await place(hairTop - top);
  save(`${folder}/${sitting.tutor}`, (await take(page, 0.86)).webp);
  await page.close();
}

const drawLook = (browser: Browser, tutor: TutorId, look: keyof typeof LOOKS) =>
  drawFigure(browser, look, BUST, { tutor, ...LOOKS[look], after: 2 });

async function draw() {
  const browser = await openBrowser();
  for (const [folder, tutors] of Object.entries(TUTORS)) {
    for (const tutor of tutors) {
      await drawPortrait(browser, folder, tutor);
      const mood = GREETING.includes(tutor) ? "greet" : "happy";
      await drawFigure(browser, "figures", FIGURE, { tutor, mood });
      await drawFigure(browser, "waving", WAVING, { tutor, mood: "greet" });
      await drawLook(browser, tutor, "musing");
      await drawLook(browser, tutor, "pondering");
      for (const [pose, sitting] of Object.entries(POSES)) {
        await drawFigure(browser, pose, FIGURE, { tutor, ...sitting }, pose === "greeting" ? 2 : 1.5);
      }
    }
  }
  for (const tutor of [...(TUTORS.personas ?? []), "aarav" as const])
    await drawLook(browser, tutor, "reading");
  await browser.close();
}

void draw();
