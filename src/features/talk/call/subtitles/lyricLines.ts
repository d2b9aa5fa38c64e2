/** One exchange of the captions. */
export interface LyricTurn {
  turnId: string;
  userText: string;
  aiText: string;
  /** It is still going on. */
  isLive: boolean;
  /** the code of a notice that stands in place of the reply */
  systemTip?: string;
}

export interface LyricLine {
  /** It stays as long as the line keeps its place, also when its exchange gets a name only later. */
  key: string;
  turnId: string;
  role: "user" | "ai" | "system";
  text: string;
  isLive: boolean;
}

/** What the captions show, oldest first. */
export function buildLines(turns: readonly LyricTurn[]): LyricLine[] {
  const lines = turns.flatMap(({ turnId, userText, aiText, systemTip, isLive }) => {
    const said: Omit<LyricLine, "key">[] = [{ turnId, role: "user", text: userText.trim(), isLive }];
    return systemTip
      ? [...said, { turnId, role: "system" as const, text: systemTip, isLive: false }]
      : [...said, { turnId, role: "ai" as const, text: aiText.trim(), isLive }];
  });
  return lines.filter(({ text }) => text).map((line, index) => ({ ...line, key: `${line.role}-${index}` }));
}

/** Lines step back as newer ones come. */
export const computeVisuals = (depth: number): { opacity: number } => ({
  opacity: Math.max(0.45, 1 - 0.22 * depth),
});
