/*
 * Reads and changes the schedule of the tutor's calls over one path and its pause and resume
 * branches. The four requests pass their answers through the same normalizer, so callers get one
 * shape whichever of them they use. A failed request isn't caught here and rejects to the caller.
 */
import { directClient } from "@/data/http";
import { getCurrentTimezone } from "@/services/timezone";
import { pickBool, project } from "@/voice/recordReader";

/** When the tutor calls the learner, day by day. */
export type VoiceInviteSchedule = ReturnType<typeof normalizeVoiceInviteSchedule>;
/**
 * Fields marked "str" or "num" come out as "" or 0 when missing, the "str?" ones as undefined.
 * Numbers and texts are converted: an id of 7 becomes "7", a space of "12" becomes 12.
 */
export const normalizeVoiceInviteSchedule = (answer: unknown) => ({
  ...project(answer, {
    scheduleId: "str",
    uid: "str?",
    status: "str",
    timezone: "str",
    scheduleType: "str",
    /** "07:30" */
    dailyTimeLocal: "str",
    learningSpaceId: "num",
    scene: "str",
    entrySource: "str",
    nextTriggerAt: "str?",
    lastTriggeredAt: "str?",
    lastInviteId: "str?",
  }),
  enabled: pickBool(answer, "enabled"),
});

export interface VoiceInviteScheduleChange {
  enabled: boolean;
  dailyTimeLocal: string;
  learningSpaceId: number;
  /** Without one, the device's. */
  timezone?: string;
  scene?: string;
}

const PATH = "/front/voice/invite-schedule";

export const getVoiceInviteSchedule = async (): Promise<VoiceInviteSchedule> =>
  normalizeVoiceInviteSchedule((await directClient.get(PATH)).data);

export async function updateVoiceInviteSchedule(
  change: VoiceInviteScheduleChange,
): Promise<VoiceInviteSchedule> {
  const { enabled, timezone, dailyTimeLocal, learningSpaceId, scene } = change;
  // Uses || and not ??, so an empty zone or scene gets its default too. The type of schedule is
  // fixed and can't be chosen by the caller.
  const schedule = {
    enabled,
    timezone: timezone || getCurrentTimezone(),
    scheduleType: "daily",
    dailyTimeLocal,
    learningSpaceId,
    scene: scene || "voice_practice_invite",
  };
  return normalizeVoiceInviteSchedule((await directClient.put(PATH, schedule)).data);
}

export const pauseVoiceInviteSchedule = async (): Promise<VoiceInviteSchedule> =>
  normalizeVoiceInviteSchedule((await directClient.post(`${PATH}/pause`)).data);

export const resumeVoiceInviteSchedule = async (): Promise<VoiceInviteSchedule> =>
  normalizeVoiceInviteSchedule((await directClient.post(`${PATH}/resume`)).data);
