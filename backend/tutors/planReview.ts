import { once, readContent } from "../library";
import { lessonScript, speakerOf } from "../talks/scripts";
import type { Account } from "../world";
import { conversationsOf } from "./conversationRecords";
import type { Plan } from "./planRecords";

const passages = once(() => JSON.parse(readContent("planReviews.json")));

interface Slip {
  title: string;
  titleZh?: string;
}

/** What the tutor writes when the last lesson is done: of this plan's lessons and talks, and the habit that stayed. */
export function reviewOf(account: Account, plan: Plan) {
  const talks = conversationsOf(account).filter(
    ({ planId, endedAt, personaKey }) => planId === plan.id || (!endedAt && personaKey === plan.personaKey),
  );
  const slips = talks.flatMap(
    ({ feedback }) => (feedback as { expression_items?: Slip[] })?.expression_items ?? [],
  );
  const slip = slips.toSorted((a, b) => timesOf(b, slips) - timesOf(a, slips))[0];

  function write(suffix: "" | "Zh") {
    const { end, ...lines } = passages();
    const nameOf = (script = "") => lessonScript(script)[`name${suffix}`];
    const facts: Record<string, string | number> = {
      first: nameOf(plan.lessons[0]?.script),
      last: nameOf(plan.lessons.at(-1)?.script),
      talks: talks.length,
      answers: talks.reduce((sum, { rounds }) => sum + rounds.length, 0),
      slip: (suffix && slip?.titleZh) || slip?.title || "",
    };
    return [
      lines[`way${suffix}`],
      lines[`${slip ? "slip" : "noSlip"}${suffix}`],
      end[speakerOf(plan.personaKey) + suffix],
    ]
      .join(suffix ? "" : " ")
      .replace(/\{(\w+)\}/g, (_whole, name: string) => String(facts[name]));
  }

  return { summaryStatus: "ready", summaryText: write(""), summaryTextZh: write("Zh") };
}

const timesOf = ({ title }: Slip, slips: Slip[]) => slips.filter((one) => one.title === title).length;
