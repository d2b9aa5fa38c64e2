// Draws the pictures of the tutors' showcase: posters and thumbnails in backend/content/showcase, moving pictures in
// src/assets/tutor-stage. Needs ffmpeg. After a change of the figures:
//   CHROMIUM=$(command -v chromium) npx tsx scripts/filmTutors.ts
import { execFileSync } from "node:child_process";
import { mkdirSync, readFileSync } from "node:fs";
import type { Browser, Page } from "playwright-core";
import { openBrowser } from "../journeys/support/browser";
import {
  SHOWCASE_FIGURE_DROP,
  SHOWCASE_POSTER_FIT,
  SHOWCASE_TUTORS,
  type ShowcaseTutorId,
} from "../src/features/tutors/audition/showcase";
import { openStudio, sit } from "./tutorStudio";
import type { Sitting } from "./tutorStudioPage";

const TUTORS = "backend/content/showcase/v1/tutors";
const FILMS = "src/assets/tutor-stage";
/** What posters and films have behind the tutor. */
const BACKDROP = "#F2EFEA";
/** Thumbnails are shown round: the disc behind the head fills the corners. */
const THUMB = "body > svg { transform: scale(1.02) }";
const POSTER = { width: 360, height: 450 };
const FRAMES_A_SECOND = 10;

/** Forwards and back again, so that the end meets the beginning. */
const FILM = { seconds: 2.2, width: 300, quality: 50 };

/**
 * A poster shows a part of the stage. Each is drawn so that the figure stands where the living tutor will stand who
 * takes its place.
 */
function placeFigure(tutor: ShowcaseTutorId) {
  const { scale, offsetY } = SHOWCASE_POSTER_FIT[tutor];
  const [width, height] = [POSTER.width / scale, POSTER.height / scale];
  return `body { background: ${BACKDROP} }
    body > svg { position: absolute; width: ${width}px; height: ${height}px;
      left: ${-width * ((1 - scale) / 2)}px; top: ${height * ((SHOWCASE_FIGURE_DROP[tutor] ?? 0) - offsetY)}px }`;
}

/** What they say when they are first met. */
const greetingOf = (tutor: ShowcaseTutorId): Sitting["words"] =>
  JSON.parse(readFileSync(`${FILMS}/showcase.json`, "utf8")).clips[`${tutor}/greet`].words;

async function film(page: Page, name: string, sitting: Sitting & { tutor: ShowcaseTutorId }) {
  const frames: Buffer[] = [];
  for (let frame = 0; frame < FILM.seconds * FRAMES_A_SECOND; frame += 1) {
    await sit(page, { ...sitting, after: 0.8 + frame / FRAMES_A_SECOND });
    frames.push(await page.screenshot());
  }
  const loop = [...frames, ...frames.slice(1, -1).reverse()];
  const from = `-f image2pipe -framerate ${FRAMES_A_SECOND} -i -`.split(" ");
  const to =
    `-vf scale=${FILM.width}:-1 -c:v libwebp_anim -quality ${FILM.quality} -compression_level 6 -loop 0`.split(
      " ",
    );
  const file = `${FILMS}/${sitting.tutor}-stage-${name}.webp`;
  execFileSync("ffmpeg", ["-y", "-loglevel", "error", ...from, ...to, file], { input: Buffer.concat(loop) });
}

async function draw(browser: Browser, tutor: ShowcaseTutorId) {
  const folder = `${TUTORS}/${tutor}`;
  mkdirSync(folder, { recursive: true });
  const poster = await browser.newPage({ viewport: POSTER, deviceScaleFactor: 2 });
  await openStudio(poster, placeFigure(tutor));
  await sit(poster, { tutor, mood: "idle" });
  await poster.screenshot({ path: `${folder}/poster-720.jpg`, quality: 84 });
  await poster.close();

  const thumb = await browser.newPage({ viewport: { width: 192, height: 192 } });
  await openStudio(thumb, THUMB);
  await sit(thumb, { tutor, mood: "idle", isPortrait: true });
  await thumb.screenshot({ path: `${folder}/thumb.jpg`, quality: 84 });
  await thumb.close();

  const stage = await browser.newPage({ viewport: POSTER });
  await openStudio(stage, placeFigure(tutor));
  if (tutor !== "aarav") await film(stage, "idle", { tutor, mood: "idle" });
  await film(stage, "speaking", { tutor, mood: "speaking", words: greetingOf(tutor) });
  await stage.close();
}

async function drawAll() {
  mkdirSync(FILMS, { recursive: true });
  const browser = await openBrowser();
  for (const { id } of SHOWCASE_TUTORS) await draw(browser, id);
  await browser.close();
}

void drawAll();
