/*
 * Feeds whole messages, as text, to the reader of plan cards: the right card comes through
 * unchanged, and messages with something wrong, down to text that is no JSON, yield nothing.
 */
import { readLivePlanCard } from "./livePlanCard";

const card = { card: "plan", learningSpaceId: 7, personaKey: "kai", data: { planId: 1 } };
const message = (d: object, t = "plan-updated") =>
  JSON.stringify({ label: "rtvi-ai", type: "server-message", data: { t, d } });
const read = (text: string) => readLivePlanCard(text, { learningSpaceId: 7, personaKey: "kai" });

test("only the plan of this tutor in this learning space is taken over", () => {
  expect(read(message(card))).toEqual(card);
  const others = [
    message(card, "board-updated"),
    message({ ...card, learningSpaceId: 8 }),
    message({ ...card, personaKey: "jasmine" }),
    message({ ...card, data: undefined }),
    message({ ...card, card: "board" }),
    "null",
    "no JSON",
  ];
  // Filtering keeps the messages that were accepted, so a failure shows which.
  expect(others.filter((text) => read(text))).toEqual([]);
});
