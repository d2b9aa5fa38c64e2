import { seedShelf } from "./articles/shelfSeed";
import { changeSettings } from "./settings/settings";
import { invitesOf } from "./signIn/invites";
import { seedTutors } from "./tutors/tutorSeed";
import { seedWords } from "./words/wordSeed";
import type { World } from "./world";

/** Has finished onboarding. */
export const DEMO_EMAIL = "mei@selvano.test";
export const DEMO_INVITE_CODE = "MEISAILS";
/** Has signed up, and meets the onboarding at the next sign-in. */
export const NEWCOMER_EMAIL = "ren@selvano.test";

export function seed(world: World) {
  if (world.accounts.length > 0) return;
  const mei = world.addAccount(`email:${DEMO_EMAIL}`, "Mei");
  invitesOf(mei).code = DEMO_INVITE_CODE;
  changeSettings(world, mei, {
    nativeLocale: "zh-CN",
    defaultSupportLocale: "zh-CN",
    supportLocale: "zh-CN",
    proficiencyLevel: "b1",
    learningSpaceOnboardingCompleted: true,
    guideStatus: "done",
  });
  seedShelf(world, mei);
  seedWords(world, mei);
  seedTutors(world, mei);
  world.addAccount(`email:${NEWCOMER_EMAIL}`, "Ren");
}
