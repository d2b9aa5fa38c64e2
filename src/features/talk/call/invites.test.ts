/*
 * Checks that a bootstrap gets defaults for missing values and is read in either spelling.
 */
import { normalizeVoiceInviteBootstrap } from "./invites";

// In the last case "abc" is no number and gives 0, and a blank optional text becomes undefined.
test.each([
  [undefined, { entrySource: "", learningSpaceId: 0, agentStartsFirstTurn: false }],
  [
    { entry_source: "push", learningSpaceId: "12", agent_starts_first_turn: true },
    { entrySource: "push", learningSpaceId: 12, agentStartsFirstTurn: true },
  ],
  [
    { entrySource: "", entry_source: "push", learning_space_id: "abc", openingLineMode: "" },
    { entrySource: "push", learningSpaceId: 0, openingLineMode: undefined },
  ],
])("the start of an invited call in %j", (answer, expected) => {
  expect(normalizeVoiceInviteBootstrap(answer)).toMatchObject(expected);
});
