// Draws the pictures of the tutors' showcase from their puppet: posters and thumbnails in backend/content/showcase,
// moving pictures in src/assets/tutor-stage. Needs ffmpeg. After a change of the puppet:
//   CHROMIUM=$(command -v chromium) npx tsx scripts/filmTutors.ts
import { execFileSync } from "node:child_process";
import { mkdirSync } from "node:fs";
import { pathToFileURL } from "node:url";
import type { Browser, Page } from "playwright-core";
import { openBrowser } from "../journeys/support/browser";
import {
  SHOWCASE_FIGURE_DROP,
  SHOWCASE_POSTER_FIT,
  SHOWCASE_TUTORS,
  type ShowcaseTutorId,
} from "../src/features/audition/showcase";

const PUPPET = pathToFileURL("src/assets/voice-avatar/puppet.html");
const TUTORS = "backend/content/showcase/v1/tutors";
const FILMS = "src/assets/tutor-stage";
/** What posters and films have behind the tutor. */
const BACKDROP = "#F2EFEA";
/** Thumbnails are shown round: the disc behind the head fills the corners. */
const THUMB = "svg { transform: scale(1.02) }";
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
    svg { position: absolute; width: ${width}px; height: ${height}px;
      left: ${-width * ((1 - scale) / 2)}px; top: ${height * ((SHOWCASE_FIGURE_DROP[tutor] ?? 0) - offsetY)}px }`;
}

async function show(page: Page, tutor: string, query: string, css: string) {
  await page.goto(`${PUPPET}?tutor=${tutor}&${query}`);
  await page.addStyleTag({ content: css });
}

async function film(page: Page, tutor: ShowcaseTutorId, name: string, query: string) {
  const frames: Buffer[] = [];
  for (let frame = 0; frame < FILM.seconds * FRAMES_A_SECOND; frame += 1) {
    await show(
      page,
      tutor,
      `${query}&frame=${(0.8 + frame / FRAMES_A_SECOND).toFixed(3)}`,
      placeFigure(tutor),
    );
    frames.push(await page.screenshot());
  }
  const loop = [...frames, ...frames.slice(1, -1).reverse()];
  const from = `-f image2pipe -framerate ${FRAMES_A_SECOND} -i -`.split(" ");
  const to =
    `-vf scale=${FILM.width}:-1 -c:v libwebp_anim -quality ${FILM.quality} -compression_level 6 -loop 0`.split(
      " ",
    );
  const file = `${FILMS}/${tutor}-stage-${name}.webp`;
  execFileSync("ffmpeg", ["-y", "-loglevel", "error", ...from, ...to, file], { input: Buffer.concat(loop) });
}

async function draw(browser: Browser, tutor: ShowcaseTutorId) {
  const folder = `${TUTORS}/${tutor}`;
  mkdirSync(folder, { recursive: true });
  const poster = await browser.newPage({ viewport: POSTER, deviceScaleFactor: 2 });
  await show(poster, tutor, "pose=idle&frame=0.8", placeFigure(tutor));
  await poster.screenshot({ path: `${folder}/poster-720.jpg`, quality: 84 });
  await poster.close();

  const thumb = await browser.newPage({ viewport: { width: 192, height: 192 } });
  await show(thumb, tutor, "pose=idle&crop=head&disc&pen=8&frame=0.8", THUMB);
  await thumb.screenshot({ path: `${folder}/thumb.jpg`, quality: 84 });
  await thumb.close();

  const stage = await browser.newPage({ viewport: POSTER });
  if (tutor !== "aarav") await film(stage, tutor, "idle", "pose=idle");
  await film(stage, tutor, "speaking", "pose=speaking&line=greet");
  await stage.close();
}

async function drawAll() {
  mkdirSync(FILMS, { recursive: true });
  const browser = await openBrowser();
  for (const { id } of SHOWCASE_TUTORS) await draw(browser, id);
  await browser.close();
}

void drawAll();
