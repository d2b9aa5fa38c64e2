/*
 * Journeys of a tutor's call that arrives as a push: while the app is open, while nobody is signed
 * in, and as the very thing that starts the app. They build the same notification with differing
 * invite ids and actions, send it through the stage or put it into the page's address, and then
 * read the routes to see which call was opened. What they guard is that one invite leads to one
 * call.
 */
import { DEMO_EMAIL } from "../backend/seed";
import type { Person } from "./support/person";
import { signInByEmail } from "./support/signInByEmail";
import type { Stage } from "./support/stage";

/**
 * Without an action this is a notification that merely arrives. With one, it stands for what the
 * person did with it.
 */
const call = (inviteId: string, action?: string) => ({
  title: "Coach Lin",
  body: "Time for five minutes of English?",
  data: { type: "voice_invite", inviteId },
  categoryId: "VOICE_INVITE",
  action,
});

const calls = async (person: Person) =>
  (await person.routes()).filter(({ name }) => name === "VoiceRealtime").map(({ params }) => params);

const untilOneCall = (person: Person, inviteId: string) =>
  person.until(`be in the call ${inviteId}`, async () => {
    // Counts the call pages in the whole route list. Two of them fail even if both are for this
    // invite, and with none `first` is undefined, which matches no id.
    const [first, ...others] = await calls(person);
    return others.length === 0 && (first as { inviteId?: string } | undefined)?.inviteId === inviteId;
  });

export async function answersTheTutorInTheApp(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await mei.finds("Today");
  await stage.control("POST", "push", call("1"));
  await mei.sees("Coach Lin");
  await mei.tap("Dismiss call");
  await mei.seesNo("Coach Lin");

  await mei.open("League");
  await mei.sees("How the league works");
  await stage.control("POST", "push", call("2"));
  await mei.tap("Accept call");
  await untilOneCall(mei, "2");
  await mei.seesNo("Coach Lin");
  await mei.seesNo("How the league works");

  // She is in call 2 already, so its repeated invite must not show. Call 5 is sent after it under
  // another title: once Coach Mia is seen, the missing Coach Lin means something.
  await stage.control("POST", "push", call("2"));
  await stage.control("POST", "push", { ...call("5"), title: "Coach Mia" });
  await mei.sees("Coach Mia");
  await mei.seesNo("Coach Lin");
  await stage.control("POST", "revoke", { identity: `email:${DEMO_EMAIL}` });
  await mei.open("MeSettings");
  await mei.finds("Continue with Email");
  await mei.seesNo("Coach Mia");
}

export async function answersTheTutorAfterSigningIn(stage: Stage) {
  const mei = await stage.open();
  await mei.finds("Continue with Email");
  // Two answers to the same invite, both before she has signed in. Afterwards they must have led
  // to a single call.
  await stage.control("POST", "push", call("3", "VOICE_INVITE_ACCEPT"));
  await stage.control("POST", "push", call("3", "tap"));

  await signInByEmail(mei, DEMO_EMAIL);
  await untilOneCall(mei, "3");
}

export async function answersTheTutorWhoseCallOpensTheApp(stage: Stage) {
  const mei = await stage.open({ as: "demo", language: "zh-CN" });
  await mei.finds("今天");
  const startWith = async (inviteId: string) => {
    const push = encodeURIComponent(JSON.stringify(call(inviteId, "VOICE_INVITE_ACCEPT")));
    // The function runs in the page and cannot see the variables here, so the hash is handed over
    // as an argument.
    await mei.page.evaluate((hash) => {
      window.location.hash = hash;
    }, `push=${push}`);
    await mei.restart();
    await untilOneCall(mei, inviteId);
  };
  // Whoever knows the address of the app can send her there.
  await startWith("of-a-stranger");
  await mei.sees("没有来电。");

  await stage.control("POST", "push", call("4"));
  await startWith("4");
  await mei.seesNo("没有来电。");
  await mei.restart();
  // Waits for the first page before counting, as an app that is still starting has no call either.
  await mei.finds("今天");
  if ((await calls(mei)).length > 0) throw new Error("The call opened again.");
}
