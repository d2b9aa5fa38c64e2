import type { FastifyRequest } from "fastify";
import { darkColors, lightColors, type ThemeColors } from "../../src/theme/colors";
import { LOGO_MARK, SEA, WORDMARK } from "../../src/ui/drawings/brandArt";

type Words = [english: string, chinese: string];

/** In the language of the browser. */
export function say({ headers }: FastifyRequest, [english, chinese]: Words) {
  return headers["accept-language"]?.startsWith("zh") ? chinese : english;
}

const color = (name: keyof ThemeColors) => `light-dark(${lightColors[name]}, ${darkColors[name]})`;

const mascot = LOGO_MARK.shapes.map(
  ({ d, fill = "none", stroke = "none", strokeWidth = 0 }) =>
    `<path d="${d}" fill="${fill}" stroke="${stroke}" stroke-width="${strokeWidth}"/>`,
);

const BRAND = `
  <svg width="88" height="88" viewBox="0 0 100 100" stroke-linecap="round" stroke-linejoin="round" aria-hidden="true">
    <circle cx="50" cy="50" r="50" style="fill:${color("accentSubtle")}"/>
    <path d="${SEA.farWave}" style="fill:${color("accentLight")}"/>
    <g transform="${SEA.leap}">${mascot.join("")}</g>
    <path d="${SEA.nearWave}" fill-opacity=".55" style="fill:${color("accent")}"/>
  </svg>
  <svg width="184" height="47" viewBox="${WORDMARK.viewBox}" role="img" aria-label="Selvano">
    <path d="${WORDMARK.d}" fill="none" stroke="currentColor" stroke-width="${WORDMARK.strokeWidth}"
      stroke-linecap="round" stroke-linejoin="round"/>
  </svg>`;

const STYLE = `
  :root { color-scheme: light dark; font: 16px/1.45 system-ui, sans-serif; }
  body {
    display: flex; flex-direction: column; align-items: center; min-height: 100dvh; margin: 0;
    color: ${color("textPrimary")};
    background: radial-gradient(circle at 0 100%, ${lightColors.ambientGlowPrimary}11, transparent 72%),
      radial-gradient(circle at 100% 0, ${lightColors.ambientGlowSecondary}0a, transparent 72%),
      ${color("background")};
  }
  header {
    flex: 1; display: flex; flex-direction: column; align-items: center; justify-content: center; gap: 12px;
    padding: 32px 16px 24px; text-align: center;
  }
  header p, label { color: ${color("textSecondary")}; }
  p { margin: 0; }
  main, form { display: grid; gap: 12px; }
  main { box-sizing: border-box; width: 100%; max-width: 480px; padding: 16px 16px 32px; }
  h1 { margin: 0 0 8px; font-size: 20px; line-height: 1.3; text-align: center; text-wrap: balance; }
  label { display: grid; gap: 8px; font-size: 14px; }
  input, button, .button {
    box-sizing: border-box; width: 100%; min-height: 52px; padding: 8px 16px; border: 1px solid transparent;
    border-radius: 14px; font: inherit;
  }
  input { font-size: 16px; }
  input, button ~ button { color: ${color("textPrimary")}; background: ${color("surface")}; border-color: ${color("border")}; }
  button, .button {
    display: grid; place-content: center; font-weight: 600; text-decoration: none; cursor: pointer;
    color: ${color("onAccent")}; background: ${color("accent")};
  }
  :focus-visible { outline: 2px solid ${color("accent")}; outline-offset: 2px; }
  .code { padding: 16px; border-radius: 14px; text-align: center; background: ${color("accentSubtle")}; }
  output {
    display: block; font-size: 28px; font-weight: 700; letter-spacing: .12em; color: ${color("accentDark")};
    user-select: all;
  }`;

/** A page of the browser that looks as the app's sign-in does. */
export function page(request: FastifyRequest, { title, body }: { title: Words; body: string }) {
  return `<!doctype html>
<html lang="${say(request, ["en", "zh-CN"])}">
<meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${escapeHtml(say(request, title))}</title>
<style>${STYLE}</style>
<header>
  ${BRAND}
  <p>${say(request, ["Life is your context. Learning just happens.", "生活即语境，学习自然发生。"])}</p>
</header>
<main>
  <h1>${escapeHtml(say(request, title))}</h1>
  ${body}
</main>
</html>`;
}

export function escapeHtml(value: string) {
  return value.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);
}
