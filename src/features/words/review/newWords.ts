import type { ReviewContentTask } from "@/features/words/lexiconTypes";
import type { SessionCore } from "./sessionCore";

/** The end of a session stays for a moment before the day's new words take its place. */
const NEW_WORDS_MIN_DWELL_MS = 2300;

/** Fetches the day's new words once a session is complete, and opens their session when its end has been seen. */
export function createNewWords(core: SessionCore, startSession: (task: ReviewContentTask) => void) {
  const { store, services, lexiconId } = core;
  const { clock } = services;
  /** Once for a screen, through every new start of its session. */
  let autoReleaseStarted = false;
  let autoReleaseStartedAt = 0;
  let pendingReleaseTask: ReviewContentTask | undefined;
  let completionReady = false;
  let cancelDwell = () => {};

  async function fetch(id: number, isCurrent: () => boolean): Promise<ReviewContentTask | undefined> {
    await services.outbox.sendBriefly();
    const option = (await services.getOptions()).find(({ lexicon_id }) => lexicon_id === id);
    const remaining = option ? option.new_words_goal - option.new_words_completed : 0;
    if (!isCurrent() || option?.task_status !== "waiting_new_words" || remaining <= 0) return undefined;
    store.setState({ newWords: "releasing" });
    const { releasedCount } = await services.releaseNewWords(id, remaining);
    if (!isCurrent() || releasedCount === 0) return undefined;
    const task = await services.startContent("", 0, 0, id);
    // Nothing takes the place of the end when there is nothing to show.
    return task.total_words === 0 ? undefined : task;
  }

  async function autoReleaseNewWords() {
    if (!lexiconId || autoReleaseStarted) return;
    autoReleaseStarted = true;
    autoReleaseStartedAt = clock.now();
    const isCurrent = core.watchSession();
    const report = services.watchFailures();
    try {
      const task = await fetch(lexiconId, isCurrent);
      if (!isCurrent()) return;
      if (!task) return store.setState({ newWords: "none" });
      pendingReleaseTask = task;
      tryStartReleasedSession();
    } catch (failure) {
      if (!isCurrent()) return;
      report("REVIEW_AUTO_RELEASE_FAILED", "review_auto_release", failure);
      store.setState({ newWords: "none" });
    }
  }

  /** Whichever comes last starts the session: its cards, the end of the entrance, the end of the dwell. */
  function tryStartReleasedSession() {
    if (!pendingReleaseTask || !completionReady) return;
    cancelDwell();
    const wait = NEW_WORDS_MIN_DWELL_MS - (clock.now() - autoReleaseStartedAt);
    if (wait > 0) {
      cancelDwell = clock.after(wait, tryStartReleasedSession);
      return;
    }
    startSession(pendingReleaseTask);
  }

  return {
    autoReleaseNewWords,
    /** The end of the session has come in. */
    handleCompletionReady() {
      completionReady = true;
      tryStartReleasedSession();
    },
    reset() {
      cancelDwell();
      pendingReleaseTask = undefined;
      completionReady = false;
      if (autoReleaseStarted) store.setState({ newWords: "none" });
    },
  };
}
