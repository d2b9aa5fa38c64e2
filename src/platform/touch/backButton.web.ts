import { useEffect, useEffectEvent } from "react";

// The back button of a browser goes through the steps of the page's history. Whatever it can close in the app has a
// step of its own there, made as soon as it opens: browsers skip steps that a page makes by itself after a press.

const dialogs: (() => void)[] = [];
let screens = { depth: 0, goBack() {} };

const countOpen = () => screens.depth + dialogs.length;
const currentStep = (): number => window.history.state?.step ?? 0;
let lastStep = currentStep();

/** What was closed by other means leaves its step behind, for what opens next. */
function makeSteps(): void {
  while (currentStep() < countOpen()) window.history.pushState({ step: currentStep() + 1 }, "");
  lastStep = currentStep();
}

/** What closes often makes room for something that opens at once. */
const makeStepsSoon = () => setTimeout(makeSteps);

window.addEventListener("popstate", () => {
  const isLinkForTheApp = window.location.hash.includes("://");
  const wentBack = currentStep() < lastStep && !isLinkForTheApp;
  lastStep = currentStep();
  if (wentBack && countOpen() > 0) {
    const close = dialogs.at(-1) ?? screens.goBack;
    close();
  } else if (wentBack) {
    // To the page before the app, over the steps that were left behind.
    window.history.go(-currentStep() - 1);
  }
  makeStepsSoon();
});

/** Tells how many screens can be left one after the other, whenever that changes. */
export function followScreens(depth: number, goBack: () => void): void {
  screens = { depth, goBack };
  makeStepsSoon();
}

/** Closes a dialog, or a part of a screen, when the back button is pressed. */
export function useBackButton(isOpen: boolean, close: () => void): void {
  const closeNow = useEffectEvent(close);
  useEffect(() => {
    if (!isOpen) return;
    const dialog = () => closeNow();
    dialogs.push(dialog);
    makeStepsSoon();
    return () => {
      dialogs.splice(dialogs.indexOf(dialog), 1);
    };
  }, [isOpen]);
}
