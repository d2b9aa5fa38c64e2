import type { FastifyInstance, FastifyRequest } from "fastify";
import { inOneLanguage } from "../bilingual";
import { Refusal, readsChinese } from "../replies";
import { lessonScript } from "../talks/scripts";
import type { Account, World } from "../world";
import { writtenOf } from "./conversationRecords";
import { learningPlansOf, lessonOfToday, type Plan, type PlanLesson } from "./planRecords";

const WRITING_MS = 8000;

export function plansArea(app: FastifyInstance, world: World) {
  const headOf = (account: Account, plan: Plan) => {
    const { id, title, status, abandonReason, startAt, endedAt = "", lessons } = plan;
    const doneLessons = lessons.filter(({ doneAt }) => doneAt).length;
    return {
      id,
      title,
      status,
      abandonReason,
      startAt,
      endedAt,
      createdAt: startAt,
      currentLesson: Math.min(doneLessons + 1, lessons.length),
      doneLessons,
      totalLessons: lessons.length,
      ...(status === "active" && { todayLesson: todayOf(account, plan) }),
    };
  };

  function todayOf(account: Account, plan: Plan) {
    const { lessonOrder, status } = lessonOfToday(world, account, plan);
    return { lessonOrder, status };
  }

  const inLanguageOf = (request: FastifyRequest, plan: Plan) => inOneLanguage(plan, readsChinese(request));

  app.get("/api/front/voice/plans", (request) => {
    const account = world.signedIn(request);
    const { personaKey } = request.query as { personaKey?: string };
    const plans = learningPlansOf(account).filter((plan) => !personaKey || plan.personaKey === personaKey);
    return { plans: plans.toReversed().map((plan) => headOf(account, inLanguageOf(request, plan))) };
  });

  app.get<{ Params: { id: string } }>("/api/front/voice/plans/:id", (request) => {
    const account = world.signedIn(request);
    const found = learningPlansOf(account).find(({ id }) => id === Number(request.params.id));
    if (!found) throw new Refusal("There is no such plan.", "找不到这个计划。", { status: 404 });
    const plan = inLanguageOf(request, found);
    const lessons = plan.lessons.map((lesson, index) => lessonAnswer(request, lesson, index + 1));
    const points = lessons.flatMap((lesson) => lesson.points);
    return {
      plan: {
        ...headOf(account, plan),
        goal: plan.goal,
        frequencyDays: plan.frequencyDays,
        donePoints: points.filter(({ status }) => status === "done").length,
        totalPoints: points.length,
        ...reviewAnswer(plan),
        lessons,
        relatedSummaries: relatedTo(request, account, plan),
      },
    };
  });

  /** The tutor writes it in a moment after the last lesson. */
  function reviewAnswer({ endedAt = "", summaryStatus, summaryText }: Plan) {
    return Date.parse(endedAt) + WRITING_MS > world.now()
      ? { summaryStatus: "generating", summaryText: "" }
      : { summaryStatus, summaryText };
  }

  function lessonAnswer(request: FastifyRequest, lesson: PlanLesson, sortOrder: number) {
    const { name, focus, scenario, points } = inOneLanguage(
      lessonScript(lesson.script),
      readsChinese(request),
    );
    const { id, localDate, doneAt, donePoints } = lesson;
    return {
      id,
      sortOrder,
      name,
      focus,
      scenario,
      localDate,
      status: doneAt ? "done" : donePoints.length > 0 ? "in_progress" : "scheduled",
      points: points.map((point, index) => ({
        id: id * 100 + index,
        content: point.content,
        status: donePoints.includes(point.id) ? "done" : "pending",
      })),
    };
  }

  function relatedTo(request: FastifyRequest, account: Account, plan: Plan) {
    return writtenOf(account)
      .filter(
        ({ personaKey, startedAt }) =>
          personaKey === plan.personaKey &&
          startedAt >= plan.startAt &&
          (!plan.endedAt || startedAt <= plan.endedAt),
      )
      .toReversed()
      .map((one) => inOneLanguage(one, readsChinese(request)))
      .map(({ id, endedAt, rounds, summary, planId }) => ({
        id,
        createdAt: endedAt,
        roundCount: rounds.length,
        summaryText: summary,
        hasPlanProgress: planId === plan.id,
      }));
  }
}
