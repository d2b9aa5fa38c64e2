import { addEvent } from "../backend/progress/ledger";
import { NEWCOMER_EMAIL } from "../backend/seed";
import { changeSettings } from "../backend/settings/settings";
import type { Person } from "./support/person";
import type { Stage } from "./support/stage";

const at = "2027-03-04T12:00:00Z";
const NAME = "<b>Night Owls</b>";

/** Somebody with the miles that it takes to found a pod. */
async function opensAsRen(stage: Stage) {
  const account = stage.world.findAccount(`email:${NEWCOMER_EMAIL}`);
  if (!account) throw new Error("Ren has no account.");
  changeSettings(stage.world, account, { learningSpaceOnboardingCompleted: true, guideStatus: "skipped" });
  addEvent(stage.world, account, "gam_video_done", 300, { at: Date.parse(at) });
  return stage.open({ as: "newcomer", at });
}

/** What others have done meanwhile is there when the pods are opened again. */
async function comesBackToPods(person: Person) {
  await person.tap("Medals");
  await person.tap("Pods");
}

/** Passes the pod's invitation on, and gives the code in it. */
async function sharesCode(person: Person): Promise<string> {
  await person.page.evaluate(() => {
    navigator.share = async (data) => {
      document.title = data?.text ?? "";
    };
  });
  await person.tap("Share");
  let code = "";
  await person.until("share an invite code", async () => {
    [, code = ""] = /Invite code (\w+)/.exec(await person.page.title()) ?? [];
    return code !== "";
  });
  return code;
}

export async function sailsInTwoPods(stage: Stage) {
  const ren = await opensAsRen(stage);
  await ren.tap("Achievements");
  await ren.tap("Pods");
  await ren.tap("Have an invite code?");
  await ren.type("Enter invite code", "awaymsg");
  await ren.tap("Look up");
  await ren.tap("Join");
  await ren.sees("Ren (You)");
  await ren.sees("Hana_m");

  await ren.tap("Settings");
  await ren.tap("Join or create");
  await ren.tap("Create my pod");
  await ren.type("Pod name", NAME);
  await ren.tap("Create & invite friends");
  await ren.sees(/^Ren created the pod/);
  const mei = await stage.open({ as: "demo", at });
  await mei.tap("Achievements");
  await mei.tap("Pods");
  await mei.tap("Join or create");
  await mei.type("Enter invite code", await sharesCode(ren));
  await mei.tap("Look up");
  await mei.tap("Join");

  await mei.sees(NAME);
  await mei.drawAside("Ren");
  await mei.tap("Cheer");
  await mei.tap("Send");
  await comesBackToPods(ren);
  await ren.sees("Mei cheered you on");
  await ren.tap("Claim");
  await ren.tap("Claim +2 miles");
  await ren.seesNo("Mei cheered you on");
  await ren.drawAside("Mei");
  await ren.tap("Cheer");
  await ren.tap("Tease");
  await ren.tap("Send");
  await comesBackToPods(mei);
  await mei.sees("Ren cheered you on");

  await ren.tap("Out of Office");
  await ren.sees("Hana_m");
  await ren.tap("Settings");
  await ren.tap("Leave pod");
  await ren.tap("Leave");
  await ren.seesNo("Out of Office");
  await ren.sees(/^Mei joined the pod/);
  await ren.tap("Settings");
  await ren.tap("Disband pod");
  await ren.tap("Disband");
  await ren.sees("Orvos never swim alone");
  await ren.tap("Leaderboard");
  await ren.sees(/^Ren/);
  await ren.seesNo(NAME);
  await comesBackToPods(mei);
  await mei.sees("Out of Office");
  await mei.seesNo(NAME);
}
