import type { Person } from "./support/person";
import type { Stage } from "./support/stage";

const untilIn = (person: Person, screen: string) =>
  person.until(`be in ${screen}`, async () => (await person.routes()).at(-1)?.name === screen);

export async function closesWhatIsOnTop(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await mei.tap("Me");
  await mei.tap("Settings");
  await mei.tap("Support");
  await untilIn(mei, "Support");
  await mei.goBack();
  await untilIn(mei, "MeSettings");
  await mei.tap("Log Out");
  await mei.sees("Are you sure you want to log out?");
  await mei.goBack();
  await mei.seesNo("Are you sure you want to log out?");
  await untilIn(mei, "MeSettings");

  await mei.tap("Back");
  await mei.tap("Settings");
  await mei.goBack();
  await mei.finds("Me", { checked: true });
  await mei.goBack();
  await mei.finds("Today", { checked: true });

  // A card that is still on its way out takes no press.
  await mei.open("Reading", { articleId: "curated-4" });
  await mei.tapWord("coast");
  await mei.sees("Context Meaning");
  await mei.tap("Close");
  await mei.goBack();
  await untilIn(mei, "Main");
}

export async function returnsToTheSignInMethods(stage: Stage) {
  const li = await stage.open();
  await li.tap(/^I agree/);
  await li.tap("Continue with Email");
  await li.finds("Email address");
  await li.goBack();
  await li.finds("Continue with Email");
}
