import { randomUUID } from "node:crypto";
import type { FastifyInstance } from "fastify";
import { readsChinese } from "../replies";
import { type Conversation, conversationsOf } from "../tutors/conversationRecords";
import { chosenTutor, HOUSE, ownTutorsOf, tutorName } from "../tutors/house";
import { learningPlansOf, lessonOfToday } from "../tutors/planRecords";
import { profilesOf } from "../tutors/profiles";
import type { Account, World } from "../world";

/** What developers ask about tutors: why one said what it said, and whether its calls arrive. */
export function devVoiceArea(app: FastifyInstance, world: World) {
  app.get("/api/dev/voice/latest-session", (request) => {
    const account = world.signedIn(request);
    const { mode } = request.query as { mode?: string };
    const latest = conversationsOf(account).findLast((one) => one.mode === mode && one.rounds.length > 0);
    return { artifact: latest ? artifactOf(world, account, latest) : null };
  });

  /** Open pages stand for devices. An alert is what any app can show, a call what only this one understands. */
  app.post("/api/dev/voice/invite-schedule/trigger-now", (request) => {
    const name = tutorName(world.signedIn(request), chosenTutor(world.signedIn(request)).key) ?? "Selvano";
    const isAlert = (request.query as { force_alert?: string }).force_alert === "true";
    const call = {
      data: { type: "voice_invite", inviteId: randomUUID(), entrySource: "push_invite" },
      categoryId: "VOICE_INVITE",
    };
    const reached = world.push({
      title: name,
      body: readsChinese(request) ? "现在聊五分钟英语，好吗？" : "Time for five minutes of English?",
      ...(isAlert ? { data: {} } : call),
    });
    return { push: { attempted: reached, delivered: reached, failed: 0, invalid: 0 } };
  });
}

interface Segment {
  key: string;
  content: string;
  sourceFn: string;
  sourceFile: string;
  dataSource: string;
}

/** English takes a token for some four letters. */
const tokensIn = (text: string) => Math.ceil(text.length / 4);

function artifactOf(world: World, account: Account, { sessionId, personaKey, rounds }: Conversation) {
  const plan = learningPlansOf(account).find(
    (one) => one.status === "active" && one.personaKey === personaKey,
  );
  const lesson = plan && lessonOfToday(world, account, plan).lesson;
  const known: Segment[] = [
    {
      key: "persona",
      content: characterOf(account, personaKey),
      sourceFn: "tutorName",
      sourceFile: "backend/tutors/house.ts",
      dataSource: personaKey,
    },
    {
      key: "learner_profile",
      content: JSON.stringify({ name: account.name, ...profilesOf(account)[personaKey] }, null, 2),
      sourceFn: "profilesOf",
      sourceFile: "backend/tutors/profiles.ts",
      dataSource: "profiles",
    },
    {
      key: "learning_plan",
      content: plan ? `${plan.title}: ${plan.goal}\n${lesson?.script ?? ""}` : "",
      sourceFn: "lessonOfToday",
      sourceFile: "backend/tutors/plans.ts",
      dataSource: "learningPlans",
    },
  ];
  const turns = rounds.map((_, index) => {
    const said = rounds
      .slice(0, index)
      .flatMap(({ userText, aiText }) => [userText && `> ${userText}`, aiText])
      .filter(Boolean);
    const history: Segment = {
      key: "history",
      content: said.join("\n"),
      sourceFn: "conversationsOf",
      sourceFile: "backend/tutors/conversations.ts",
      dataSource: "conversations",
    };
    const segments = [...known, history].filter(({ content }) => content);
    return {
      turn: index + 1,
      debug: {
        model: "scripted-tutor",
        systemTokens: segments.reduce((sum, { content }) => sum + tokensIn(content), 0),
        promptComplete: index > 0,
        segments: [
          ...segments.map(({ content, ...segment }) => ({ ...segment, tokenEstimate: tokensIn(content) })),
          power("learning_plan", plan !== undefined, "completes the points of a lesson"),
          power("blackboard", lesson !== undefined, "shows what a step of the lesson writes down"),
        ],
        sectionContent: Object.fromEntries(segments.map(({ key, content }) => [key, content])),
      },
    };
  });
  return { sessionId, llmDebug: { sessionChatTurns: turns } };
}

/** What a tutor can do beside talking. */
const power = (name: string, matched: boolean, dataSource: string) => ({
  key: `power:${name}`,
  tokenEstimate: tokensIn(dataSource),
  sourceFn: "performTurn",
  sourceFile: "backend/voice/tutorTurn.ts",
  dataSource,
  matched,
  bundleOk: matched,
  guideOk: matched,
  infoOk: true,
});

/** Empty for a tutor whom the learner has removed since. */
function characterOf(account: Account, key: string): string {
  const house = HOUSE.find((tutor) => tutor.key === key);
  if (house) return `${house.display_name}: ${house.tagline}`;
  const own = ownTutorsOf(account).find((tutor) => tutor.key === key);
  return own ? `${own.displayName}: ${own.styleDescription}` : "";
}
