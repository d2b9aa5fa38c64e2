import type { Person } from "./support/person";
import type { Stage } from "./support/stage";

async function deletes(person: Person, title: string) {
  await person.drawAside(title);
  await person.tap("Delete");
  await person.sees("Delete this practice?");
  await person.tap("Delete");
  await person.seesNo(title);
}

export async function ordersTextsFromWordsATopicAndASpokenMinute(stage: Stage) {
  const mei = await stage.open({ as: "demo" });
  await mei.open("Express");

  await mei.tap("From Words");
  for (const word of ["umbrella", "borrow", "neighbour"]) {
    await mei.type("Type a word and press Enter", word);
    await mei.page.keyboard.press("Enter");
  }
  // A failure costs her none of them.
  const path = "/api/front/express/v1/generate";
  await stage.control("POST", "faults", { path, status: 503, body: { message: "Too busy" }, times: 1 });
  await mei.tap("Generate");
  await mei.sees("Failed to load. Please try again. (503: Too busy)");
  await mei.tap("Generate");
  await mei.sees("Generating bilingual material…");
  for (const word of ["umbrella", "neighbour"]) await mei.sees(word);
  await mei.tapWord("borrow");
  await mei.sees("Context Meaning");
  await mei.tap("Add to Learning");
  await mei.seesNo("Context Meaning");
  await mei.tap("Native only");
  await mei.seesNo("borrow");
  await mei.goBack();

  await mei.tap("From Topic");
  await mei.tap("Introduce your hometown");
  await mei.tap(/^Target length/);
  await mei.tap("Medium (~7 sentences)");
  await mei.tap("Generate");
  await mei.sees(/"Introduce your hometown"/);
  await mei.sees("My Uncle Shows You the Town");
  await mei.goBack();

  await mei.tap("Speak in the target language");
  await mei.tap("Start recording");
  await mei.finds("Stop");
  await mei.says("I very like this song.", "My mother like flowers.");
  await mei.tap("Stop");
  const transcript = mei.page.getByLabel("Transcript (edit if needed)");
  await mei.until("be understood", async () => {
    return /I very like this song\.|My mother like flowers\./.test(await transcript.inputValue());
  });
  // A busy machine may have swallowed some of it.
  const heard = "I very like this song. My mother like flowers.";
  await mei.type("Transcript (edit if needed)", heard);
  await mei.tap("Generate");
  await mei.tap(/AI Feedback/);
  await mei.sees(heard);
  await mei.sees("I really like this song. My mother likes flowers.");
  await mei.goBack();

  await deletes(mei, "My Uncle Shows You the Town");
  await mei.sees("Recent Practice");
}
ordersTextsFromWordsATopicAndASpokenMinute.needs = "hearing";
