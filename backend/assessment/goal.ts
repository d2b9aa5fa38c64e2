import { type Account, part } from "../world";

/** What the learner wants, as they said in the guide. */
interface Goal {
  goalType: string;
  examCode: string;
  weeklyMinutes: number;
  focusSkills: string[];
}

export const goalOf = (account: Account) =>
  part<Goal>(account, "goal", () => ({ goalType: "", examCode: "", weeklyMinutes: 0, focusSkills: [] }));
