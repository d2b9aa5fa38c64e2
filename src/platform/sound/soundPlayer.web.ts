import { files } from "@/platform/storage/files";
import {
  isAppFile,
  type SoundPlayer,
  type SoundPlayerOptions,
  type SoundSource,
  type SoundStatus,
} from "./soundSource";

/**
 * Some browsers let a player sound only if a touch has opened it, and from then on at any time. So a few wait for the sounds
 * that come later, and they are used again. Not every touch counts (the end of a swipe does not): each opens all of them.
 */
const waiting: HTMLAudioElement[] = [];
const MOST_AT_ONCE = 4;

function openByTouch() {
  while (waiting.length < MOST_AT_ONCE) waiting.push(new Audio());
  for (const media of waiting) media.load();
}

for (const touch of ["touchend", "click", "keydown"]) addEventListener(touch, openByTouch, true);

/** Plays one sound. */
export function createSoundPlayer(
  source: SoundSource,
  { updateInterval = 500 }: SoundPlayerOptions = {},
): SoundPlayer {
  const media = waiting.pop() ?? new Audio();
  const listeners = new Set<(status: SoundStatus) => void>();
  let isLoaded = false;
  let isWanted = false;
  let isRemoved = false;
  let hasFailed = false;
  let fileAddress: string | undefined;
  let updates: ReturnType<typeof setInterval> | undefined;

  const duration = () => (Number.isFinite(media.duration) ? media.duration : 0);

  function tell(didJustFinish = false) {
    const isRunning = !media.paused && !media.ended && !hasFailed;
    const isBuffering = isRunning && media.readyState < HTMLMediaElement.HAVE_FUTURE_DATA;
    const status: SoundStatus = {
      isLoaded,
      playing: isRunning && !isBuffering,
      isBuffering,
      didJustFinish,
      currentTime: media.currentTime,
      duration: duration(),
      playbackState: hasFailed ? "failed" : "",
    };
    for (const listener of [...listeners]) listener(status);
  }

  function fail() {
    if (isRemoved || hasFailed) return;
    hasFailed = true;
    isLoaded = false;
    clearInterval(updates);
    tell();
  }

  function start() {
    media.play().catch((error: Error) => {
      // A pause that comes before the sound has begun is no failure.
      if (error.name !== "AbortError") fail();
    });
  }

  function open(address: string) {
    media.src = address;
    if (isWanted) start();
  }

  async function openAppFile(path: Parameters<typeof files.uri>[0]) {
    const address = await files.uri(path);
    if (isRemoved) return files.releaseUri(address);
    fileAddress = address;
    open(address);
  }

  media.preload = "auto";
  // Phones load no more than this before it plays.
  media.onloadedmetadata = () => {
    isLoaded = true;
    tell();
  };
  media.onplaying = () => {
    clearInterval(updates);
    updates = setInterval(tell, updateInterval);
    tell();
  };
  media.onpause = () => {
    clearInterval(updates);
    if (!media.ended) tell();
  };
  media.onended = () => tell(true);
  media.onwaiting = () => tell();
  media.onseeked = () => tell();
  media.onerror = fail;

  if (isAppFile(source)) openAppFile(source.uri).catch(fail);
  // What phones number, since it is packaged with the app, has an address here.
  else open(typeof source === "object" ? source.uri : String(source));

  return {
    get isLoaded() {
      return isLoaded;
    },
    get hasFailed() {
      return hasFailed;
    },
    get currentTime() {
      return media.currentTime;
    },
    get duration() {
      return duration();
    },
    get muted() {
      return media.muted;
    },
    set muted(muted) {
      media.muted = muted;
    },
    play() {
      isWanted = true;
      if (media.src) start();
    },
    pause() {
      isWanted = false;
      media.pause();
    },
    async seekTo(seconds) {
      media.currentTime = seconds;
    },
    remove() {
      if (isRemoved) return;
      isRemoved = true;
      listeners.clear();
      clearInterval(updates);
      media.pause();
      media.muted = false;
      media.removeAttribute("src");
      // It also drops what the player still had to tell of this sound.
      media.load();
      waiting.push(media);
      if (fileAddress) files.releaseUri(fileAddress);
    },
    addListener(_event, listener) {
      listeners.add(listener);
      return { remove: () => listeners.delete(listener) };
    },
  };
}
