import { sanitizeVoiceDisplayText } from "./displayText";
import {
  normalizeLearningProfileResponse,
  normalizeSessionArtifact,
  normalizeSessionListItem,
  normalizeVoiceRoundFields,
  sanitizeDisplayName,
} from "./voiceRecords";

test.each([
  ["One. <think>hm\nhm</think>  Two.", "One. Two."],
  ["<THINK>only thoughts</think>", ""],
  ["Hello <think>and then", "Hello"],
  ["Hello <think>a < b", "Hello <think>a < b"],
  ['<emotion="happy">Great</emotion>,  <emotion=sad/> bye\uFFFD', "Great, bye"],
  ["One\tline\nand another", "One\tline\nand another"],
  [null, ""],
])("a reply is shown without what is not meant for the eye: %j", (text, shown) => {
  expect(sanitizeVoiceDisplayText(text)).toBe(shown);
});

test("a round is read by its server names first, and knows its place", () => {
  const round = { id: "7", ai_text: "Hi", aiText: "Old", sessionId: "s1", round_seq: 3 };
  expect(normalizeVoiceRoundFields(round, 4)).toMatchObject({
    id: 7,
    aiText: "Hi",
    userText: "",
    sessionId: "s1",
    roundSeq: 3,
    turn: 4,
  });
  expect(normalizeVoiceRoundFields({ turn: 9 }, 4).turn).toBe(9);
});

test("a profile keeps what else the answer says, and drops names that are none", () => {
  const answer = normalizeLearningProfileResponse({
    extra: 1,
    profile: {
      level: "B2 ",
      communicationLanguage: "en",
      communication_language: "zh-CN",
      learner_display_name: " NULL ",
      agentDisplayName: " Kai ",
      supported_communication_languages: ["en", 5],
    },
    learning_memory: { session_topics: " Rain \n\n Tea" },
    wordbookEvidence: { hardest_words_top5: ["fog", ""] },
  });
  expect(answer).toMatchObject({
    extra: 1,
    profile: { level: "b2", communication_language: "en", supportedCommunicationLanguages: ["en"] },
    learning_memory: { session_topics: ["Rain", "Tea"], weak_items: [] },
    wordbook_evidence: { hardest_words_top5: ["fog"] },
  });
  expect(answer.profile.learner_display_name).toBeUndefined();
  expect(answer.profile.agent_display_name).toBe("Kai");
  expect(sanitizeDisplayName("undefined")).toBe("");
});

test("lists of feedback that hold nothing are left out", () => {
  const { feedback } = normalizeSessionArtifact({
    feedback: {
      overallComment: "Good",
      weak_items: [null, {}],
      vocabulary_items: [{ correct: "x" }],
      expressionItems: [{ title: "Very", exampleCorrect: "I really like it" }],
    },
  });
  expect(Object.keys(feedback ?? {})).toEqual(["status", "overall_comment", "expression_items"]);
  expect(normalizeSessionArtifact({})).not.toHaveProperty("memory_update");
  expect(normalizeSessionListItem({ session_id: "  ", sessionId: "s1", round_count: "12" })).toMatchObject({
    session_id: "s1",
    round_count: 12,
    artifact_status: { feedback: "" },
  });
});
