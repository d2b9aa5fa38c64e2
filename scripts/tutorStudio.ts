import { buildSync } from "esbuild";
import type { Page } from "playwright-core";
import type { Sitting } from "./tutorStudioPage";

const bundle = (file: string) =>
  buildSync({ entryPoints: [file], bundle: true, write: false }).outputFiles[0]?.text;

/** A page for pictures of the tutors as the app draws them; the figure fills it unless the style says more. */
export async function openStudio(page: Page, style = "") {
  const css = `${bundle("src/avatarPage/page.css")}${style}`;
  await page.setContent(`<!doctype html><meta charset="utf-8"><style>${css}</style><body>`);
  await page.addScriptTag({ content: bundle("scripts/tutorStudioPage.ts") });
}

export const sit = (page: Page, sitting: Sitting) =>
  page.evaluate((wanted) => (globalThis as unknown as { sit(wanted: Sitting): void }).sit(wanted), sitting);
