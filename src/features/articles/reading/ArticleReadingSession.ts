/*
 * Plays an article's sound chunk by chunk and hands a new ReadingState out each time something in
 * it changes. A press goes through playFrom or toggle to start, which fetches or reuses a chunk,
 * seeks in it and plays. From then on the status reports of the sound drive follow, which moves
 * the lit sentence, records what was heard, fetches ahead and starts the following chunk. The
 * generation number ties these together: start compares it after its awaits and gives up when
 * another step came between.
 */
import { createChunkRequests } from "@/features/articles/reading/listening/chunkRequests";
import { createListenCoverage, type ListenStats } from "@/features/articles/reading/listening/listening";
import {
  changedState,
  errorOf,
  type ReadingPlayer,
  type ReadingState,
  SILENT,
} from "@/features/articles/reading/listening/player";
import {
  chunkAfter,
  chunkForSentence,
  type ReadAloudChunk,
  type ReadPlan,
  seekPosition,
  sentenceAt,
} from "@/features/articles/reading/listening/readPlan";
import type { Clock } from "@/platform/clock";

/** The sound of one chunk. Positions are in seconds. */
export interface ChunkAudioHandle {
  /** Goes on from where it stands. */
  play(): Promise<void>;
  /** Also calls off a play that has not begun yet. */
  pause(): void;
  seek(position: number): Promise<void>;
  dispose(): void;
}

export interface ChunkPlaybackStatus {
  position: number;
  duration: number;
  playing: boolean;
  ended: boolean;
  failed: boolean;
  interrupted: boolean;
}

interface ChunkPlayback {
  fetchAudio(chunkIndex: number): Promise<ReadAloudChunk>;
  prepareAudio(asset: ReadAloudChunk, onStatus: (status: ChunkPlaybackStatus) => void): ChunkAudioHandle;
  changed(state: ReadingState): void;
  clock: Clock;
}

/**
 * A chunk with its sound, owned by whoever holds it: current, next or a running start. The owner
 * has to dispose the handle. Position and duration stay 0 until the first usable status report.
 */
interface PreparedChunk {
  asset: ReadAloudChunk;
  handle: ChunkAudioHandle;
  position: number;
  duration: number;
  /** up to where it was heard without a jump */
  heardUntil?: number;
}

/** Without a sentence: the start of the chunk. */
interface Place {
  chunkIndex: number;
  sentenceIndex?: number;
}

/** The next chunk is fetched while the last seconds of the current one are heard. */
const PREFETCH_SECONDS = 15;
/** A sound tells its position several times a second; a server that has just failed is not asked that often. */
const PREFETCH_PAUSE_MS = 3000;

/**
 * Reads an article aloud, chunk after chunk. Every step that the listener takes raises the generation; what belongs
 * to an older one gives up by itself.
 */
export class ArticleReadingSession implements ReadingPlayer {
  private state = SILENT;
  private generation = 0;
  private isDisposed = false;
  private current: PreparedChunk | null = null;
  private next: { index: number; chunk: Promise<PreparedChunk> } | null = null;
  /** No chunk is fetched ahead before this time. */
  private prefetchFrom = 0;
  /** where it is on its way to; after a pause it goes there */
  private place: Place | null = null;
  private readonly coverage;
  private readonly requestChunk;

  constructor(
    private readonly plan: ReadPlan,
    private readonly playback: ChunkPlayback,
  ) {
    // A plan without sentences has no last one and gives 0.
    this.coverage = createListenCoverage(plan.sentences.at(-1)?.byteEnd ?? 0);
    this.requestChunk = createChunkRequests({
      fetchAudio: playback.fetchAudio,
      // When chunkAt takes over a chunk still being fetched ahead, next is cleared, but the
      // request stays wanted because start has already set place to the same index.
      isWanted: (index) =>
        !this.state.isPaused && (index === this.place?.chunkIndex || index === this.next?.index),
      clock: playback.clock,
    });
  }

  playFrom(sentenceIndex: number): void {
    const chunk = chunkForSentence(this.plan, sentenceIndex);
    if (this.isDisposed || !chunk) return;
    // The old sound stops at once, not only when the new chunk has loaded.
    this.current?.handle.pause();
    this.show({ currentSentence: sentenceIndex });
    void this.start({ chunkIndex: chunk.index, sentenceIndex });
  }

  /**
   * Loading counts as playing, so a press while a chunk is on its way pauses too. The raised
   * generation then makes the waiting start give up, while place is kept for the next press.
   * Paused in the middle of the sound, place is null and start goes on with the current chunk.
   * With neither, it begins at the lit sentence, or at 0 if that is negative.
   */
  toggle(): void {
    if (this.isDisposed) return;
    const { isPlaying, isLoading, isPaused, currentSentence } = this.state;
    if (isPlaying || isLoading) {
      this.generation += 1;
      this.current?.handle.pause();
      this.discardNext();
      this.show({ isPlaying: false, isPaused: true, isLoading: false });
    } else if (isPaused && (this.place || this.current)) void this.start(this.place);
    else this.playFrom(Math.max(0, currentSentence));
  }

  stop(): void {
    // The error outlives the stop; clearError or the next start takes it away.
    this.end({ ...SILENT, error: this.state.error });
  }

  clearError(): void {
    this.show({ error: null });
  }

  getListenStats(): ListenStats {
    return this.coverage.stats();
  }

  dispose(): void {
    // The order matters: once isDisposed is set, show passes nothing on, and the last silent state
    // would not get out.
    this.stop();
    this.isDisposed = true;
  }

  /** Plays from a place, or else from where the current chunk was paused. */
  private async start(place: Place | null) {
    this.generation += 1;
    const { generation } = this;
    const isOver = () => this.isDisposed || generation !== this.generation;
    this.place = place;
    this.show({ isLoading: true, isPlaying: false, isPaused: false, error: null });
    try {
      if (place) {
        const chunk = await this.chunkAt(place);
        const isCurrent = chunk === this.current;
        // A chunk that is still current belongs to the session and stays. A freshly prepared one
        // has no other owner, so its sound is disposed here.
        if (isOver()) return isCurrent || chunk.handle.dispose();
        if (!isCurrent) this.current?.handle.dispose();
        this.current = chunk;
        // The seek is a jump; without this the stretch jumped over would count as heard.
        chunk.heardUntil = undefined;
        await chunk.handle.seek(this.positionIn(chunk, place));
        if (isOver()) return;
      }
      await this.current?.handle.play();
      if (isOver()) return;
      // Cleared only when play has begun, so that a pause before this point still knows where to
      // go.
      this.place = null;
      this.show({ isPlaying: true, isLoading: false });
      // Needed after a pause near the end of a chunk, since pausing threw away what had been
      // fetched ahead.
      this.prefetch();
    } catch (error) {
      if (!isOver()) this.fail(error);
    }
  }

  /** The sentence stays lit: from there the next press starts again. */
  private fail(error: unknown) {
    const { currentSentence } = this.state;
    this.end({ ...SILENT, currentSentence, error: errorOf(error, "reading audio unavailable") });
  }

  private async chunkAt({ chunkIndex, sentenceIndex = -1 }: Place): Promise<PreparedChunk> {
    const sentence = this.plan.sentences[sentenceIndex];
    const { current, next } = this;
    const range = current?.asset.chunk;
    // The start is inclusive and the end exclusive: a chunk of bytes 100 to 200 holds a sentence
    // starting at 100, but not one starting at 200. Without a sentence the current chunk is not
    // reused.
    if (sentence && range && range.byteStart <= sentence.byteStart && sentence.byteStart < range.byteEnd) {
      return current;
    }
    if (next?.index !== chunkIndex) {
      this.discardNext();
      return this.prepare(chunkIndex);
    }
    // The caller owns the chunk from here; left in next, discardNext would dispose a sound in use.
    this.next = null;
    return next.chunk;
  }

  private positionIn({ asset }: PreparedChunk, { sentenceIndex = -1 }: Place): number {
    const sentence = this.plan.sentences[sentenceIndex];
    const position = sentence ? seekPosition(asset, sentence) : 0;
    // Thrown inside start, which turns it into a shown error.
    if (position === undefined) throw new Error("reading sentence timeline is unavailable");
    return position;
  }

  private async prepare(chunkIndex: number): Promise<PreparedChunk> {
    const asset = await this.requestChunk(chunkIndex);
    // The callback reads chunk, which gets its value on the next line, so reports may come only
    // after prepareAudio has returned.
    const handle = this.playback.prepareAudio(asset, (status) => this.follow(chunk, status));
    const chunk: PreparedChunk = { asset, handle, position: 0, duration: 0 };
    return chunk;
  }

  private prefetch() {
    const { current, next } = this;
    if (!current || next || !this.state.isPlaying || current.duration <= 0) return;
    // With 60 seconds in all, nothing is fetched at 44 (16 left), but at 45 (15 left) it is.
    if (current.duration - current.position > PREFETCH_SECONDS) return;
    if (this.playback.clock.now() < this.prefetchFrom) return;
    const following = chunkAfter(this.plan, current.asset);
    if (!following) return;
    const upcoming = { index: following.index, chunk: this.prepare(following.index) };
    this.next = upcoming;
    // A failure here stays silent: the current chunk plays on, and a later report tries again
    // after the pause. If start has taken the chunk over meanwhile, next differs and start handles
    // the error itself.
    upcoming.chunk.catch(() => {
      if (this.next !== upcoming) return;
      this.next = null;
      this.prefetchFrom = this.playback.clock.now() + PREFETCH_PAUSE_MS;
    });
  }

  private discardNext() {
    // The chunk may still be loading; its sound is then disposed on arrival.
    this.next?.chunk.then(({ handle }) => handle.dispose()).catch(() => {});
    this.next = null;
  }

  private follow(chunk: PreparedChunk, status: ChunkPlaybackStatus) {
    const { position, duration, playing, ended, failed, interrupted } = status;
    const isKnown = Number.isFinite(position) && position >= 0 && Number.isFinite(duration) && duration >= 0;
    // Late reports of a chunk that was replaced are dropped.
    if (this.isDisposed || chunk !== this.current) return;
    if (failed) return this.fail(new Error("reading audio broke off"));
    // Only while playing, because toggle would otherwise start the sound instead of pausing it.
    if (interrupted && this.state.isPlaying) return this.toggle();
    if (!isKnown) return;
    const { heardUntil } = chunk;
    const isHeard = !this.state.isPaused && (playing || ended);
    Object.assign(chunk, { position, duration, heardUntil: isHeard ? position : undefined });
    if (!isHeard) return;
    // The first report after a jump only sets the mark. Reports at 4 and then 4.5 seconds record
    // the stretch from 4 to 4.5.
    if (heardUntil !== undefined)
      this.coverage.recordCoverage(chunk.asset.chunk, heardUntil, position, duration);
    const sentence = sentenceAt(this.plan, chunk.asset, position);
    if (sentence) this.show({ currentSentence: sentence.index });
    if (!ended) return this.prefetch();
    const following = chunkAfter(this.plan, chunk.asset);
    if (following) void this.start({ chunkIndex: following.index });
    else this.end(SILENT);
  }

  private end(state: ReadingState) {
    // Raised first, so that a start still waiting gives up and does not bring the sound back.
    this.generation += 1;
    this.current?.handle.dispose();
    this.current = null;
    this.place = null;
    this.discardNext();
    this.show(state);
  }

  private show(change: Partial<ReadingState>) {
    const state = changedState(this.state, change);
    // Being the same object means that nothing changed, and no one is told.
    if (this.isDisposed || state === this.state) return;
    this.state = state;
    this.playback.changed(state);
  }
}
