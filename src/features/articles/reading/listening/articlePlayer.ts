/*
 * Joins the server's plan, the reading session and the right to be heard into one player. The plan
 * is fetched on creation; until it has come, a press leaves its sentence in pendingStart, and
 * afterwards presses go straight to the session. The session asks for chunks and sounds and
 * reports its changes back. All states leave through show, which also gives the lease back when
 * nothing is read any more.
 */
import type { ManagedFilePlayerCore } from "@/audio/managedFilePlayer";
import type { AudioLease, AudioLeaseLifecycle } from "@/audio/session";
import { isHttpClientFailure } from "@/data/http";
import { ArticleReadingSession } from "@/features/articles/reading/ArticleReadingSession";
import type { Clock } from "@/platform/clock";
import { createArticleAudioLease } from "./articleAudioLease";
import { createChunkAudio } from "./chunkAudio";
import { errorOf, type ReadingPlayer, type ReadingState, SILENT } from "./player";
import type { ReadAloudChunk, ReadPlan } from "./readPlan";

interface ArticlePlayerServices {
  acquire(lifecycle: AudioLeaseLifecycle): Promise<AudioLease | null>;
  release(lease: AudioLease): Promise<void>;
  isOwner(lease: AudioLease): boolean;
  getPlan(signal: AbortSignal): Promise<{ content: string; plan: ReadPlan }>;
  getChunk(plan: ReadPlan, chunkIndex: number): Promise<ReadAloudChunk>;
  createSound(url: string): ManagedFilePlayerCore;
  /** Gives the way to report a failure of what begins now. */
  watchFailures(): (error: Error) => void;
  clock: Clock;
}

/**
 * Reads an article aloud by the server's plan, which it fetches first. A press before it is there is remembered. While
 * nobody wants to listen, its failure troubles nobody: the next press asks for it again.
 */
export function createArticlePlayer(
  content: string,
  services: ArticlePlayerServices,
  opened: (plan: ReadPlan) => void,
  changed: (state: ReadingState) => void,
): ReadingPlayer & { dispose(): void } {
  const request = new AbortController();
  // The signal that cancels the plan request also serves as the mark that the player was disposed.
  const isOver = () => request.signal.aborted;
  let session: ArticleReadingSession | null = null;
  let state = SILENT;
  // Tells a failed request from one still running, so that presses during the wait do not start a
  // second one.
  let hasFailed = false;
  // The last press wins. Null means that nobody is waiting, which also decides whether a failure
  // is shown.
  let pendingStart: number | null = null;

  // Looks the session up when called, as it does not exist yet here.
  const lease = createArticleAudioLease({ ...services, stop: () => session?.stop() });

  function show(next: ReadingState) {
    if (isOver()) return;
    // A paused sentence keeps its index, say 3, and so the lease; an error or the index -1 gives
    // it back.
    if (next.error || next.currentSentence < 0) void lease.release();
    state = next;
    changed(state);
  }

  async function load() {
    const report = services.watchFailures();
    hasFailed = false;
    show({ ...SILENT, isLoading: true });
    try {
      const { content: planned, plan } = await services.getPlan(request.signal);
      if (isOver()) return;
      // The plan's positions count within the text it was made for, and would point to wrong
      // places in another.
      if (planned !== content) throw new Error("article changed; reload the article");
      session = openSession(plan);
      opened(plan);
      // Has to come before the start: shown afterwards, it would wipe out the new state and give
      // back the lease.
      show(SILENT);
      if (pendingStart !== null) session.playFrom(pendingStart);
      pendingStart = null;
    } catch (failure) {
      // Disposing aborts the request, and that rejection is neither reported nor shown.
      if (isOver()) return;
      const error = errorOf(failure, "reading plan unavailable");
      hasFailed = true;
      report(error);
      show(pendingStart === null ? SILENT : { ...SILENT, error, errorPhase: "plan" });
      pendingStart = null;
    }
  }

  const openSession = (plan: ReadPlan) =>
    new ArticleReadingSession(plan, {
      clock: services.clock,
      fetchAudio: (chunkIndex) => services.getChunk(plan, chunkIndex),
      prepareAudio: ({ url }, onStatus) =>
        createChunkAudio(services.createSound(url), lease, onStatus, services.clock),
      changed(next) {
        const phase = isHttpClientFailure(next.error) ? "chunk_fetch" : "chunk_playback";
        // The phase is set just when there is an error, since the choice above yields one for null
        // too.
        show({ ...next, errorPhase: next.error ? phase : undefined });
      },
    });

  /** The plan has to be there first. */
  function startLater(sentenceIndex: number) {
    pendingStart = sentenceIndex;
    if (hasFailed) void load();
  }

  void load();
  return {
    playFrom: (sentenceIndex) => (session ? session.playFrom(sentenceIndex) : startLater(sentenceIndex)),
    toggle: () => (session ? session.toggle() : startLater(0)),
    stop() {
      // Forgets the press but lets the plan request go on, so a later press can still use it.
      pendingStart = null;
      session?.stop();
      void lease.release();
    },
    clearError() {
      if (session) session.clearError();
      else show({ ...state, error: null, errorPhase: undefined });
    },
    getListenStats: () => session?.getListenStats() ?? { listenedMs: 0, durationMs: 0 },
    dispose() {
      // Comes first, so that states reported while the session is taken down are no longer passed
      // on. As show then returns early, the lease has to be given back here.
      request.abort();
      session?.dispose();
      void lease.dispose();
    },
  };
}
