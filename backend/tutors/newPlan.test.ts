import { World } from "../world";
import { inOrderOfNeed, needsOf, reasonFor } from "./newPlan";
import { aboutMeOf } from "./profiles";

const COURSE = ["loud-cafe", "whose-cat", "yesterday", "haircut", "umbrellas"];

test.each([
  [
    "a weak point that the app proposes",
    { speaking: ["I freeze up and can't form sentences"] },
    "",
    "yesterday",
  ],
  ["the same in another language", { speaking: ["听不懂就慌"] }, "", "loud-cafe"],
  ["one in the learner's own words", { speaking: ["I am too shy on the phone"] }, "", "haircut"],
  ["the introduction", {}, "I draw comics about pigeons.", "whose-cat"],
])("%s decides which lesson comes first, and why", (_, weakPoints, selfIntro, first) => {
  const account = new World().addAccount("email:lin@selvano.test", "Lin");
  Object.assign(aboutMeOf(account), { weakPoints, selfIntro });
  const told = needsOf(account);
  expect(inOrderOfNeed(COURSE, told)[0]).toBe(first);
  expect(reasonFor(first, told).goal).toContain("comes first, because ");
});
