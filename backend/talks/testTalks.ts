import { HOUR } from "../days";
import { changeSettings } from "../settings/settings";
import { openBackend } from "../testClient";
import { beginRound } from "../tutors/conversationRecords";
import { beginConversation, endConversation } from "../tutors/holdConversation";
import { learningPlansOf } from "../tutors/planRecords";
import type { Reply } from "./saying";
import { next } from "./talk";
import { startTalk } from "./talkCourse";

/** Somebody new, at eight in the evening, who talks with Jasmine. */
export async function meetLearner() {
  const { world } = openBackend();
  world.setClock(Date.parse("2027-03-01T20:00:00Z"));
  const account = world.addAccount("email:lin@selvano.test", "Lin");
  changeSettings(world, account, { proficiencyLevel: "b1" });
  const begin = (tutor = "jasmine") => beginConversation(world, account, tutor, "practice");
  let conversation = begin();
  function keep(userText: string, reply: Reply) {
    beginRound(world, account, conversation, { turnId: "", userText, aiText: reply.text });
    return reply;
  }
  return {
    world,
    account,
    comes(tutor = "jasmine") {
      conversation = begin(tutor);
      return keep("", startTalk(world, account, tutor));
    },
    says: (text: string) => keep(text, next(world, account, "jasmine", text)),
    waits: (hours: number) => world.setClock(world.now() + hours * HOUR),
    plans: () => learningPlansOf(account),
    leaves() {
      endConversation(world, account, conversation);
      return conversation;
    },
  };
}
