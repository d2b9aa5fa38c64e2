import { MINUTE } from "../days";
import { aboutYouOf } from "../home/recentActivity";
import { pastOf, readPast } from "../past";
import { lessonScript } from "../talks/scripts";
import type { Account, World } from "../world";
import { type Conversation, conversationsOf } from "./conversationRecords";
import { chosenTutor, ownTutorsOf } from "./house";
import { learningPlansOf } from "./planRecords";
import { aboutMeOf, profilesOf } from "./profiles";

/** The demo account's three weeks with her tutors, up to the day on which they are told. */
export function seedTutors(world: World, account: Account) {
  const { at, day, moment } = pastOf(world, account);
  const { aboutMe, aboutYouTopics, profiles, customTutors, plans } = readPast("mei");
  aboutYouOf(account).push(...aboutYouTopics);

  const { speaking, speakingZh } = aboutMe.weakPoints;
  Object.assign(aboutMeOf(account), { selfIntro: aboutMe.selfIntro, weakPoints: { speaking, speakingZh } });
  for (const { persona_key: key, current, agent_display_name, ...known } of profiles.byTutor) {
    const { supportedCommunicationLanguages, feedback_locale, ...shared } = profiles.shared;
    profilesOf(account)[key] = { ...shared, ...known };
    if (current) chosenTutor(account).key = key;
  }
  for (const { daysAgo, time, ...tutor } of customTutors) {
    const createdAt = at({ daysAgo, time });
    ownTutorsOf(account).push({ ...tutor, createdAt, updatedAt: createdAt });
  }

  const planIds: Record<string, number> = {};
  // The finished plan comes last in the file.
  for (const { key, startAt, endedAt, lessons, currentLesson, todayLesson, ...plan } of plans.toReversed()) {
    planIds[key] = world.nextId();
    learningPlansOf(account).push({
      ...plan,
      id: planIds[key],
      startAt: at(startAt),
      endedAt: endedAt && at(endedAt),
      lessons: lessons.map((planned: { lesson: string; daysAgo: number; status: string }) => {
        const localDate = day(planned.daysAgo);
        const isDone = planned.status === "done";
        return {
          id: world.nextId(),
          script: planned.lesson,
          localDate,
          doneAt: isDone ? at({ daysAgo: planned.daysAgo, time: "20:00" }) : undefined,
          donePoints: isDone ? lessonScript(planned.lesson).points.map(({ id }) => id) : [],
        };
      }),
    });
  }

  const roundsWith: Record<string, number> = {};
  for (const told of readPast("conversations").conversations) {
    const { personaKey, minutes, summary_text, summary_textZh, feedback } = told;
    const start = moment(told);
    const pause = (minutes * MINUTE) / told.rounds.length;
    const rounds: Conversation["rounds"] = told.rounds.map(
      ({ userText, aiText }: { userText: string; aiText: string }, index: number) => {
        roundsWith[personaKey] = (roundsWith[personaKey] ?? 0) + 1;
        const id = world.nextId();
        const createdAt = new Date(start + index * pause).toISOString();
        return { id, roundSeq: roundsWith[personaKey], turnId: `t${id}`, userText, aiText, createdAt };
      },
    );
    conversationsOf(account).push({
      sessionId: `vs${world.nextId()}`,
      id: world.nextId(),
      personaKey,
      mode: "practice",
      startedAt: new Date(start).toISOString(),
      endedAt: new Date(start + minutes * MINUTE).toISOString(),
      rounds,
      summary: summary_text,
      summaryZh: summary_textZh,
      feedback,
      planId: planIds[told.plan],
    });
  }
}
