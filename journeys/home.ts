import { DEMO_EMAIL } from "../backend/seed";
import { changeSettings } from "../backend/settings/settings";
import type { VoiceStartCommand } from "../src/routes";
import type { Stage } from "./support/stage";

const TODAY = "/api/front/gamification/v1/today";

export async function readsTheArticleOfTheDayAndChatsAboutIt(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await mei.sees(/Writing today.s article/);
  await stage.control("POST", "clock", { now: new Date(Date.now() + 15_000).toISOString() });
  await mei.tap(/^Written for You：/);
  await mei.sees(/went to the moon/i);
  await mei.goBack();

  await mei.tap(/^Let's chat：Chat with Jasmine/);
  await mei.tap(/Trending/);
  await mei.tap(/weak spot/);
  await mei.tap("Start chatting");
  await mei.until("reach the chat", async () => (await mei.routes()).at(-1)?.name === "VoicePractice");
  const chat = (await mei.routes()).at(-1)?.params as { startCommand: VoiceStartCommand } | undefined;
  const { openingMessage = "" } = chat?.startCommand.recentIntent ?? {};
  if (!/^I'd like to talk about ".+", and work on /.test(openingMessage)) {
    throw new Error(`The chat begins with: ${openingMessage}`);
  }
}

export async function keepsTheDayWhenTheServerFails(stage: Stage) {
  await stage.control("POST", "faults", { path: TODAY, status: 400 });
  const mei = await stage.open({ as: "demo" });
  await mei.sees("Can’t load right now");

  const account = stage.world.findAccount(`email:${DEMO_EMAIL}`);
  if (account) changeSettings(stage.world, account, { guideStatus: "pending" });
  await mei.tap("Articles");
  await mei.tap("Today");
  await mei.tap("Skip");
  await mei.seesNo(/Pick a wordbook and reading/);
  await stage.control("DELETE", "faults");
  await mei.tap("Retry");
  await mei.sees("Reading");

  // What is on the device takes a second to be written.
  await mei.page.waitForTimeout(1500);
  await stage.control("POST", "faults", { path: "/api/", silent: true });
  await mei.restart();
  await mei.sees("Reading");
  await mei.seesNo(/Pick a wordbook and reading/);
}

export async function wakesUpToADayThatIsNotYesterday(stage: Stage) {
  const mei = await stage.open({ as: "demo", at: "2027-03-03T08:00:00Z" });
  await mei.sees(/^Review \d/);
  await mei.finds("12-day streak");
  // What is on the device takes a second to be written.
  await mei.page.waitForTimeout(1500);

  const morning = "2027-03-04T08:00:00Z";
  await stage.control("POST", "clock", { now: morning });
  await mei.page.clock.setSystemTime(morning);
  await stage.control("POST", "faults", { path: TODAY, status: 400 });
  await mei.restart();
  await mei.sees("Can’t load right now");
  await mei.seesNo(/^Review \d/);
  // She forgot to check in. The calendar knows it.
  await mei.sees("0-day streak");
  await stage.control("DELETE", "faults");
  await mei.restart();
  await mei.sees(/^Review \d/);
}

export async function writesTheStoryOfTodaysPlan(stage: Stage) {
  const mei = await stage.open({ as: "demo", at: "2027-03-06T08:00:00Z" });
  await mei.tap(/^A story from your words/);
  await mei.tap(/^Generate Article with \d+ Words$/);
  await mei.until("read the story", async () => (await mei.routes()).at(-1)?.name === "Reading");
  await mei.tap("Back");
  await mei.finds("All", { checked: true });
  await mei.tap("Today");
  await mei.sees("A story from your words ✨");
  await mei.seesNo("Try this new feature");
}
