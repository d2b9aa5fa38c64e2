/*
 * Ties players that live outside React to the text on the screen. `usePlayerOf` opens a player in
 * an effect, copies the state it announces into React state, and disposes of it when its key
 * changes or the component unmounts. The two exported hooks differ in the player they create: one
 * takes a single sound for a whole text, the other works through the chunks of a server plan and
 * also hands out that plan.
 */
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { createManagedFilePlayer } from "@/audio/managedFilePlayer";
import { acquireAudio, isAudioOwner, releaseAudio } from "@/audio/session";
import {
  getReadAloudChunk,
  getReadPlan,
  persistedArticle,
  resolveReadingAudio,
} from "@/features/articles/reading/api";
import type { ArticleSentence } from "@/features/articles/reading/sentences";
import { systemClock } from "@/platform/clock";
import {
  captureAutomaticErrorContext,
  reportAutomaticError,
} from "@/services/diagnostics/automaticErrorReporting";
import { useIsOpen } from "@/ui/useIsOpen";
import { createArticlePlayer } from "./articlePlayer";
import { type ReadingPlayer, type ReadingPlayerState, type ReadingState, SILENT } from "./player";
import type { ReadPlan } from "./readPlan";
import { createTextPlayer } from "./textPlayer";

/** How often a sound tells where it is. */
const UPDATE_INTERVAL_MS = 150;

/**
 * Shared by both kinds of player; each adds its own way to get audio.
 */
const device = {
  acquire: (lifecycle: Parameters<typeof acquireAudio>[1]) => acquireAudio("playback", lifecycle),
  release: releaseAudio,
  isOwner: isAudioOwner,
  createSound: (uri: string) => createManagedFilePlayer({ uri }, { updateInterval: UPDATE_INTERVAL_MS }),
  clock: systemClock,
};

/**
 * `dispose` stays in here: the controls given to callers leave it out, as the effect below alone
 * ends a player.
 */
type OwnedPlayer = ReadingPlayer & { dispose(reason: string): void };

/** Keeps one player for as long as its text is shown. */
function usePlayerOf(
  textKey: string,
  create: (changed: (state: ReadingState) => void) => OwnedPlayer | null,
): ReadingPlayerState {
  const [state, setState] = useState(SILENT);
  const player = useRef<OwnedPlayer>(null);
  // `create` is a new function on each render. As an effect event it can stay out of the
  // dependencies, where it would reopen the player every time.
  const open = useEffectEvent(create);
  const isOpen = useIsOpen();
  useEffect(() => {
    // Drops the state of the previous text, which would otherwise stay when `create` returns null.
    setState(SILENT);
    const opened = open(setState);
    player.current = opened;
    return () => opened?.dispose(isOpen.current ? "input_key_changed" : "unmount");
  }, [textKey, isOpen]);

  // Made once, so the functions keep their identity across renders. They look up the player at the
  // time of the call; before the effect has run, or when there is no player, commands do nothing
  // and the stats are zero.
  const [controls] = useState<ReadingPlayer>(() => ({
    playFrom: (sentenceIndex) => player.current?.playFrom(sentenceIndex),
    toggle: () => player.current?.toggle(),
    stop: () => player.current?.stop(),
    clearError: () => player.current?.clearError(),
    getListenStats: () => player.current?.getListenStats() ?? { listenedMs: 0, durationMs: 0 },
  }));
  return { ...state, ...controls };
}

/** Reads any text aloud from one sound. The sentences are those of the text. */
export function useReadingPlayer(
  articleRef: string | undefined,
  text: string,
  sentences: Pick<ArticleSentence, "byteStart">[],
  learningLanguage: string,
): ReadingPlayerState {
  // The sentences are not in the key: new ones for the same text don't interrupt the voice, and
  // the open player keeps those it was created with.
  return usePlayerOf(JSON.stringify([articleRef, learningLanguage, text]), (changed) => {
    const resolveAudio = () => resolveReadingAudio(articleRef, text, learningLanguage);
    return createTextPlayer({ text, sentences }, { ...device, resolveAudio }, changed);
  });
}

/**
 * Carries the ref and content its plan was loaded for, so that a plan left over from another
 * article can be told apart.
 */
interface ArticleDocument {
  articleRef: string;
  content: string;
  plan: ReadPlan;
}

/** Reads an article of the server aloud, chunk by chunk. The document is there once its plan has arrived. */
export function useArticleReading(
  articleRef: string | undefined,
  content: string,
): { document: ArticleDocument | null; player: ReadingPlayerState } {
  const [document, setDocument] = useState<ArticleDocument | null>(null);
  const player = usePlayerOf(JSON.stringify([articleRef, content]), (changed) => {
    // Without a player the state stays `SILENT` and no plan is requested.
    if (!persistedArticle(articleRef) || !content) return null;
    const services = {
      ...device,
      getPlan: (signal: AbortSignal) => getReadPlan(articleRef, signal),
      getChunk: (plan: ReadPlan, index: number) => getReadAloudChunk(articleRef, plan, index),
      watchFailures: () => watchPlan(articleRef),
    };
    const opened = (plan: ReadPlan) => setDocument({ articleRef, content, plan });
    return createArticlePlayer(content, services, opened, changed);
  });
  // After a switch the old document remains in state until the next plan arrives. Comparing both
  // fields hides it from the first render on.
  const isCurrent = document?.articleRef === articleRef && document?.content === content;
  return { document: isCurrent ? document : null, player };
}

/**
 * Captures the error context when called, not when the returned function reports a failure.
 */
function watchPlan(articleId: string) {
  const account = captureAutomaticErrorContext();
  return (error: Error) => {
    void reportAutomaticError({
      ...account,
      category: "audio",
      errorCode: "READING_PLAN_LOAD_FAILED",
      operation: "article_read_plan",
      screen: "Reading",
      error,
      finalFailure: true,
      context: { articleId },
    });
  };
}
