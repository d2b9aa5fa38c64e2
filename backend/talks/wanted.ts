import { patternOf } from "./expected";
import { matchPattern } from "./pattern";
import { lines, type Wanted } from "./scripts";
import { plainWords } from "./spokenWords";
import { withoutManners } from "./understand";

const ABOUT = /\b(?:talk|chat|speak)(?: with (?:me|you))? about (.+?)[\s.!?"”]*$/i;
const ANOTHER = /^(something|anything) (else|different)|^other things|^another (topic|thing)/i;
const US = /^(it|this|that|them|you|yourself|me|us)$/i;

export interface Found {
  id: Wanted["id"];
  /** what somebody wants to talk about */
  topic?: string;
}

/** What somebody wants of their tutor, whatever the question was. In a lesson only what can be no answer to it. */
export function wantedIn(text: string, isLesson: boolean): Found | undefined {
  const words = plainWords(text);
  const ways = [words, withoutManners(words)];
  const found = lines().wanted.find(({ sure, hear }) =>
    (isLesson ? sure : [...sure, ...hear]).some((source) =>
      ways.some((said) => matchPattern(patternOf(source), said, {})),
    ),
  );
  if (found?.id !== "topic") return found && { id: found.id };
  const [, topic = ""] = ABOUT.exec(text) ?? [];
  if (US.test(topic) || !topic) return undefined;
  return ANOTHER.test(topic) ? { id: "other" } : { id: "topic", topic };
}
