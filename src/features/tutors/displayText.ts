/** What a tutor said, without what was meant for the voice and the server only. */
export function sanitizeVoiceDisplayText(text: unknown): string {
  return String(text ?? "")
    .replace(/<think>[\s\S]*?<\/think>/gi, "")
    .replace(/<think>[^<]*$/i, "")
    .replace(/<\s*\/?\s*emotion(?:\s*=\s*(?:"[^"]*"|'[^']*'|[^>\s]+))?\s*\/?\s*>/gi, "")
    .replace(/[\uFFFD\u2370]/g, "")
    .replace(/[ \t]{2,}/g, " ")
    .trim();
}
