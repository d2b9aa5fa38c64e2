// Draws the pictures in src/assets from the app's own vectors. After a change of these:
//   CHROMIUM=$(command -v chromium) npx tsx scripts/drawPictures.ts
import { lightColors } from "@/theme/colors";
import { drawMascot, LOGO_MARK } from "@/ui/drawings/brandArt";
import { openBrowser } from "../journeys/support/browser";

type Shapes = ReturnType<typeof drawMascot>;

const drawn = (shapes: Shapes) =>
  shapes
    .map(
      ({ d, fill = "none", stroke = "none", strokeWidth = 0 }) =>
        `<path d="${d}" fill="${fill}" stroke="${stroke}" stroke-width="${strokeWidth}"/>`,
    )
    .join("");

const mark = drawn(LOGO_MARK.shapes);
const whiteMascot = drawn(
  drawMascot({ body: "#FFFFFF", flipper: lightColors.accentSubtle, belly: lightColors.accentLight }),
);
const wave = (top: number, color: string) =>
  `<path d="M-8 ${top} q14.5 -8 29 0 t29 0 t29 0 t29 0 V110 H-8 Z" fill="${color}"/>`;

/** The mascot's middle lies at (50, 50) in every drawing. */
const scaled = (shapes: string, scale: number, y = 50) =>
  `<g transform="translate(50 ${y}) scale(${scale}) translate(-50 -50)">${shapes}</g>`;

const sea =
  `<rect width="100" height="100" fill="${lightColors.accent}"/>` +
  wave(78, lightColors.accentDark) +
  wave(88, lightColors.homeHeroCtaBg);

const PICTURES = [
  { name: "icon", width: 1024, height: 1024, svg: sea + scaled(whiteMascot, 0.86, 43) },
  // Android cuts its icons into shapes that show the middle two thirds for certain.
  { name: "icon-foreground", width: 1024, height: 1024, svg: scaled(whiteMascot, 0.56) },
  {
    name: "favicon",
    width: 96,
    height: 96,
    svg: `<rect width="100" height="100" rx="22" fill="${lightColors.accent}"/>${scaled(whiteMascot, 0.98)}`,
  },
  // The system fits it to the width of the screen: the mark then has the size it keeps on the first page.
  { name: "splash", width: 1200, height: 1200, svg: scaled(mark, 0.26) },
  // He leaps to the left.
  {
    name: "app-logo",
    width: 493,
    height: 434,
    svg: `<g transform="translate(100) scale(-1 1)">${mark}</g>`,
    viewBox: LOGO_MARK.viewBox,
  },
];

async function draw() {
  const browser = await openBrowser();
  for (const { name, width, height, svg, viewBox = "0 0 100 100" } of PICTURES) {
    const page = await browser.newPage({ viewport: { width, height } });
    await page.setContent(
      `<body style="margin:0"><svg viewBox="${viewBox}" width="${width}" height="${height}" style="display:block"
        stroke-linecap="round" stroke-linejoin="round">${svg}</svg>`,
    );
    await page.screenshot({ path: `src/assets/${name}.png`, omitBackground: true });
    await page.close();
  }
  await browser.close();
}

void draw();
