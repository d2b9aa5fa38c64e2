import { answersWords } from "./support/answersWords";
import { openAsNewLearner } from "./support/newLearner";
import type { Stage } from "./support/stage";

export async function setsUpAPlanAndFindsItEverywhere(stage: Stage) {
  const ren = await openAsNewLearner(stage);
  await ren.tap(/^A learning plan for you/);
  await ren.tap("Exam prep");
  await ren.finds("Next", { disabled: true });
  await ren.tap("IELTS");
  await ren.tap("Everyday speaking");
  await ren.tap("Speaking");
  await ren.tap("I freeze up and can't form sentences");
  await ren.type("About me", "I draw comics about pigeons.");
  await ren.tap("Next");

  await ren.finds("High school to CET-4, ~3,000–4,500", { checked: true });
  await ren.tap("Only slow, simple sentences");
  await ren.tap("Take the test");
  await ren.tap("Start the test");
  await answersWords(ren, 0);
  await ren.tap("Back to onboarding");
  await ren.sees("Tested · A1");
  await ren.finds("Only slow, simple sentences", { checked: true });
  await ren.tap("Back");
  await ren.finds("Everyday speaking", { checked: true });
  await ren.finds("I freeze up and can't form sentences", { checked: true });
  await ren.finds("About me", { value: "I draw comics about pigeons." });
  await ren.tap("Next");
  await ren.tap("Next");

  await ren.sees("Everyday speaking · 15–30 min a day");
  await ren.tap("Edit · Voice lessons");
  await ren.tap("Kai");
  await ren.tap("Daily");
  await ren.tap("Edit · Reading");
  const show = await ren.page.getByRole("radio", { checked: true }).last().innerText();
  const [title = ""] = show.split("\n");
  await ren.tap("Start with this plan");
  await ren.sees("Your plan is live");
  await ren.sees("Daily words set to 10");

  await ren.tap("Go read");
  await ren.sees(title);
  await ren.sees(/^In your plan/);
  await ren.goBack();
  await ren.tap("Go home");
  await ren.sees(/^0\/\d+ lessons$/);
  await ren.sees(/New 0\/10$/);
  await ren.seesNo(/^A learning plan for you/);
  // The wordbook of the plan lies open.
  await ren.tap("Wordbook");
  await ren.sees("0/10");
  await ren.tap("Today");
  await ren.tap(new RegExp(`^Reading .*${title}`));
  await ren.until("reach the series", async () => (await ren.routes()).at(-1)?.name === "DramaReading");
}
