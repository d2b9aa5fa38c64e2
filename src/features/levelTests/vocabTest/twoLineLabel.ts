/** Sets a label that says two things on two lines: "I was wrong — don't know it". */
export function twoLineLabel(label: string): string {
  const [, first = "", second = ""] = /^(.*?)(?:\s+[-–—]\s+|[，、]\s*|,\s+)(.*)$/s.exec(label) ?? [];
  return first.trim() && second.trim() ? `${first.trim()}\n${second.trim()}` : label;
}
