import { holdAnswer } from "./support/heldAnswer";
import type { Person } from "./support/person";
import type { Stage } from "./support/stage";

const SWITCH = "Automatically send problem reports";
const SETTINGS = "/compat/api/v1/user/settings";
const SNAPSHOTS = "/api/front/diagnostics/v1/reports/auto";

/** The services for crash reports and for counted use; the journey's own server plays both. */
const services = (address: string) => ({
  crashReportingDsn: `${address.replace("//", "//0123456789abcdef0123456789abcdef@")}/1`,
  productAnalytics: { apiKey: "any", host: `${address}/analytics` },
});

/** What left a device for anyone but the app's own server, and what went there of the log unasked. */
const sentReports = (stage: Stage) =>
  stage.requests.filter((request) => {
    const { protocol, hostname, pathname } = new URL(request.url());
    const isReport = pathname === SNAPSHOTS || /\/envelope\/$|^\/analytics\//.test(pathname);
    return protocol.startsWith("http") && (hostname !== "localhost" || isReport);
  });

async function expectReports(person: Person, stage: Stage, count: number, when: string) {
  await person.until(`send ${count} reports`, async () => sentReports(stage).length >= count);
  // One too many would follow soon.
  await person.page.waitForTimeout(700);
  const sent = sentReports(stage).map((request) => `${request.url()}\n${request.postData()?.slice(0, 1500)}`);
  if (sent.length !== count)
    throw new Error(`${when}: ${sent.length} left, not ${count}.\n${sent.join("\n")}`);
}

export async function countsNobodyWhoHasNotAgreed(stage: Stage) {
  const guest = await stage.open({ settings: services, at: "2027-03-01T08:00:00Z" });
  const aMinuteLater = () => guest.page.clock.runFor(60_000);
  await guest.tap("Continue with Email");
  await guest.tap("Cancel");
  await aMinuteLater();
  await expectReports(guest, stage, 0, "Before anything was agreed to");

  await guest.tap(/^I agree to the/);
  await guest.until("be counted", async () => {
    await aMinuteLater();
    return sentReports(stage).length > 0;
  });
  const counted = sentReports(stage).length;
  await guest.tap("Continue with Email");
  await guest.tap("Back to options");
  await guest.tap(/^I agree to the/);
  await guest.tap("Have an invite code?");
  await aMinuteLater();
  await expectReports(guest, stage, counted, "After the agreement was taken back");
}

/** Changes a setting, which the server answers with nonsense. */
async function failsToSave(stage: Stage, person: Person, meanwhile = async () => {}) {
  // A device does not report the same failure again so soon.
  await person.page.evaluate(() => localStorage.removeItem("automatic-error-budget:v2"));
  const nonsense = { status: 200, body: { code: 0, message: "", data: null } };
  await stage.control("POST", "faults", { path: SETTINGS, method: "PUT", ...nonsense, times: 1 });
  const { isHeld, letGo } = await holdAnswer(person, "PUT", SETTINGS);
  await person.tap("Dark");
  await isHeld;
  await meanwhile();
  letGo();
  await person.sees("Update Failed");
  await person.tap("OK");
}

export async function reportsProblemsOnlyWhileAllowed(stage: Stage) {
  const mei = await stage.open({
    as: "demo",
    settings: (address) => ({ crashReportingDsn: services(address).crashReportingDsn }),
  });
  const switchReports = async (checked: boolean) => {
    await mei.tap(SWITCH);
    await mei.finds(SWITCH, { checked, disabled: false });
  };
  await mei.open("MeSettings");
  await mei.finds(SWITCH, { checked: false });
  await failsToSave(stage, mei);
  await expectReports(mei, stage, 0, "With reports off");

  await switchReports(true);
  await failsToSave(stage, mei);
  await expectReports(mei, stage, 2, "With reports on, an event and the last part of the log");
  const told = sentReports(stage).map((request) => request.postData());
  if (/mei@|Bearer (?!<)/.test(told.join())) throw new Error("A report holds something private.");

  await failsToSave(stage, mei, () => switchReports(false));
  await expectReports(mei, stage, 2, "With reports switched off before the failure");
  await failsToSave(stage, mei, () => switchReports(true));
  await expectReports(mei, stage, 2, "With reports switched on after the request had left");

  await stage.control("POST", "faults", { path: SNAPSHOTS, silent: true });
  await failsToSave(stage, mei);
  await expectReports(mei, stage, 4, "With reports still on");
  await switchReports(false);
  await mei.until("stop the part of the log on its way", async () =>
    sentReports(stage).some((request) => request.url().endsWith(SNAPSHOTS) && request.failure()),
  );

  await mei.restart();
  await mei.open("MeSettings");
  await mei.finds(SWITCH, { checked: false });
  await failsToSave(stage, mei);
  await expectReports(mei, stage, 4, "After another start");
}
