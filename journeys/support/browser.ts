import { chromium } from "playwright-core";

/** The microphone hears a sound file again and again, or else a beep; sound needs no tap first. */
export function openBrowser(voiceFile?: string) {
  return chromium.launch({
    executablePath: process.env.CHROMIUM,
    args: [
      "--no-sandbox",
      "--no-first-run",
      "--disable-background-networking",
      "--disable-component-update",
      "--disable-sync",
      "--autoplay-policy=no-user-gesture-required",
      "--use-fake-ui-for-media-stream",
      "--use-fake-device-for-media-stream",
      ...(voiceFile ? [`--use-file-for-fake-audio-capture=${voiceFile}`] : []),
    ],
  });
}
