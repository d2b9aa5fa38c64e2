import { useEffect } from "react";
import { create } from "zustand";
import { keyValueStore } from "@/platform/storage/keyValueStore";

/** How the learner likes to talk with a tutor: in a live call, or taking turns. */
export type VoiceChannel = "call" | "chat";

export const VOICE_CHANNEL_PREF_KEY = "selvano_voice_channel_pref";

export const channelToMode = (channel: string) => (channel === "call" ? "realtime" : "practice");

/** `hydrated`: what was chosen in an earlier run has been read. */
const usePreference = create(() => ({ channel: "chat" as VoiceChannel, hydrated: false }));

let isChosen = false;
let hydration: Promise<void> | undefined;

function hydrateChannelPref(): Promise<void> {
  hydration ??= (async () => {
    const stored = await keyValueStore.getItem(VOICE_CHANNEL_PREF_KEY).catch(() => null);
    const isKnown = stored === "call" || stored === "chat";
    usePreference.setState({ ...(isKnown && !isChosen && { channel: stored }), hydrated: true });
  })();
  return hydration;
}

/** Counts at once for every screen, also when it cannot be kept. */
export function setVoiceChannelPref(channel: VoiceChannel): void {
  if (channel === usePreference.getState().channel) return;
  isChosen = true;
  usePreference.setState({ channel });
  keyValueStore.setItem(VOICE_CHANNEL_PREF_KEY, channel).catch(() => {});
}

export function useVoiceChannelPref() {
  useEffect(() => void hydrateChannelPref(), []);
  return { ...usePreference(), selectChannel: setVoiceChannelPref };
}
