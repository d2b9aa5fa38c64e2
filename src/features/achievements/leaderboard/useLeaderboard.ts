import { useCallback, useEffect, useEffectEvent, useRef, useState } from "react";
import { useStore } from "zustand";
import { createStore } from "zustand/vanilla";
import { useLearningSpaceId } from "@/data/learningSpaceId";
import { showFailure } from "@/data/showFailure";
import { signedInAccount } from "@/data/signedInAccount";
import { onSignOutCleanUp } from "@/data/signOut";
import { useAuthenticatedQueryEnabled } from "@/data/useAuthenticatedQueryEnabled";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useLatest } from "@/ui/useLatest";
import { getLeaderboardData, type LeaderboardCategory, type LeaderboardPayload } from "./api";

const FRESH_MS = 30_000;

interface KeptBoard extends LeaderboardPayload {
  fetchedAt: number;
}

/** What was last seen of each board: it shows at once when the learner comes back to it. */
const keptBoards = createStore<Record<string, KeptBoard>>(() => ({}));
onSignOutCleanUp(() => keptBoards.setState({}, true));

const isFresh = (board?: KeptBoard) => board !== undefined && Date.now() - board.fetchedAt < FRESH_MS;

/** A board with its learners. One request is under way at a time; after it comes the board that is wanted by then. */
export function useLeaderboard(category: LeaderboardCategory) {
  const { t } = useMobileCoreI18n();
  const isSignedIn = useAuthenticatedQueryEnabled();
  const spaceId = useLearningSpaceId();
  const key = `${signedInAccount()} ${spaceId} ${category}`;
  const board = useStore(keptBoards, (kept) => kept[key]);
  const [isLoading, setIsLoading] = useState(false);
  const [isRefreshing, setIsRefreshing] = useState(false);
  const [failedKey, setFailedKey] = useState("");
  const wanted = useLatest({ key, category, isSignedIn, t });
  const isUnderWay = useRef(false);
  const isHere = useRef(true);

  /** `isQuiet`: what is on show stays there until the answer comes, and when none does. */
  async function loadLeaderboard(force = false, isQuiet = false): Promise<void> {
    const { key, category, isSignedIn, t } = wanted.current;
    if (!isSignedIn || isUnderWay.current || (!force && isFresh(keptBoards.getState()[key]))) return;
    const account = signedInAccount();
    isUnderWay.current = true;
    const isShown = isQuiet && keptBoards.getState()[key] !== undefined;
    setIsLoading(!isShown);
    setFailedKey("");
    try {
      const payload = await getLeaderboardData(category);
      if (signedInAccount() === account)
        keptBoards.setState({ [key]: { ...payload, fetchedAt: Date.now() } });
    } catch (failure) {
      setFailedKey(key);
      if (isHere.current && !isShown)
        showFailure(t("core_load_failed"), failure, t("core_failed_to_load_leaderboard"));
    }
    isUnderWay.current = false;
    setIsLoading(false);
    setIsRefreshing(false);
    if (isHere.current && wanted.current.key !== key) await loadLeaderboard();
  }

  const open = useEffectEvent(() => void loadLeaderboard());
  useEffect(open, [key, isSignedIn]);

  const load = useLatest(loadLeaderboard);
  const comeBack = useCallback(() => load.current(true, true), [load]);

  useEffect(() => {
    isHere.current = true;
    return () => {
      isHere.current = false;
    };
  }, []);

  return {
    board,
    isSignedIn,
    isRefreshing,
    hasFailed: failedKey === key && !board,
    isLoading: isLoading || (!board && failedKey !== key),
    reload: () => loadLeaderboard(true),
    /** Whoever was away may have earned something. */
    comeBack,
    /** For what shows on every board: what is kept of the others is old from now on. */
    reloadAll() {
      keptBoards.setState(
        (kept) =>
          Object.fromEntries(Object.entries(kept).map(([key, board]) => [key, { ...board, fetchedAt: 0 }])),
        true,
      );
      return loadLeaderboard();
    },
    refresh() {
      setIsRefreshing(true);
      void loadLeaderboard(true);
    },
  };
}
