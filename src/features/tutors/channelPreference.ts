import { oneOf } from "@/data/answer";
import { storedChoice, useStoredChoice } from "@/data/storedChoice";

/** How the learner likes to talk with a tutor: in a live call, or taking turns. */
export type VoiceChannel = "call" | "chat";

export const VOICE_CHANNEL_PREF_KEY = "selvano_voice_channel_pref";

const CHANNEL = storedChoice<VoiceChannel>(VOICE_CHANNEL_PREF_KEY, "chat", oneOf("call", "chat"));

export const channelToMode = (channel: string) => (channel === "call" ? "realtime" : "practice");

/** Counts at once for every screen, also when it cannot be kept. */
export function setVoiceChannelPref(channel: VoiceChannel): void {
  if (channel !== CHANNEL.get()) CHANNEL.choose(channel);
}

/** `hydrated`: what was chosen in an earlier run has been read. */
export function useVoiceChannelPref() {
  const [channel, , hydrated] = useStoredChoice(CHANNEL);
  return { channel, hydrated, selectChannel: setVoiceChannelPref };
}
