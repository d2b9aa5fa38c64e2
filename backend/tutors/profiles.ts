import type { FastifyInstance, FastifyRequest } from "fastify";
import { inOneLanguage } from "../bilingual";
import { fields, Refusal, readsChinese, text } from "../replies";
import { currentSpace } from "../settings/learningSpaces";
import { knownWords } from "../words/wordShelf";
import { type Account, part, type World } from "../world";
import { chosenTutor, tutorName } from "./house";
import { unknownTutor } from "./tutors";

/** What one tutor knows of the learner. */
export interface Profile {
  level?: string;
  goals?: string;
  communication_language?: string;
  /** Without one, the language of the interface. */
  feedback_locale?: string;
  teaching_style?: string;
  feedback_style?: string;
  speech_rate?: string;
  learner_display_name?: string;
  learner_portrait?: string;
  learner_portraitZh?: string;
  session_topics?: string[];
  session_topicsZh?: string[];
  weak_items?: string[];
  weak_itemsZh?: string[];
  updatedAt?: string;
}

export const profilesOf = (account: Account) =>
  part<Record<string, Profile>>(account, "profiles", () => ({}));

interface AboutMe {
  selfIntro: string;
  weakPoints: Record<string, string[]>;
}

export const aboutMeOf = (account: Account) =>
  part<AboutMe>(account, "aboutMe", () => ({ selfIntro: "", weakPoints: {} }));

/** In the order of the app's fields; each text of the request replaces what was known. */
const WRITABLE = {
  level: "level",
  goals: "goals",
  communicationLanguage: "communication_language",
  feedbackLocale: "feedback_locale",
  teachingStyle: "teaching_style",
  feedbackStyle: "feedback_style",
  speechRate: "speech_rate",
  learnerDisplayName: "learner_display_name",
} as const;

export function profilesArea(app: FastifyInstance, world: World) {
  app.get("/api/front/voice/learning-profile", (request) => {
    const account = world.signedIn(request);
    const { personaKey } = request.query as { personaKey?: string };
    return profileAnswer(request, account, text(personaKey) || chosenTutor(account).key);
  });

  app.put("/api/front/voice/learning-profile", (request) => {
    const account = world.signedIn(request);
    const sent = fields(request);
    const key = text(sent.personaKey);
    const profile: Profile = { ...profilesOf(account)[key], updatedAt: new Date(world.now()).toISOString() };
    for (const [name, field] of Object.entries(WRITABLE)) {
      if (typeof sent[name] === "string") profile[field] = text(sent[name]);
    }
    const answer = profileAnswer(request, account, key, profile);
    profilesOf(account)[key] = profile;
    return answer;
  });

  function profileAnswer(
    request: FastifyRequest,
    account: Account,
    key: string,
    known: Profile = profilesOf(account)[key] ?? {},
  ) {
    const name = tutorName(account, key);
    if (!name) throw unknownTutor();
    const isChinese = readsChinese(request);
    const {
      session_topics = [],
      weak_items = [],
      updatedAt = "",
      ...profile
    } = inOneLanguage(known, isChinese);
    const hardest = knownWords(world, account)
      .filter(({ review }) => review && review.difficulty > 0)
      .sort((a, b) => (b.review?.difficulty ?? 0) - (a.review?.difficulty ?? 0));
    return {
      profile: {
        level: currentSpace(world, account).proficiency_level,
        goals: "",
        communication_language: "en",
        feedback_locale: isChinese ? "zh-CN" : "en",
        learner_display_name: account.name,
        ...profile,
        supportedCommunicationLanguages: ["en", "zh-CN"],
        persona_key: key,
        agent_display_name: name,
        self_intro: aboutMeOf(account).selfIntro,
      },
      learningMemory: { sessionTopics: session_topics, weakItems: weak_items },
      wordbookEvidence: { hardestWordsTop5: hardest.slice(0, 5).map(({ word }) => word) },
      updatedAt,
    };
  }

  app.get("/api/front/user/v1/about-me", (request) =>
    inOneLanguage(aboutMeOf(world.signedIn(request)), readsChinese(request)),
  );

  app.put("/api/front/user/v1/about-me", (request) => {
    const about = aboutMeOf(world.signedIn(request));
    const { selfIntro, weakPoints } = fields(request);
    if (typeof selfIntro !== "string") throw new Refusal("There is no introduction.", "缺少自我介绍。");
    about.selfIntro = selfIntro;
    if (weakPoints && typeof weakPoints === "object") {
      about.weakPoints = Object.fromEntries(
        Object.entries(weakPoints).map(([skill, points]) => [
          skill,
          Array.isArray(points) ? points.map(text).filter(Boolean) : [],
        ]),
      );
    }
    return inOneLanguage(about, readsChinese(request));
  });
}
