import type { FastifyInstance, FastifyRequest } from "fastify";
import { inOneLanguage } from "../bilingual";
import { fields, Refusal, readsChinese, text } from "../replies";
import type { Account, World } from "../world";
import { chosenTutor, HOUSE, type OwnTutor, ownTutorsOf, tutorName } from "./house";

const MOST_OWN_TUTORS = 4;
const FACES = ["liam", "mia", "noah", "emma", "leo", "zoe", "finn", "luna"];
/** Somebody who is made up does not appear at once. */
const THINKING_TIME = 2500;

const think = () => new Promise((resolve) => setTimeout(resolve, THINKING_TIME));

/** The house's tutors, those that learners make, and the one that a learner has chosen. */
export function tutorsArea(app: FastifyInstance, world: World) {
  app.get("/api/front/voice/personas", (request) => {
    world.signedIn(request);
    return { list: inOneLanguage(HOUSE, readsChinese(request)) };
  });

  app.post("/api/front/voice/switch-persona", (request) => {
    const account = world.signedIn(request);
    const key = text(fields(request).personaKey);
    if (!tutorName(account, key)) throw unknownTutor();
    chosenTutor(account).key = key;
    return { personaKey: key };
  });

  const answer = (request: FastifyRequest, { requestKey, ...tutor }: OwnTutor) =>
    inOneLanguage(tutor, readsChinese(request));

  app.get("/api/front/voice/custom-personas", (request) => ({
    list: ownTutorsOf(world.signedIn(request)).map((tutor) => answer(request, tutor)),
  }));

  app.get("/api/front/voice/custom-personas/limits", (request) => {
    world.signedIn(request);
    return { maxCount: MOST_OWN_TUTORS, version: "v1" };
  });

  app.post("/api/front/voice/custom-personas", async (request) => {
    const account = world.signedIn(request);
    const tutors = ownTutorsOf(account);
    const requestKey = text(request.headers["idempotency-key"]);
    const known = tutors.find((tutor) => requestKey && tutor.requestKey === requestKey);
    if (known) return answer(request, known);
    refuseTooMany(tutors);

    const { targetLanguage, avatarKey } = fields(request);
    const face = text(avatarKey);
    const tutor: OwnTutor = {
      ...imagine(request),
      key: `custom_${world.nextId()}`,
      targetLanguage: text(targetLanguage) || "en",
      avatarKey: FACES.includes(face) ? face : "mia",
      voiceId: "slt",
      status: "ready",
      createdAt: new Date(world.now()).toISOString(),
      updatedAt: new Date(world.now()).toISOString(),
      requestKey,
    };
    // Counted from the start: a second request meanwhile finds it.
    tutors.push(tutor);
    await think();
    return answer(request, tutor);
  });

  app.put<{ Params: { id: string } }>("/api/front/voice/custom-personas/:id", async (request) => {
    const tutor = findOwn(world.signedIn(request), request.params.id);
    const { summaryZh, ...changed } = tutor;
    Object.assign(tutor, imagine(request), { updatedAt: new Date(world.now()).toISOString() });
    if (tutor.summary !== changed.summary) delete tutor.summaryZh;
    await think();
    return answer(request, tutor);
  });

  app.delete<{ Params: { id: string } }>("/api/front/voice/custom-personas/:id", (request) => {
    const account = world.signedIn(request);
    const tutor = findOwn(account, request.params.id);
    const tutors = ownTutorsOf(account);
    tutors.splice(tutors.indexOf(tutor), 1);
    if (chosenTutor(account).key === tutor.key) chosenTutor(account).key = "jasmine";
    return {};
  });
}

export const unknownTutor = () =>
  new Refusal("There is no such coach.", "找不到这位老师。", { status: 404, errorCode: "NOT_FOUND" });

function findOwn(account: Account, key: string): OwnTutor {
  const tutor = ownTutorsOf(account).find((one) => one.key === key);
  if (!tutor) throw unknownTutor();
  return tutor;
}

function refuseTooMany(tutors: OwnTutor[]) {
  if (tutors.length < MOST_OWN_TUTORS) return;
  throw new Refusal(
    `You can have max ${MOST_OWN_TUTORS} coaches of your own.`,
    `自定义老师最多 ${MOST_OWN_TUTORS} 位（max ${MOST_OWN_TUTORS}）。`,
    { status: 409, errorCode: "CONFLICT", fact: `max ${MOST_OWN_TUTORS}` },
  );
}

/** Makes somebody of a name and a description. */
function imagine(request: FastifyRequest) {
  const { name, styleDescription } = fields(request);
  const displayName = text(name);
  const description = text(styleDescription);
  if (!displayName || !description) {
    throw new Refusal("A coach needs a name and a description.", "老师需要名字和描述。", {
      errorCode: "VALIDATION_FAILED",
    });
  }
  const [summary = ""] = /^.+?(?:[.!?。！？]|$)/s.exec(description) ?? [];
  return {
    displayName,
    styleDescription: description,
    generatedTemplate: `You are ${displayName}. ${description}`,
    summary,
    previewText: `Hello, I'm ${displayName}. I have heard a lot about you. Shall we begin?`,
  };
}
