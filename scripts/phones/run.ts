// Opens every screen of the app as phones get it, with a stand-in for the phone's native side.
import { readFileSync } from "node:fs";
import { setTimeout as sleep } from "node:timers/promises";
import { openApp, type PhoneApp } from "./app";
import { ANSWER, VISITS, type Visit } from "./visits";

const PATIENCE_MS = 20_000;

/** Some things come only after a while, such as what is written for the learner. */
async function tap(phone: PhoneApp["phone"], label: string, text?: string): Promise<boolean> {
  for (const start = Date.now(); Date.now() - start < PATIENCE_MS; await sleep(50)) {
    if (phone.tap(label, text)) return true;
  }
  return false;
}

/** Gives the names of the routes that it came by. */
async function visit({ phone, find, at }: PhoneApp, { route, params, taps = [] }: Visit) {
  const opened = [route];
  let place = params?.screen ?? route;
  await at(place, () => phone.navigation().navigate(route, params));
  for (const [label = "", text] of taps.map((one) => (typeof one === "string" ? [one] : one))) {
    place += ` › ${label}`;
    if (label === ANSWER) phone.ring(place);
    if (!(await at(place, () => tap(phone, label, text)))) find(`There is no “${label}” to tap.`);
    opened.push(phone.navigation().getCurrentRoute()?.name ?? "");
  }
  phone.closeAlerts();
  // The page for errors has taken the place of all others.
  if (!phone.navigation().isReady()) await at(place, () => phone.tap("Retry"));
  await at(place, () => phone.navigation().reset({ index: 0, routes: [{ name: "Main" }] }));
  return opened;
}

async function run(platform: string, bundle: string) {
  const start = Date.now();
  const app = await openApp(platform, readFileSync(bundle, "utf8"));
  const opened = new Set<string>();
  const routes = new Set<string>();
  for (const one of VISITS) {
    for (const name of app.phone.navigation().getRootState().routeNames) routes.add(name);
    for (const name of await visit(app, one)) opened.add(name);
  }
  for (const name of routes) if (!opened.has(name)) app.find(`No visit opens ${name}.`);
  const seconds = Math.round((Date.now() - start) / 1000);
  console.log(`${VISITS.length} visits on ${platform} in ${seconds} s, ${app.findings.size} findings`);
  process.exit(app.findings.size > 0 ? 1 : 0);
}

const [platform = "", bundle = ""] = process.argv.slice(2);
run(platform, bundle).catch((error) => {
  console.error(error);
  process.exit(1);
});
