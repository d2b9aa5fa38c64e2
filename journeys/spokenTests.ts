import { readContent } from "../backend/library";
import { openAsNewLearner } from "./support/newLearner";
import type { Person } from "./support/person";
import type { Stage } from "./support/stage";

interface Clip {
  lines: { text: string }[];
  questions?: { q: string; options: string[] }[];
  answers?: number[];
}

const clips: Clip[] = JSON.parse(readContent("tests", "listening.json"));

/** Answers the questions on the screen, as somebody who has understood every word. */
async function answersAll(mei: Person) {
  for (const group of await mei.page.getByRole("radiogroup").all()) {
    const asked = (await group.getAttribute("aria-label"))?.replace(/^\d\. /, "");
    for (const { questions = [], answers = [] } of clips) {
      const place = questions.findIndex(({ q }) => q === asked);
      if (place < 0) continue;
      const right = questions[place]?.options[answers[place] ?? 0] ?? "";
      const option = group.getByRole("radio", { name: right, exact: true });
      if (await option.count()) await option.tap();
    }
  }
}

export async function understandsEveryClip(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await mei.open("AssessmentListening");
  await mei.sees(/this test starts from there/);
  await mei.tap("Start the test");
  await mei.sees("Part 1 / 3 · Clip 1 / 3");
  await mei.finds("Next", { disabled: true });
  await mei.tap("Play");
  await mei.sees("1 play left");
  await mei.sees(/^0:0[1-9] \//);

  for (const tasks of [3, 2]) {
    for (let task = 1; task <= tasks; task += 1) {
      await mei.sees(new RegExp(`· Clip ${task} / ${tasks}$`));
      await mei.finds("Play", { disabled: false });
      await answersAll(mei);
      await mei.tap(task < tasks ? "Next" : "Submit this part");
    }
  }
  await mei.sees("Part 3 / 3 · Clip 1 / 2");
  await mei.type("Type what you hear…", "No idea");
  await mei.tap("Next");
  await mei.type("Type what you hear…", "Not this one either");

  // The last answers get lost, and are sent again.
  await stage.control("POST", "faults", { path: "/api/front/assessment/v1/listening/submit", status: 500 });
  await mei.tap("Submit and see results");
  await mei.sees("Something went wrong. Please try again.");
  await stage.control("DELETE", "faults");
  await mei.tap("Submit and see results");
  await mei.sees("Your listening profile");
  await mei.sees("3/3");
  await mei.tap("Back to tests");
}

export async function speaksAndLeavesWhileItIsScored(stage: Stage) {
  const ren = await openAsNewLearner(stage);
  await ren.open("AssessmentSpeaking");
  await ren.tap("Start the test");
  await ren.tap("Start recording");
  await ren.sees(/^Recording \d+s/);
  await ren.says("I live in a small flat near the river.");
  await ren.tap("Stop");
  await ren.sees("Too short — try again (at least 20s)");

  await ren.tap("Start recording");
  await ren.sees(/^Recording \d+s/);
  await ren.says(
    "I live in a flat on the sixth floor, near the train station.",
    "I like it because my friends live in the same street.",
    "In the morning I can smell bread from the shop downstairs.",
    "But the trains are noisy, and at night I can't sleep very well.",
    "I would like a bigger kitchen, and a park for my dog, because he is big.",
  );
  await ren.sees(/^Recording (2[1-9]|3\d)s/);
  await ren.tap("Stop");
  await ren.tap("Submit for scoring");
  await ren.tap("Back to tests");

  await ren.open("AssessmentSpeaking");
  await ren.sees("Scoring…");
  // Understanding half a minute of speech takes a busy machine its time.
  await ren.page.getByText("Scoring…").waitFor({ state: "hidden", timeout: 150_000 });
  await ren.tap(/(A2|B1)$/);
  await ren.sees("Your speaking profile (expression)");
  await ren.tap("Your transcript");
  await ren.sees(/train station.*same street/i);
}
speaksAndLeavesWhileItIsScored.needs = "hearing";
