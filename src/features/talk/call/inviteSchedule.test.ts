/*
 * Checks how loose answers turn into a schedule, and what is sent when one is changed. The
 * scripted server stands in for the real one and keeps the requests, so the second test can look
 * at the body that went out.
 */
import { scriptServer } from "@/data/scriptedServer";
import { normalizeVoiceInviteSchedule, updateVoiceInviteSchedule } from "./inviteSchedule";

// The zone is fixed so that the result doesn't depend on the machine; the rest of the module stays
// real.
jest.mock("@/services/timezone", () => ({
  ...jest.requireActual("@/services/timezone"),
  getCurrentTimezone: jest.fn(() => "Asia/Shanghai"),
}));

const nothing = { scheduleId: "", learningSpaceId: 0, enabled: false, nextTriggerAt: undefined };

// A text of blanks counts as missing, so the other spelling gets its turn: " " gives way to
// "07:30".
test.each([
  ["no body", null, nothing],
  ["a list", [{ enabled: true }], nothing],
  [
    "the other spelling",
    { schedule_id: 7, learning_space_id: "12", next_trigger_at: "2027-03-01T07:30:00Z", enabled: true },
    { scheduleId: "7", learningSpaceId: 12, nextTriggerAt: "2027-03-01T07:30:00Z", enabled: true },
  ],
  [
    "both spellings, one of them blank",
    { dailyTimeLocal: " ", daily_time_local: "07:30" },
    { dailyTimeLocal: "07:30" },
  ],
])("a schedule answered as %s", (_name, answer, expected) => {
  expect(normalizeVoiceInviteSchedule(answer)).toMatchObject(expected);
});

test("a change without a zone is meant where the device is", async () => {
  const sent = scriptServer(() => ({ data: {} }));
  await updateVoiceInviteSchedule({ enabled: true, dailyTimeLocal: "07:30", learningSpaceId: 3, scene: "" });
  // The empty scene is replaced by the default, just as the missing zone is.
  expect(sent[0]).toMatchObject({
    call: "PUT /front/voice/invite-schedule",
    body: {
      enabled: true,
      timezone: "Asia/Shanghai",
      scheduleType: "daily",
      dailyTimeLocal: "07:30",
      learningSpaceId: 3,
      scene: "voice_practice_invite",
    },
  });
});
