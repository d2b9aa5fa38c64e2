import type { Person } from "./person";

/** The tutor has said what she wanted to say first. */
export const WELCOME = /What was it\?$/;
/** On Home, to whatever the day holds. */
export const START = /^(Start the lesson|Start a call|Keep talking)$/;

/** Gives the moment of the tap, on the page's clock. */
export async function callsFromHome(mei: Person): Promise<number> {
  await mei.tap("Conversation mode");
  await mei.tap(/^Live call/);
  await mei.finds(START);
  const tapped = mei.page.evaluate(
    () =>
      new Promise<number>((resolve) =>
        addEventListener("click", () => resolve(performance.now()), { once: true, capture: true }),
      ),
  );
  await mei.tap(START);
  return tapped;
}

export async function hangsUp(mei: Person) {
  const letGo = await mei.hold("Hold to end call");
  await mei.sees("You hung up");
  await letGo();
}
