import type { VoiceRound } from "@/features/tutors/voiceRecords";
import type { RoundAudioFrame } from "@/voice/rounds";

/**
 * One exchange with the tutor: from the history, from the running conversation, or made on the device. Only what the
 * server has stored has an `id`; `localId` is there for what exists on this device alone, `systemTip` for a tip that
 * stands in place of a reply.
 */
export type Round = Partial<VoiceRound> &
  Pick<VoiceRound, "userText" | "aiText" | "turn"> & {
    /** the reply as it was heard, to be heard again */
    audioFrames?: RoundAudioFrame[];
  };
