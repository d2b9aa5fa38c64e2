import type { FastifyInstance } from "fastify";
import { DAY, dayFrom, dayOf, isTimeZone, momentOf } from "../days";
import { fields, Refusal, text } from "../replies";
import { currentSpace } from "../settings/learningSpaces";
import { type Account, part, type World } from "../world";

const TIME = /^([01]\d|2[0-3]):[0-5]\d$/;

/** The tutor's daily call. Calls themselves are pushed from /control. */
export function inviteScheduleArea(app: FastifyInstance, world: World) {
  const scheduleOf = (account: Account) =>
    part(account, "voiceInviteSchedule", () => ({
      scheduleId: `vis${world.nextId()}`,
      enabled: false,
      timezone: account.timeZone,
      dailyTimeLocal: "20:00",
      learningSpaceId: currentSpace(world, account).id,
      scene: "voice_practice_invite",
    }));

  function answer(account: Account) {
    const schedule = scheduleOf(account);
    const place = { timeZone: schedule.timezone };
    const today = dayOf(place, world.now());
    const next = [today, dayFrom(today, 1)]
      .map((day) => momentOf(place, day, schedule.dailyTimeLocal))
      .find((moment) => moment > world.now());
    return {
      ...schedule,
      uid: account.uid,
      status: schedule.enabled ? "active" : "paused",
      scheduleType: "daily",
      entrySource: "push_invite",
      nextTriggerAt: schedule.enabled ? new Date(next ?? world.now() + DAY).toISOString() : undefined,
    };
  }

  const path = "/api/front/voice/invite-schedule";
  app.get(path, (request) => answer(world.signedIn(request)));

  app.put(path, (request) => {
    const account = world.signedIn(request);
    const { enabled, timezone, dailyTimeLocal, learningSpaceId, scene } = fields(request);
    if (!TIME.test(text(dailyTimeLocal)) || !isTimeZone(text(timezone))) {
      throw new Refusal("There is no such time of day.", "这个时间无效。");
    }
    Object.assign(scheduleOf(account), {
      enabled: enabled === true,
      timezone: text(timezone),
      dailyTimeLocal: text(dailyTimeLocal),
      learningSpaceId: Number(learningSpaceId) || currentSpace(world, account).id,
      scene: text(scene),
    });
    return answer(account);
  });

  for (const [action, enabled] of [
    ["pause", false],
    ["resume", true],
  ] as const) {
    app.post(`${path}/${action}`, (request) => {
      const account = world.signedIn(request);
      scheduleOf(account).enabled = enabled;
      return answer(account);
    });
  }
}
