import type { FastifyInstance, FastifyRequest } from "fastify";
import { actOnce } from "../actOnce";
import { inOneLanguage } from "../bilingual";
import { drawTasksAnew } from "../progress/tasks";
import { fields, Refusal, readsChinese, record, text } from "../replies";
import { changeSettings, settingsOf } from "../settings/settings";
import { readingOf } from "../shows/readingPlan";
import { asRead } from "../traditionalChinese";
import { chosenTutor, tutorName } from "../tutors/house";
import { inOrderOfNeed, needsOf, reasonFor, startPlan } from "../tutors/newPlan";
import { learningPlansOf, planOffers } from "../tutors/planRecords";
import { aboutMeOf } from "../tutors/profiles";
import { unknownTutor } from "../tutors/tutors";
import { changeLexicon, enabledLexicons, IN_USE, lexiconsOf, putFirst } from "../words/lexiconShelf";
import type { Account, World } from "../world";
import { courseFor, lessonsAbout, showOfNumber, suggestPlan } from "./firstPlan";
import { goalOf } from "./goal";
import { readBand } from "./scoring";
import { KINDS, skillLevels, testsOf } from "./tests";

const textsOf = (sent: unknown) => (Array.isArray(sent) ? sent.map(text).filter(Boolean) : []);

/** Leads a new learner to a goal, a level, and a plan of words, lessons and reading. */
export function guideArea(app: FastifyInstance, world: World) {
  const path = "/api/front/assessment/v1/guide";

  function refuseWhenDone(account: Account) {
    if (settingsOf(account).guideStatus !== "done") return;
    throw new Refusal("Everything is set up already.", "学习设置已经完成。", {
      status: 409,
      errorCode: "CONFLICT",
    });
  }

  app.get(`${path}/state`, (request) => {
    const account = world.signedIn(request);
    const { selfIntro, weakPoints } = inOneLanguage(aboutMeOf(account), readsChinese(request));
    const { guideStatus } = settingsOf(account);
    return { guideStatus, skills: skillLevels(account), selfIntro, weakPoints, goal: goalOf(account) };
  });

  app.post(`${path}/profile`, (request) => {
    const account = world.signedIn(request);
    refuseWhenDone(account);
    const { goalType, examCode, weeklyMinutes, focusSkills, selfReport, weakPoints } = fields(request);
    Object.assign(goalOf(account), {
      goalType: text(goalType),
      examCode: text(examCode),
      weeklyMinutes: Number(weeklyMinutes) || 0,
      focusSkills: textsOf(focusSkills),
    });
    const said = record(selfReport);
    testsOf(account).selfReport = Object.fromEntries(KINDS.map((kind) => [kind, readBand(said[kind])]));
    if (weakPoints) aboutMeOf(account).weakPoints = { speaking: textsOf(record(weakPoints).speaking) };
    return {};
  });

  app.get(`${path}/plan`, (request) => suggestPlan(world, world.signedIn(request), request));

  /** What fails is named, and the rest is set up. */
  app.post(`${path}/confirm`, (request) => {
    const account = world.signedIn(request);
    return actOnce(request, account, () => {
      refuseWhenDone(account);
      const sent = fields(request);
      const isChinese = readsChinese(request);
      const failedOps: string[] = [];
      function attempt<T>(name: string, nameZh: string, act: () => T): T | undefined {
        try {
          return act();
        } catch (failure) {
          if (!(failure instanceof Refusal)) throw failure;
          failedOps.push(isChinese ? nameZh : name);
          return undefined;
        }
      }
      const words = attempt("Wordbook", "单词本", () => setUpWords(account, sent));
      const voicePlanNote = attempt("Voice lessons", "语音课", () => setUpCourse(request, account, sent));
      const readingAdded = attempt("Reading", "阅读", () => addToReading(request, account, sent));
      changeSettings(world, account, { guideStatus: "done" });
      drawTasksAnew(world, account);
      return {
        wordbookEnabled: words?.isEnabled ?? false,
        dailyGoalSet: words !== undefined,
        voicePlanCreated: voicePlanNote === "created",
        voicePlanNote: voicePlanNote === "created" ? "" : voicePlanNote,
        readingAdded: readingAdded ?? false,
        failedOps,
      };
    });
  });

  app.post(`${path}/skip`, (request) => {
    changeSettings(world, world.signedIn(request), { guideStatus: "skipped" });
    return {};
  });

  /** Without a new wordbook, the number of words a day is that of those in use. */
  function setUpWords(account: Account, { lexiconId, dailyGoal }: Record<string, unknown>) {
    const newWordsADay = Number(dailyGoal) || 20;
    const id = Number(lexiconId) || 0;
    if (id > 0) {
      if (!lexiconsOf(world, account).all.some((one) => one.id === id)) {
        throw new Refusal("This wordbook no longer exists.", "这个词书已不存在。", { status: 404 });
      }
      changeLexicon(world, account, id, { ...IN_USE, newWordsADay });
      putFirst(world, account, id);
    } else {
      for (const { lexicon } of enabledLexicons(world, account)) {
        changeLexicon(world, account, lexicon.id, { newWordsADay });
      }
    }
    changeSettings(world, account, { dailyReviewGoal: newWordsADay });
    return { isEnabled: id > 0 };
  }

  function setUpCourse(request: FastifyRequest, account: Account, sent: Record<string, unknown>) {
    // Who leaves it open now is asked in the next talk.
    planOffers(account).refusedAt = undefined;
    if (sent.voiceMode === "skip") return "skipped";
    const personaKey = text(sent.personaKey);
    if (!tutorName(account, personaKey)) throw unknownTutor();
    chosenTutor(account).key = personaKey;
    if (sent.voiceMode === "chat") return "chat_mode";

    const now = new Date(world.now()).toISOString();
    const running = learningPlansOf(account).filter(({ status }) => status === "active");
    if (running.length > 0 && sent.voiceOverride !== true) return "existing_plan_kept";
    for (const plan of running) {
      Object.assign(plan, { status: "abandoned", abandonReason: "superseded", endedAt: now });
    }

    const course = courseFor(world, account);
    const topic = text(sent.voiceTopic);
    const isSuggested = topic === asRead(request, inOneLanguage(course, readsChinese(request)).title);
    const told = needsOf(account);
    const chosen = lessonsAbout(topic, course, Number(sent.voiceLessonCount) || 7);
    const lessons = isSuggested ? inOrderOfNeed(chosen, told) : chosen;
    const reason = reasonFor(lessons[0], told);
    startPlan(world, account, {
      personaKey,
      title: isSuggested ? course.title : topic,
      titleZh: isSuggested ? course.titleZh : topic,
      goal: [course.goal, reason.goal].filter(Boolean).join(". "),
      goalZh: [course.goalZh, reason.goalZh].filter(Boolean).join("。"),
      because: reason.because,
      frequencyDays: Number(sent.voiceFrequencyDays) || 2,
      lessons,
    });
    return "created";
  }

  function addToReading(request: FastifyRequest, account: Account, { showId }: Record<string, unknown>) {
    if (!Number(showId)) return false;
    const slug = showOfNumber(request, Number(showId));
    if (!slug) throw new Refusal("This show is no longer here.", "这部剧已经不在了。", { status: 404 });
    const { plan } = readingOf(account);
    if (!plan.includes(slug)) plan.push(slug);
    return true;
  }
}
