import { speakerTint } from "./speakerTint";

test("a speaker has the same colour in every episode", () => {
  expect(speakerTint("Ben").text).toBe("#d97706");
  expect(speakerTint("Narrator").text).toBe("#0d9488");
});
