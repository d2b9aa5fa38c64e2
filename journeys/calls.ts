import { callsFromHome, hangsUp, START, WELCOME } from "./support/calling";
import { giveEars } from "./support/ear";
import type { Person } from "./support/person";
import type { Stage } from "./support/stage";

async function choosesToSpeak(mei: Person, way: "Hands-free" | "Push to talk") {
  // The button to speak with has the same name as the one behind which the choice lies.
  await mei.page.getByRole("button", { name: /^(Hands-free|Push to talk)$/, expanded: false }).tap();
  await mei.tap(way);
  await mei.seesNo(way);
}

export async function talksWithTheTutorAndHangsUp(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  const ear = await giveEars(mei.page);
  await callsFromHome(mei);
  await mei.sees(/^Oh, a visitor!/);
  // In the middle of the welcome: whoever speaks is listened to.
  const saying = mei.says("I lost my umbrella. I lost it yesterday.");
  await mei.sees(/I lost/);
  const saidAt = await saying;
  const { loudness } = await ear.heard();
  const welcomeEnd = loudness.findLast(({ at, level }) => at < saidAt && level > 0.01)?.at;
  if (!welcomeEnd) throw new Error("The tutor had not begun to speak.");
  if (welcomeEnd > saidAt - 1000) throw new Error("The tutor talked on while the learner spoke.");
  await mei.sees(/What colour is it\?$/);

  await hangsUp(mei);
  await mei.page.waitForTimeout(300);
  await ear.heard();
  await mei.page.waitForTimeout(700);
  const { lengthMs } = await ear.heard();
  if (lengthMs > 0) throw new Error(`The tutor was heard for another ${lengthMs} ms.`);
  await mei.finds(START);
}
talksWithTheTutorAndHangsUp.needs = "quiet";

export async function survivesLostConnectionsAndTheBackground(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await callsFromHome(mei);
  await mei.sees(WELCOME);
  const readTime = () => mei.page.getByText(/^00:\d\d$/).innerText();
  const before = await readTime();
  await stage.control("POST", "calls", { cut: true });
  await mei.seesNo(/^00:\d\d$/);
  await mei.sees(/^00:\d\d$/);
  await mei.hasInFront(false);
  await stage.control("POST", "calls", { cut: true });
  await mei.seesNo(/^00:\d\d$/);
  await mei.sees(/^00:\d\d$/);
  if ((await readTime()) <= before) throw new Error("The time of the call began anew.");
  await mei.says("I lost my umbrella.");
  await mei.sees(/What colour is it\?$/);

  await stage.control("POST", "calls", { cut: true });
  await mei.sees("They hung up");
  await mei.finds(START);
}
survivesLostConnectionsAndTheBackground.needs = "hearing";

export async function takesTheTutorsCall(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await mei.finds("Today");
  const ring = async (inviteId: string, refusal: string) => {
    const path = `/api/front/voice/invites/${inviteId}/accept`;
    await stage.control("POST", "faults", { path, status: 503, body: { message: refusal }, times: 1 });
    const data = { type: "voice_invite", inviteId };
    await stage.control("POST", "push", {
      title: "Coach Lin",
      body: "Time?",
      data,
      categoryId: "VOICE_INVITE",
    });
    await mei.tap("Accept call");
  };
  await ring("7", "");
  await mei.sees("Please try again later.");
  // She rings again while that one is still on the screen.
  await ring("8", "One moment.");
  await mei.sees("One moment.");
  await mei.tap("Retry");
  await mei.sees(WELCOME);
  await mei.tap("Back");
  await mei.finds(START);
}

export async function finishesAPointOnTheBoard(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await callsFromHome(mei);
  await mei.sees(WELCOME);
  await mei.sees("Found this week");
  await mei.says("I lost my umbrella.");
  await mei.sees(/What colour is it\?$/);
  await mei.says("It is black.");
  await mei.sees("✓");
  await mei.tap(/^View full plan/);
  await mei.sees("LEARNING PLAN");
  // The device's own button closes the plan, and the call goes on.
  await mei.goBack();
  await mei.seesNo("LEARNING PLAN");

  // She lays the phone on its side for a moment, and speaks with a button for once.
  await mei.sees(/made of\?$/);
  await mei.page.setViewportSize({ width: 844, height: 390 });
  await mei.sees(/made of\?$/);
  await mei.page.setViewportSize({ width: 390, height: 844 });
  await choosesToSpeak(mei, "Push to talk");
  const letGo = await mei.hold("Push to talk");
  await mei.says("It's made of plastic.");
  await letGo();
  await mei.sees(/know it's yours\.$/);
  await choosesToSpeak(mei, "Hands-free");
  await mei.says("There is a hole in it.");
  await mei.sees(/Where did you leave it\?$/);
  await mei.says("I forgot it on the train.");
  await mei.sees("Forget or leave?");
  await mei.tap(/I left my bag on the train\.$/);
  await mei.tap("Check");
  await mei.sees(/Not with your heart/);

  // What was said by voice stands in the chat, with what the tutor wrote about it.
  await hangsUp(mei);
  await mei.tap("Conversation mode");
  await mei.tap(/^Turn-based/);
  await mei.tap(START);
  await mei.sees(/^You left it there\./);
  await mei.tap("View Summary");
  await mei.sees(/^You came to the lost property office/);
}
finishesAPointOnTheBoard.needs = "hearing";
