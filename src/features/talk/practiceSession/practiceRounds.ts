import type { Round } from "@/features/talk/conversation/round";

const hasSaved = ({ id = 0 }: Round) => id > 0;

/** The server's number decides; without one, the ids that the turn went by. */
export function isSameRound(a: Round, b: Round): boolean {
  if (hasSaved(a) && hasSaved(b)) return a.id === b.id;
  for (const name of ["turnId", "streamId"] as const) {
    const [own, other] = [a[name]?.trim(), b[name]?.trim()];
    if (own && other) return own === other;
  }
  return false;
}

/** Shown, but kept nowhere. */
export const isTransientTip = ({ systemTip, localId }: Round): boolean => Boolean(systemTip && localId);

const audioOf = ({ audioBase64, audioUrl, audioFrames }: Round) => ({
  audioBase64,
  audioUrl,
  audioFrames: audioFrames?.length ? audioFrames : undefined,
});

/** The fields of `first` that say something, else those of `second`. */
const either = <T extends object>(first: T, second: Partial<NoInfer<T>>): T =>
  Object.fromEntries(
    Object.entries(first).map(([name, value]) => [name, value || second[name as keyof T]]),
  ) as T;

/** The newer report knows better who and what; the sound, time and place on screen are those of the older. */
function mergeReports(existing: Round, incoming: Round): Round {
  const { sessionId, turnId, streamId } = incoming;
  const { localId, systemTip, createdAt } = existing;
  return {
    ...incoming,
    id: incoming.id ?? existing.id,
    roundSeq: existing.roundSeq ?? incoming.roundSeq,
    ...either({ sessionId, turnId, streamId }, existing),
    ...either({ localId, systemTip, createdAt, ...audioOf(existing) }, { ...incoming, ...audioOf(incoming) }),
    userText: incoming.userText.trim() ? incoming.userText : existing.userText,
    aiText: incoming.aiText.trim() ? incoming.aiText : existing.aiText,
  };
}

/** Takes in one report of a round. Reports that turn out to be of the same round become one, at the first one's place. */
export function upsertPracticeRound(rounds: readonly Round[], round: Round): Round[] {
  const place = rounds.findIndex((known) => isSameRound(known, round));
  if (place < 0) return [...rounds, round];
  const merged = rounds
    .slice(place)
    .reduce((result, known) => (isSameRound(known, result) ? mergeReports(known, result) : result), round);
  return rounds.flatMap((known, index) => {
    if (index === place) return [merged];
    return isSameRound(known, merged) ? [] : [known];
  });
}

/** The server's word counts; what it does not have is taken from the device. */
const confirm = (saved: Round, local: Round): Round => ({
  ...saved,
  ...either({ userText: saved.userText, aiText: saved.aiText }, local),
  ...either(audioOf(saved), audioOf(local)),
});

/** A round that the server has not stored yet. */
const isLive = (round: Round) =>
  !round.id &&
  Boolean(round.turnId?.trim() || round.streamId?.trim()) &&
  Boolean(round.userText.trim() || round.aiText.trim());

/** A round without a time stays behind the one it follows. */
function sortByTime(rounds: Round[]): Round[] {
  let latest = Number.NEGATIVE_INFINITY;
  const timed = rounds.map((round) => {
    const time = Date.parse(round.createdAt ?? "");
    if (!Number.isNaN(time)) latest = time;
    return { round, time: latest };
  });
  return timed.sort((a, b) => (a.time === b.time ? 0 : a.time - b.time)).map(({ round }) => round);
}

/**
 * Takes in a page of the history. The newest page stands for all that the server has: of the rest only what it cannot
 * know stays. With an older page, or a copy of one, `retainOlderRounds` keeps everything.
 */
export function mergePracticeHistory(
  page: readonly Round[],
  rounds: readonly Round[],
  { retainOlderRounds = false } = {},
): Round[] {
  const confirmed = page.reduce<Round[]>(
    (result, saved) =>
      upsertPracticeRound(result, rounds.filter((local) => isSameRound(saved, local)).reduce(confirm, saved)),
    [],
  );
  const kept = rounds.filter(
    (local) =>
      (retainOlderRounds || isTransientTip(local) || isLive(local)) &&
      !confirmed.some((known) => isSameRound(known, local)),
  );
  return sortByTime([...confirmed, ...kept]);
}
