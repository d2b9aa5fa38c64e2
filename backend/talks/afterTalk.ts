import type { Account } from "../world";
import { scriptOf } from "./scripts";
import { talksOf } from "./talk";
import { fill, lineFor } from "./wording";

/** What the tutor writes about a talk: in the feedback stands only what was really said wrong. */
export function afterTalk(account: Account, tutor: string) {
  const talk = talksOf(account)[tutor];
  if (!talk) return {};
  const script = scriptOf(talk.script);
  const open = (script.points ?? []).filter(({ id }) => !talk.points.includes(id));
  const expressions = script.feedback.expression_items.flatMap(({ id, swap = {}, ...item }) => {
    const slip = talk.slips.find((one) => one.id === id);
    const mended = slip && mend(slip.said, swap);
    if (!slip) return [];
    return [
      mended && mended !== slip.said ? { ...item, example_user: slip.said, example_correct: mended } : item,
    ];
  });
  talk.slips = [];
  return {
    summary: fill(talk, script.summary),
    summaryZh: script.summaryZh,
    planId: talk.planId,
    feedback: {
      overall_comment: lineFor(talk, "comment"),
      weak_items: open.map(({ content, contentZh, again }) => ({
        title: content,
        titleZh: contentZh,
        detail: "",
        suggestion: again,
      })),
      vocabulary_items: script.feedback.vocabulary_items,
      expression_items: expressions,
    },
  };
}

/** All phrases at once, the longest first. */
function mend(said: string, swap: Record<string, string>): string {
  const phrases = Object.keys(swap).sort((a, b) => b.length - a.length);
  if (phrases.length === 0) return said;
  const mended = said.replace(
    new RegExp(`\\b(${phrases.join("|")})\\b`, "gi"),
    (one) => swap[one.toLowerCase()] ?? one,
  );
  return mended.charAt(0).toUpperCase() + mended.slice(1);
}
