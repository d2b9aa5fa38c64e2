import { Refusal, text } from "../replies";
import { type Account, part } from "../world";
import { allPacks, DIFFICULTIES, type Pack } from "./packs";

interface Score {
  correct: number;
  total: number;
}

interface Rounds {
  last: Score;
  /** by difficulty */
  played: Record<string, { attemptCount: number; best: Score }>;
  attemptIds: string[];
}

/** A round that could not be sent is not sent again days later. */
const REMEMBERED = 50;

const roundsOf = (account: Account) => part<Record<string, Rounds>>(account, "wordsnap", () => ({}));

const share = ({ correct, total }: Score) => correct / total;

/** Counts a round once, however often it is sent. */
export function addRound(account: Account, { slug }: Pack, sent: Record<string, unknown>) {
  const { correct, total } = sent as Record<string, unknown> & Score;
  const difficulty = text(sent.difficulty);
  const attemptId = text(sent.attemptId);
  const isScore = Number.isInteger(correct) && Number.isInteger(total) && correct >= 0 && total >= correct;
  if (!attemptId || !isScore || total === 0 || !DIFFICULTIES.includes(difficulty)) {
    throw new Refusal("This is no finished round.", "这一轮还没玩完。");
  }
  const score = { correct, total };
  const all = roundsOf(account);
  const rounds = all[slug] ?? { last: score, played: {}, attemptIds: [] };
  all[slug] = rounds;
  if (rounds.attemptIds.includes(attemptId)) return;
  rounds.attemptIds = [...rounds.attemptIds, attemptId].slice(-REMEMBERED);
  rounds.last = score;
  const { attemptCount, best } = rounds.played[difficulty] ?? { attemptCount: 0, best: score };
  rounds.played[difficulty] = {
    attemptCount: attemptCount + 1,
    best: share(score) >= share(best) ? score : best,
  };
}

export function lastScore(account: Account, { slug }: Pack) {
  const last = roundsOf(account)[slug]?.last;
  return last && { lastCorrect: last.correct, lastTotal: last.total };
}

export function bestScore(account: Account, { slug }: Pack, difficulty: string) {
  const played = roundsOf(account)[slug]?.played[difficulty];
  return (
    played && {
      attemptCount: played.attemptCount,
      bestCorrect: played.best.correct,
      bestTotal: played.best.total,
    }
  );
}

/** What the demo learner has played before. */
export function seedRounds(account: Account, played: (Score & { slug: string; difficulty: string })[]) {
  played.forEach(({ slug, ...round }, index) => {
    const pack = allPacks().find((one) => one.slug === slug);
    if (pack) addRound(account, pack, { ...round, attemptId: `before-${index}` });
  });
}
