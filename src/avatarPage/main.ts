/*
 * Opens the tutor the app has chosen and keeps drawing it. Commands come in through a function on
 * window and change the speech, the sound clock, the mode and the voice level; each frame reads
 * these into one Moment for the figure. Answers go back as JSON messages. The page's slots must be
 * filled in before this runs, as they are read once at the start.
 */
import type { AvatarCommand, AvatarMode } from "@/voice/avatarCommand";
import { createFigure, type Moment } from "./figure/figure";
import { parsePronunciationDictionary } from "./lipSync/pronunciation";
import { type LipSyncInput, TurnSpeech } from "./lipSync/turnSpeech";
import { placeMarkup } from "./places";
import type { AvatarPlace } from "./slots";
import { SoundClock } from "./soundClock";
import { aarav } from "./tutors/aarav";
import { jasmine } from "./tutors/jasmine";
import { kai } from "./tutors/kai";
import { quirky } from "./tutors/quirky";
import { savage } from "./tutors/savage";
import type { Tutor } from "./tutors/tutor";

// The page of a living tutor: it fills a web view of the app, which tells it what is said and when it is heard.

/** Written in by the build: how the words are said that people use. */
declare const PRONUNCIATIONS: string;

interface Page {
  __QX_AVATAR_PERSONA__: string | null;
  __QX_AVATAR_PLACE__: AvatarPlace;
  __qxAvatar(commands: AvatarCommand[]): void;
  __qxAvatarAssetAck(requestId: string, isKept: boolean): void;
  ReactNativeWebView?: { postMessage(text: string): void };
}
const page = window as unknown as Page;
/**
 * Outside a web view there is nobody to tell, and the message is dropped.
 */
const post = (message: object) => page.ReactNativeWebView?.postMessage(JSON.stringify(message));

const TUTORS: Record<string, Tutor> = { aarav, jasmine, kai, quirky, savage };

/** A frame that comes later than this was not watched. */
const LONGEST_FRAME_S = 0.1;
const GREETING_S = 2.8;

function open(key: string, tutor: Tutor) {
  const place = page.__QX_AVATAR_PLACE__;
  document.body.innerHTML = placeMarkup(place, key, tutor);
  const speech = new TurnSpeech(parsePronunciationDictionary(PRONUNCIATIONS));
  const clock = new SoundClock();
  const figure = createFigure(
    document.body,
    tutor,
    speech,
    matchMedia("(prefers-reduced-motion: reduce)").matches,
  );
  const openedAt = performance.now();
  let mode: AvatarMode = "idle";
  let level = 0;

  function receive(command: AvatarCommand) {
    switch (command.t) {
      case "reset":
        return speech.reset();
      case "lipSync": {
        // Object() turns a null or undefined config into an empty object, so that taking input
        // from it cannot throw.
        const { input } = Object(command.config) as { input?: LipSyncInput };
        speech.input = input === "visemes" || input === "wordTimings" ? input : "none";
        return;
      }
      case "sentence":
        return speech.addSentence(command.offsetMs, command.text);
      case "word":
        return speech.addWord({ text: command.text, t: command.offsetMs, d: command.durationMs });
      case "viseme":
        return speech.addViseme({ id: command.visemeId, t: command.offsetMs });
      case "clock":
        // Stamped with performance.now(), which counts from the same start as the times
        // requestAnimationFrame gives to drawFrame; clock.at needs both on one scale.
        clock.tell(command.playedMs, command.playing, performance.now());
        if (command.playing) speech.hearUpTo(command.playedMs);
        return;
      case "state":
        mode = command.mode;
        level = command.userLevel;
        document.body.className = mode;
    }
  }

  function moment(now: number): Moment {
    // On a stage, a tutor who is chosen waves.
    const isGreeting = place === "stage" && mode === "idle" && now - openedAt < GREETING_S * 1000;
    // The greeting ends early when the mode changes, and can come back if the mode is idle again
    // within the 2.8 s.
    return { mood: isGreeting ? "greet" : mode, level, soundMs: clock.at(now), isSpeaking: clock.moves };
  }

  page.__qxAvatar = (commands) => commands.forEach(receive);
  // All that is drawn comes with the page, so it has nothing to keep.
  page.__qxAvatarAssetAck = () => {};

  let before = openedAt;
  function drawFrame(now: number) {
    const current = moment(now);
    // Seconds since the last frame, held between 0 and 0.1: after 5 s in the background the figure
    // moves on by 0.1 s and does not leap.
    figure.advance(Math.min(LONGEST_FRAME_S, Math.max(0, (now - before) / 1000)), current);
    figure.draw(current);
    before = now;
    requestAnimationFrame(drawFrame);
  }
  // The first frame is drawn at once, with a step of 0. "ready" follows only if that went well and
  // the command hook is in place.
  drawFrame(openedAt);
  post({ type: "ready" });
  post({ type: "status", status: "ready" });
}

// Set before open is called, so that an error thrown while opening is told to the app as well.
window.addEventListener("error", ({ message }) => {
  post({ type: "diagnostic", message });
  post({ type: "status", status: "failed" });
});

const key = page.__QX_AVATAR_PERSONA__ ?? "jasmine";
/**
 * An empty persona slot gives jasmine, but a key that is not in TUTORS opens nothing and reports
 * "failed".
 */
const tutor = TUTORS[key];
if (tutor) open(key, tutor);
else post({ type: "status", status: "failed" });
