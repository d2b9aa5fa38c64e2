import { DEMO_EMAIL } from "../backend/seed";
import { holdAnswer } from "./support/heldAnswer";
import { signInByEmail } from "./support/signInByEmail";
import type { Stage } from "./support/stage";

const SETTINGS = "/compat/api/v1/user/settings";

export async function leaveNothingToEachOther(stage: Stage) {
  const phone = await stage.open();
  await signInByEmail(phone, DEMO_EMAIL);
  const mei = stage.world.findAccount(`email:${DEMO_EMAIL}`);
  const traces = [mei?.uid, ...(mei?.tokens ?? [])] as string[];
  for (const tab of ["Today", "Articles", "Wordbook", "Achievements", "Me"]) await phone.tap(tab);
  await phone.sees("Mei");

  // Mei's name is asked for once more and her theme changed; both are answered when somebody else is signed in.
  const name = await holdAnswer(phone, "GET", "/compat/api/user/info");
  const theme = await holdAnswer(phone, "PUT", SETTINGS);
  await phone.restart();
  await phone.tap("Me");
  await phone.tap("Settings");
  await phone.tap("Dark");
  await Promise.all([name.isHeld, theme.isHeld]);
  await phone.tap("Log Out");
  await phone.tap("Log Out");
  await phone.finds("Continue with Email");
  // The cache is written a second late.
  await phone.page.waitForTimeout(1500);
  const stored = await phone.page.evaluate(() => JSON.stringify(localStorage));
  const left = traces.filter((trace) => stored.includes(trace));
  if (left.length > 0) throw new Error(`The device still knows ${left.join(", ")}:\n${stored}`);

  await signInByEmail(phone, "li@selvano.test");
  await phone.tap("Start Learning");
  await phone.tap("Me");
  await phone.sees("li");
  const lateAnswers = Promise.all([
    phone.page.waitForResponse((response) => response.url().endsWith("/user/info")),
    phone.page.waitForResponse((response) => response.request().postData() === '{"theme":"dark"}'),
  ]);
  name.letGo();
  theme.letGo();
  await lateAnswers;
  await phone.page.waitForTimeout(500);
  await phone.seesNo("Mei");
  await phone.seesNo("Update Failed");
}
