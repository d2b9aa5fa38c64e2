import { tasksOf } from "../backend/progress/tasks";
import { DEMO_EMAIL } from "../backend/seed";
import { readsAnArticle } from "./support/readsAnArticle";
import type { Stage } from "./support/stage";

export async function makesTheDayAPerfectOne(stage: Stage) {
  const mei = await stage.open({ as: "demo", at: "2027-03-03T08:00:00Z" });
  await mei.sees("Reading");
  await mei.page.evaluate(() =>
    localStorage.setItem(
      "selvano.devFlags",
      JSON.stringify({ state: { celebrationMode: "ui" }, version: 0 }),
    ),
  );
  const account = stage.world.findAccount(`email:${DEMO_EMAIL}`);
  if (!account) throw new Error("Nobody is there.");
  for (const task of tasksOf(stage.world, account)) {
    if (task.type !== "reading") task.doneAt = stage.world.now();
  }
  await mei.restart();
  await mei.sees("Reading");

  await readsAnArticle(mei, 4, "camel");
  await mei.sees("All of today's tasks are done");
  await mei.sees("Perfect day!");
  await mei.tap("OK");
  await mei.seesNo("Perfect day!");

  // It was celebrated, and is not again.
  await mei.restart();
  await mei.sees("Reading");
  await mei.seesNo("Perfect day!");
}
