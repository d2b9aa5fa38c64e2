const POLL_MS = 300;
const SEEN_AFTER_MS = 500;

type Frame = { x: number; y: number; width: number; height: number };

type ExposureWorld = {
  /** Whether something keeps the control from being seen, wherever it lies. */
  isHidden: () => boolean;
  /** Measures the control in window coordinates; false when there is nothing to measure yet. */
  measure: (onFrame: (frame: Frame) => void) => boolean;
  windowSize: () => { width: number; height: number };
  onSeen: () => void;
};

export type ExposureTracker = ReturnType<typeof createExposureTracker>;

/**
 * Watches one control and reports once that it has been seen: at least half of it inside the window for
 * half a second, or pressed.
 */
export function createExposureTracker({ isHidden, measure, windowSize, onSeen }: ExposureWorld) {
  let reported = false;
  let ended = false;
  let measuring = false;
  let visibleSince = 0;
  let poll: ReturnType<typeof setInterval> | undefined;

  const isOutOfSight = () => ended || reported || isHidden();

  function stop() {
    clearInterval(poll);
    poll = undefined;
  }

  function report() {
    reported = true;
    stop();
    onSeen();
  }

  function check() {
    if (isOutOfSight() || measuring) {
      visibleSince = 0;
      return;
    }
    measuring = true;
    const started = measure((frame) => {
      measuring = false;
      if (isOutOfSight() || !isHalfInside(frame, windowSize())) {
        visibleSince = 0;
        return;
      }
      const now = Date.now();
      visibleSince ||= now;
      if (now - visibleSince >= SEEN_AFTER_MS) report();
    });
    if (!started) measuring = false;
  }

  function resume() {
    visibleSince = 0;
    if (!reported) poll ??= setInterval(check, POLL_MS);
    check();
  }

  function pause() {
    visibleSince = 0;
    stop();
  }

  return {
    resume,
    pause,
    showAnew() {
      reported = false;
      resume();
    },
    press() {
      if (!isOutOfSight()) report();
    },
    end() {
      ended = true;
      stop();
    },
  };
}

function isHalfInside(frame: Frame, window: { width: number; height: number }): boolean {
  const { x, y, width, height } = frame;
  if (width <= 0 || height <= 0) return false;
  const visibleWidth = Math.max(0, Math.min(x + width, window.width) - Math.max(x, 0));
  const visibleHeight = Math.max(0, Math.min(y + height, window.height) - Math.max(y, 0));
  return visibleWidth * visibleHeight >= (width * height) / 2;
}
