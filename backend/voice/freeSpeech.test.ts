import { hearAgain } from "./freeSpeech";
import { synthesize } from "./speechVoice";

const hearsNothingNew = (heard: string) => heard === "it was good";

test("what nobody could foresee is heard for what it is, not as words that were expected", async () => {
  const { samples } = await synthesize("I played football with my friends.", "en", { name: "slt" });
  expect(await hearAgain("i boring fun lonely to my for and is", hearsNothingNew, samples)).toMatch(
    /football with my friends$/,
  );
  expect(await hearAgain("it was good", hearsNothingNew, samples)).toBe("it was good");
});
