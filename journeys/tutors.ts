/*
 * Journeys of the demo learner around her tutor: getting from a lesson to a call, filling in a
 * learning profile, and reading back old conversations. Each exported function gets a stage, opens
 * the app on it as a person, and drives it by the texts on the screen, so a changed label breaks a
 * step. Where taps are not enough, the stage reaches behind the app, to change the backend's data
 * or to make chosen requests fail.
 */
import { DEMO_EMAIL } from "../backend/seed";
import { chosenTutor } from "../backend/tutors/house";
import type { Person } from "./support/person";
import type { Stage } from "./support/stage";

/**
 * Looks at the last entry of the route list alone, so a page that lies beneath another one does
 * not count as reached.
 */
const reaches = (person: Person, route: string) =>
  person.until(`reach ${route}`, async () => (await person.routes()).at(-1)?.name === route);

export async function findsTheWayToATutor(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await mei.sees("Forty-One Black Umbrellas");
  await mei.sees("2/10 lessons");
  await mei.tap("Start the lesson");
  await reaches(mei, "VoicePractice");

  const account = stage.world.findAccount(`email:${DEMO_EMAIL}`);
  // Written straight into the backend's account, and before the tablet opens, since the tablet is
  // expected to show Kai without any choice made in the app.
  if (account) chosenTutor(account).key = "kai";
  const onHerTablet = await stage.open({ as: "demo", device: "tablet" });
  await onHerTablet.sees("Chat with Kai");
  await onHerTablet.tap("Conversation mode");
  await onHerTablet.tap("Live call");
  await onHerTablet.sees("Call with Kai");
  await onHerTablet.restart();
  await onHerTablet.tap("Start a call");
  await reaches(onHerTablet, "VoiceRealtime");
}

export async function tellsATutorAboutHerself(stage: Stage) {
  // Plans that do not come hold nobody up.
  await stage.control("POST", "faults", { path: "/api/front/voice/plans", status: 500 });
  const mei = await stage.open({ as: "demo" });
  await mei.sees("Voice");
  await mei.tap("Start chatting");
  await mei.tap("Learning Profile");
  await mei.finds("Save preferences", { disabled: true });
  await mei.type("Your name", "Captain Mei");
  await mei.tap("Proficiency Level");
  await mei.tap(/^B2/);
  await mei.type("Learning Goals", "Make Maureen laugh. On purpose.");
  await mei.tap("Normal");
  await mei.tap("Detailed");
  await mei.tap("Save preferences");
  await mei.sees("Saved");
  await mei.tap("Back");
  // Both pages have a Back. Waiting for the route in between keeps the second tap from landing on
  // the page that is just closing.
  await reaches(mei, "VoicePractice");
  await mei.tap("Back");

  await mei.tap("Me");
  await mei.tap("About me");
  await mei.type("About me", "I sell ferry tickets, and I know every kind of fog.");
  await mei.tap("Polite, but not a mouse");
  await mei.tap("Save");
  await mei.sees("Voice Chat History");

  // Her tutor knows all of it.
  await mei.tap("Today");
  await mei.tap("Start chatting");
  await mei.tap("Learning Profile");
  await mei.finds("Your name", { value: "Captain Mei" });
  await mei.finds("Learning Goals", { value: "Make Maureen laugh. On purpose." });
  await mei.finds("Normal", { checked: true });
  // This was typed under Me, not on this page: the profile has to show it too.
  await mei.sees("I sell ferry tickets, and I know every kind of fog.");
}

export async function looksBackAtWhatWasSaidAndLearned(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await mei.tap("Me");
  await mei.tap("Voice Chat History");
  await mei.tap(/^Nothing Can Go Wrong/);
  await mei.sees("Plan review");
  await mei.tap(/^The Loud Café/);
  await mei.tap(/Completed lesson points A neighbour had a cat/);
  await mei.sees("14 conversation turns");
  await mei.sees('The colour needs "is"');
  await mei.goBack();
  await mei.goBack();

  // One failure only: the first request for the list gets the 404, and the one after Retry goes
  // through.
  await stage.control("POST", "faults", { path: "/api/front/voice/summaries", status: 404, times: 1 });
  await mei.tap("Conversations");
  await mei.sees("Failed to load session list.");
  // A list that failed to load must not pass for an empty one.
  await mei.seesNo("No summaries yet");
  await mei.tap("Retry");
  await mei.tap(/You won the Worst Day Competition/);
  await mei.sees("12 conversation turns");
}
