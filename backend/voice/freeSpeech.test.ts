import { hearOut } from "./freeSpeech";
import { hearWhole } from "./hearing";
import { synthesize } from "./speechVoice";

const talk = {
  expected: () => "<expected> = it was good | it was a little boring;",
  wasExpected: (text: string) => /^it was/.test(text),
  suggested: () => ["It was good."],
  likely: (text: string) => text,
};

test("what nobody could foresee is heard for what it is, not as words that were expected", async () => {
  const says = async (text: string) => (await synthesize(text, "en", { name: "slt" })).samples;
  const football = await says("I played football with my friends.");
  expect(await hearOut(talk, football, ["it lonely good"])).toMatch(/^I play(ed)? football .*my friends$/);
  expect(await hearOut(talk, await says("It was a little boring."), ["a little good"])).toBe(
    "It was a little boring",
  );
});

test("a word with an accent may be among those that are expected", async () => {
  const { samples } = await synthesize("A green tea.", "en", { name: "slt" });
  expect((await hearWhole("<expected> = my fiancée | a green tea;", samples)).text).toBe("a green tea");
});
