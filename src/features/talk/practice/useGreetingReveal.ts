/*
 * Decides whether a lone greeting is revealed at speaking pace, and when that reveal is over. The
 * stored flag is read first, one decision is taken from it, and the reveal runs until the caller
 * or the timer finishes it. Each state value carries the meeting it belongs to, so a new account
 * or persona makes old values void without a reset.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { useUserStore } from "@/data/userStore";
import type { Round } from "@/features/talk/conversation/round";
import { hasSeenGreeting, markGreetingSeen } from "./greetingSeen";

export const GREETING_CPS = 10;
const LONGEST_MS = 12_000;
const GRACE_MS = 2500;

/** The tutor has greeted, and nobody has answered yet. */
const isGreetingAlone = (rounds: readonly Round[]): boolean =>
  Boolean(rounds.at(-1)?.aiText) && rounds.every(({ userText }) => !userText);

/** The first words of a tutor appear as they are spoken, once for each learner. */
export function useGreetingReveal(personaKey: string, rounds: readonly Round[]) {
  const accountId = useUserStore(({ uid }) => uid);
  const meeting = `${accountId}:${personaKey}`;
  const [seen, setSeen] = useState<{ meeting: string; isSeen: boolean }>();
  const [mode, setMode] = useState<{ meeting: string; reveals: boolean }>();
  const [finished, setFinished] = useState("");

  useEffect(() => {
    // An answer that comes after the account or persona has changed, or after unmounting, is
    // dropped.
    let isWanted = true;
    void hasSeenGreeting(accountId, personaKey).then((isSeen) => {
      if (isWanted) setSeen({ meeting, isSeen });
    });
    return () => {
      isWanted = false;
    };
  }, [accountId, personaKey, meeting]);

  const isAlone = isGreetingAlone(rounds);
  const isDecided = mode?.meeting === meeting;
  // Decided once: what is written down meanwhile changes nothing.
  if (!isDecided && isAlone && seen?.meeting === meeting) setMode({ meeting, reveals: !seen.isSeen });

  const reveals = isDecided && mode.reveals && finished !== meeting;

  function finish() {
    // With no reveal under way, nothing is marked as seen.
    if (!reveals) return;
    setFinished(meeting);
    void markGreetingSeen(accountId, personaKey);
  }

  const length = rounds.at(-1)?.aiText.length ?? 0;
  const giveUp = useEffectEvent(finish);
  useEffect(() => {
    if (!reveals || length === 0) return;
    // 40 characters give 4000 + 2500 = 6500 ms; from 95 characters on, the cap of 12000 ms holds.
    const limit = Math.min(LONGEST_MS, (length / GREETING_CPS) * 1000 + GRACE_MS);
    const timer = setTimeout(giveUp, limit);
    return () => clearTimeout(timer);
  }, [reveals, length]);

  return {
    isAlone,
    reveals,
    finish,
  };
}
