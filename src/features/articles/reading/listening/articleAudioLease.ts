import type { AudioLease, AudioLeaseLifecycle } from "@/audio/session";

interface LeaseServices {
  acquire(lifecycle: AudioLeaseLifecycle): Promise<AudioLease | null>;
  release(lease: AudioLease): Promise<void>;
  isOwner(lease: AudioLease): boolean;
  /** The session was taken away. */
  stop(): void;
}

export type ArticleAudioLease = ReturnType<typeof createArticleAudioLease>;

/**
 * The right of one text to be heard: asked for when its sound starts, kept while it is paused, and given back when
 * it is over. Each giving back and each loss raises the counter, and a grant that comes after that is not used.
 */
export function createArticleAudioLease({ acquire, release, isOwner, stop }: LeaseServices) {
  let isLive = true;
  let counter = 0;
  let held: AudioLease | null = null;
  let request: Promise<AudioLease | null> | null = null;
  let released: Promise<void> = Promise.resolve();

  async function ask(): Promise<AudioLease | null> {
    const asked = counter;
    const isWanted = () => isLive && asked === counter;
    // A new request must not overtake the giving back of the lease before it.
    await released;
    if (!isWanted()) return null;
    const revoke = () => {
      if (!isWanted()) return;
      counter += 1;
      held = null;
      request = null;
      stop();
    };
    const granted = await acquire({ actor: "reading", onPreempt: revoke, quiesce: async () => revoke() });
    if (isWanted()) held = granted;
    else if (granted) await release(granted);
    return isWanted() ? granted : null;
  }

  function giveBack(): Promise<void> {
    counter += 1;
    request = null;
    const lease = held;
    held = null;
    // A failure is in the log of the session, which recovers by itself.
    if (lease) released = released.then(() => release(lease)).catch(() => {});
    return released;
  }

  return {
    /** Null when somebody more important is heard, or when the text was stopped meanwhile. */
    async get(): Promise<AudioLease | null> {
      if (!isLive) return null;
      if (held && isOwner(held)) return held;
      if (request) return request;
      const started = ask().finally(() => {
        if (request === started) request = null;
      });
      request = started;
      return started;
    },
    release: giveBack,
    owns: (lease: AudioLease | null): lease is AudioLease =>
      isLive && lease !== null && lease.id === held?.id && isOwner(lease),
    dispose(): Promise<void> {
      isLive = false;
      return giveBack();
    },
  };
}
