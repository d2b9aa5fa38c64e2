import { giveEars } from "./support/ear";
import type { Person } from "./support/person";
import type { Stage } from "./support/stage";

/** Hears a line from its first word to its last, and watches the words light up. */
async function hears(mei: Person, firstWords: string) {
  const words = mei.page.getByText(firstWords, { exact: false }).last().locator("span");
  const lit = () =>
    words.evaluateAll((all) => {
      const colors = all.map((word) => getComputedStyle(word).color);
      return colors.filter((color) => color !== colors.at(-1)).length;
    });
  let before = 0;
  await mei.until(`see the words of "${firstWords}" light up`, async () => {
    before = await lit();
    return before > 1;
  });
  await mei.until("see more words light up", async () => (await lit()) > before + 3);
  await mei.sees("Play again");
}

export async function hearsThreeTutorsAndTakesAnother(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  const ear = await giveEars(mei.page);
  await mei.tap("Change Coach");
  for (const tutor of ["Jasmine", "Kai", "Savage"]) {
    await mei.tap(new RegExp(`^${tutor}`));
    await mei.tap("Hear their voice");
    await hears(mei, "Hi there!");
  }

  // Faster than anybody can listen.
  await mei.tap("Quirky");
  await mei.tap("Hear their voice");
  await mei.tap("Kai");
  await mei.tap("Hear their voice");
  await mei.tap("More lines");
  for (const line of ["Big surprise", "Comfort", "Not a word wasted", "Comfort"]) await mei.tap(line);
  await mei.until("hear Kai", ear.isPlaying);
  const voices = await ear.mostAtOnce();
  if (voices !== 1) throw new Error(`${voices} voices sounded together.`);

  await mei.tap("Use Kai");
  await mei.sees("Chat with Kai");
  await mei.until("leave in silence", async () => !(await ear.isPlaying()));
}

export async function hearsTheSameLineFromAnotherTutor(stage: Stage) {
  const mei = await stage.open({ as: "demo", language: "zh-CN", device: "tablet" });
  await mei.open("TutorAudition", { tutor: "nobody" });
  await mei.sees("Savage");
  await mei.tap("显示译文");
  await mei.tap("大惊喜");
  await mei.sees("等等，这些全是你自己说出来的？哇，你进步太大了！");
  await mei.tap("Aarav");
  await mei.sees(/印度口音/);
  await mei.tap("听听别的老师怎么说 →");
  await mei.sees(/毒舌犀利/);
  await mei.sees(/^Wait, did you just say/);
  await mei.tap("关闭");
  await mei.sees("今天");
}

export async function staysWithTheTutorWhenTheServerRefuses(stage: Stage) {
  const mei = await stage.open({ as: "demo", language: "zh-CN" });
  await mei.tap("更换老师");
  await mei.tap("Kai");
  await stage.control("POST", "faults", { path: "/api/front/voice/switch-persona", status: 500, times: 1 });
  await mei.tap("选择 Kai");
  await mei.finds("选择 Kai", { disabled: false });
  await stage.control("POST", "faults", { path: "/landing/showcase/v1/clips", status: 503, times: 1 });
  await mei.tap("听听老师的声音");
  await mei.sees("网络打了个盹 — 这句没播出来");
  await mei.tap("重试");
  await mei.sees("暂停");
  await mei.tap("选择 Kai");
  await mei.sees(/和 Kai/);
}

export async function makesATutorAndPartsWithIt(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  const ear = await giveEars(mei.page);
  await mei.tap("Change Coach");
  await mei.tap("New coach");
  await mei.finds("Generate", { disabled: true });
  await mei.type("Name", "Captain Nell");
  await mei.type("Description", "An old ferry captain. She has seen every storm and is never in a hurry.");
  await mei.tap("Luna");
  await mei.tap("Generate");
  await mei.sees("Creating your custom coach…");
  await mei.tap("Preview Voice");
  await mei.until("hear Captain Nell", ear.isPlaying);
  await mei.tap("Confirm & Use");
  await mei.sees("Chat with Captain Nell");
  await mei.until("leave in silence", async () => !(await ear.isPlaying()));

  await mei.tap("Change Coach");
  await mei.tap("More actions");
  await mei.tap("Edit Coach");
  await mei.type("Name", "Admiral Nell");
  await mei.tap("Save Changes");
  await mei.sees(/^Hello, I'm Admiral Nell/);
  await mei.tap("Done");
  await mei.sees("Chat with Admiral Nell");

  await mei.tap("Change Coach");
  await mei.tap("Kai");
  await mei.tap("Use Kai");
  await mei.sees("Chat with Kai");
  await mei.tap("Change Coach");
  await mei.tap("Admiral Nell");
  await mei.tap("More actions");
  await mei.tap("Delete Coach");
  await mei.tap("Delete");
  await mei.seesNo("Admiral Nell");
  await mei.sees("Maureen");
}
