import { storedChoice, useStoredChoice } from "@/data/storedChoice";

const IS_ON = storedChoice(
  "selvano.voice.avatarTeacherOn.v1",
  true,
  (kept) => kept !== "off",
  (isOn) => (isOn ? "on" : "off"),
);

/** Whether the learner wants to see the tutor during a call. */
export const useAvatarTeacherPref = () => useStoredChoice(IS_ON);
