import { useEffect, useEffectEvent } from "react";

// The back button of a browser goes through the steps of the page's history. Whatever it can close in the app has a
// step of its own there, made as soon as it opens: browsers skip steps that a page makes after the button was pressed.

const dialogs: (() => void)[] = [];
let screens = { depth: 0, goBack() {} };
let isReturning = false;

const countOpen = () => screens.depth + dialogs.length;
const currentStep = (): number => window.history.state?.step ?? 0;

function keepInStep(): void {
  const surplus = currentStep() - countOpen();
  if (isReturning || surplus === 0) return;
  if (surplus > 0) {
    isReturning = true;
    window.history.go(-surplus);
  }
  for (let step = currentStep() + 1; step <= countOpen(); step += 1) {
    window.history.pushState({ step }, "");
  }
}

/** What closes often makes room for something that opens at once. */
const keepInStepSoon = () => setTimeout(keepInStep);

window.addEventListener("popstate", () => {
  const isLinkForTheApp = window.location.hash.includes("://");
  if (!isLinkForTheApp && !isReturning && currentStep() < countOpen()) {
    const close = dialogs.at(-1) ?? screens.goBack;
    close();
  }
  isReturning = false;
  keepInStepSoon();
});

/** Tells how many screens can be left one after the other, whenever that changes. */
export function followScreens(depth: number, goBack: () => void): void {
  screens = { depth, goBack };
  keepInStepSoon();
}

/** Closes a dialog, or a part of a screen, when the back button is pressed. */
export function useBackButton(isOpen: boolean, close: () => void): void {
  const closeNow = useEffectEvent(close);
  useEffect(() => {
    if (!isOpen) return;
    const dialog = () => closeNow();
    dialogs.push(dialog);
    keepInStepSoon();
    return () => {
      dialogs.splice(dialogs.indexOf(dialog), 1);
      keepInStepSoon();
    };
  }, [isOpen]);
}
