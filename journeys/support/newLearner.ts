import { NEWCOMER_EMAIL } from "../../backend/seed";
import { changeSettings } from "../../backend/settings/settings";
import type { Person } from "./person";
import type { Situation, Stage } from "./stage";

/** Somebody who has chosen a language and a level, and done nothing else yet. */
export async function openAsNewLearner(stage: Stage, situation?: Situation): Promise<Person> {
  const account = stage.world.findAccount(`email:${NEWCOMER_EMAIL}`);
  if (!account) throw new Error("The newcomer is gone.");
  const supportLocale = "zh-CN";
  const choices = { learningSpaceOnboardingCompleted: true, proficiencyLevel: "b1", supportLocale };
  changeSettings(stage.world, account, choices);
  return stage.open({ ...situation, as: "newcomer" });
}
