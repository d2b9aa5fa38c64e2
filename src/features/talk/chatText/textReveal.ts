import { advanceLiveRevealProgress } from "@/voice/session/captionReveal";

export interface RevealPace {
  /** without a voice to follow */
  charsPerSecond?: number;
  /** how much of the reply has been heard */
  getAudioPlayedMs?: () => number;
  /** how many of its characters have been spoken */
  getAudioCeilChars?: () => number;
  /** how many characters a second of speech stands for */
  audioSyncCps?: number;
}

export interface RevealInputs extends RevealPace {
  text: string;
  onComplete?: () => void;
}

export interface RevealedText {
  /** UTF-16 units that are shown in full */
  solidLen: number;
  /** the character after them, on its way */
  leadingChar: string;
  /** from 0 to 1 */
  leadingOpacity: number;
}

const DEFAULT_CPS = 25;
const VISIBLE_OPACITY_STEP = 0.04;

const isHigh = (code: number) => code >= 0xd800 && code < 0xdc00;
const isLow = (code: number) => code >= 0xdc00 && code < 0xe000;

/** A place in a text that does not part the two halves of a character. */
export function clampUtf16Boundary(text: string, index: number): number {
  const place = Math.min(Math.max(0, Math.floor(index)), text.length);
  const parts = isHigh(text.charCodeAt(place - 1)) && isLow(text.charCodeAt(place));
  return parts ? place - 1 : place;
}

export const nextUtf16Char = (text: string, index: number): string =>
  text.slice(index, index + (isHigh(text.charCodeAt(index)) && isLow(text.charCodeAt(index + 1)) ? 2 : 1));

export const wholeText = (text: string): RevealedText => ({
  solidLen: text.length,
  leadingChar: "",
  leadingOpacity: 0,
});

export const isVisibleChange = (before: RevealedText, after: RevealedText): boolean =>
  before.solidLen !== after.solidLen ||
  before.leadingChar !== after.leadingChar ||
  Math.abs(before.leadingOpacity - after.leadingOpacity) >= VISIBLE_OPACITY_STEP;

/** Lets a text appear character by character, in step with its voice or at a fixed pace. Times are in milliseconds. */
export function createTextReveal() {
  let progress = 0;
  let seen = "";
  let lastFrame: number | undefined;
  let startedAt = 0;
  let isComplete = false;

  const restart = (now: number) => {
    progress = 0;
    lastFrame = undefined;
    startedAt = now;
    isComplete = false;
  };

  function take(text: string, now: number) {
    if (text === seen) return;
    if (!text) restart(0);
    else if (text.startsWith(seen)) {
      isComplete = false;
      if (!seen) startedAt = now;
    } else if (!seen.startsWith(text)) restart(now);
    seen = text;
  }

  function complete({ text, onComplete }: RevealInputs) {
    if (!text || isComplete) return;
    isComplete = true;
    onComplete?.();
  }

  return {
    /** What a frame at this moment shows. */
    step(inputs: RevealInputs, now: number): RevealedText {
      const { text, charsPerSecond = DEFAULT_CPS, getAudioPlayedMs, getAudioCeilChars } = inputs;
      take(text, now);
      const dtSeconds = lastFrame === undefined ? 0 : (now - lastFrame) / 1000;
      lastFrame = now;
      if (text && dtSeconds > 0) {
        progress = getAudioPlayedMs
          ? advanceLiveRevealProgress({
              current: progress,
              dtSeconds,
              textLength: text.length,
              audioMs: getAudioPlayedMs(),
              boundaryCeil: getAudioCeilChars?.() ?? 0,
              hasAudioDriver: true,
              hasBoundaryDriver: getAudioCeilChars !== undefined,
              audioSyncCps: inputs.audioSyncCps,
              elapsedMs: now - startedAt,
            })
          : Math.min(text.length, progress + dtSeconds * Math.max(1, charsPerSecond));
      }
      const solidLen = clampUtf16Boundary(text, progress);
      const leadingChar = solidLen < text.length ? nextUtf16Char(text, solidLen) : "";
      if (solidLen === text.length) complete(inputs);
      return { solidLen, leadingChar, leadingOpacity: leadingChar ? progress - Math.floor(progress) : 0 };
    },
    /** Nothing is left to appear. */
    finish(inputs: RevealInputs) {
      seen = inputs.text;
      progress = seen.length;
      lastFrame = undefined;
      complete(inputs);
    },
  };
}
