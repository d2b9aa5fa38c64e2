import { buildMobileLexiconFlags } from "./lexiconKind";

test.each([
  [{ code: " my-default ", ownerType: "user" }, "my_wordbook", false],
  [{ code: "exam", ownerType: " USER " }, "user_custom", true],
  [{ code: "exam", ownerType: "", isSystem: true }, "platform", true],
  [{ code: "exam", ownerType: "system" }, "platform", true],
  [{ code: "exam", ownerType: "team" }, "unknown", true],
])("%j is %s", (lexicon, kind, usesLexiconWordList) => {
  expect(buildMobileLexiconFlags(lexicon)).toMatchObject({
    kind,
    usesLexiconWordList,
    isOwnerKnown: kind !== "unknown",
    isPlatformLexicon: kind === "platform",
  });
});
