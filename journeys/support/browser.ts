import { chromium } from "playwright-core";

/** There is a microphone, and sound needs no tap first. */
export function openBrowser() {
  endWithStarter();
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
    ],
  });
}

/** Whoever started this may be interrupted, and knows nothing of the browsers. */
export function endWithStarter() {
  process.on("disconnect", () => process.exit(1));
  process.channel?.unref();
}
