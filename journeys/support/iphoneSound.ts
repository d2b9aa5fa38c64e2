import type { Page } from "playwright-core";

/** Gives a page the habits of an iPhone's browser with sound files, from the next time it is opened. */
export const soundAsOnAnIPhone = (page: Page) => page.addInitScript(takeHabits);

/** Runs in the page, before anything else. */
function takeHabits() {
  const TOUCH_COUNTS_MS = 1000;
  const { play, load } = HTMLMediaElement.prototype;
  const readyState = Object.getOwnPropertyDescriptor(HTMLMediaElement.prototype, "readyState");
  let touchedAt = Number.NEGATIVE_INFINITY;
  for (const touch of ["touchend", "click", "keydown"]) {
    addEventListener(touch, ({ timeStamp }) => (touchedAt = timeStamp), true);
  }

  /** A touch opens a player, which then plays at any time. */
  const opened = new WeakSet<HTMLMediaElement>();
  const openIfTouched = (media: HTMLMediaElement) => {
    if (performance.now() - touchedAt < TOUCH_COUNTS_MS) opened.add(media);
  };
  /** Before somebody plays a sound, nothing but its length is known. */
  const played = new WeakSet<HTMLMediaElement>();

  globalThis.Audio = class extends Audio {
    constructor() {
      super();
      for (const news of ["loadeddata", "canplay", "canplaythrough"]) {
        this.addEventListener(news, (event) => played.has(this) || event.stopImmediatePropagation());
      }
    }
  };
  Object.defineProperty(HTMLMediaElement.prototype, "readyState", {
    get(this: HTMLMediaElement) {
      const state = readyState?.get?.call(this);
      return played.has(this) ? state : Math.min(state, HTMLMediaElement.HAVE_METADATA);
    },
  });
  Object.assign(HTMLMediaElement.prototype, {
    load(this: HTMLMediaElement) {
      openIfTouched(this);
      played.delete(this);
      load.call(this);
    },
    play(this: HTMLMediaElement) {
      openIfTouched(this);
      if (!opened.has(this))
        return Promise.reject(new DOMException("Nobody has touched it", "NotAllowedError"));
      played.add(this);
      return play.call(this);
    },
  });

  const { createObjectURL } = URL;
  // What has no type is not taken for a sound.
  URL.createObjectURL = (file: Blob) => createObjectURL(file.type ? file : new Blob());
}
