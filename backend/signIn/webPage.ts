import type { FastifyRequest } from "fastify";

type Words = [english: string, chinese: string];

/** In the language of the browser. */
export function say({ headers }: FastifyRequest, [english, chinese]: Words) {
  return headers["accept-language"]?.startsWith("zh") ? chinese : english;
}

export function page(request: FastifyRequest, { title, body }: { title: Words; body: string }) {
  return `<!doctype html>
<html lang="${say(request, ["en", "zh-CN"])}">
<meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${escapeHtml(say(request, title))}</title>
<style>
  :root { color-scheme: light dark; font: 16px system-ui; }
  body { max-width: 22rem; margin: 15vh auto; padding: 0 1.5rem; }
  h1 { font-size: 1.3rem; }
  form, label { display: grid; gap: .6rem; }
  a { color: #00875a; }
  input, button, output { font: inherit; padding: .7rem; border: 1px solid #8888; border-radius: .6rem; }
</style>
<h1>${escapeHtml(say(request, title))}</h1>
${body}
</html>`;
}

export function escapeHtml(value: string) {
  return value.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);
}
