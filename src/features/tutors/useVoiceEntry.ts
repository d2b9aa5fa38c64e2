import type { NavigationProp } from "@react-navigation/native";
import { useRef, useState } from "react";
import { captureProductEvent } from "@/analytics/session";
import type { RecentIntent, RootRoutes } from "@/routes";
import { createVoiceStartCommand } from "@/voice/startCommand";

type VoiceEntryMode = "practice" | "realtime";

interface VoiceEntryOptions {
  navigation: Pick<NavigationProp<RootRoutes>, "navigate" | "isFocused">;
  /** The tutor that the card shows; without one the opened screen finds it. */
  personaKey?: string;
}

/** The way from a card into a chat or a call. */
export function useVoiceEntry({ navigation, personaKey }: VoiceEntryOptions) {
  const inProgress = useRef(false);
  const [isStarting, setIsStarting] = useState(false);

  async function startVoice(
    mode: VoiceEntryMode,
    scene?: string,
    recentIntent?: RecentIntent,
    otherPersonaKey?: string,
  ): Promise<void> {
    // A second tap finds the card still there while the conversation slides in over it.
    if (inProgress.current || !navigation.isFocused()) return;
    inProgress.current = true;
    setIsStarting(true);
    try {
      const params = {
        personaKey: otherPersonaKey || personaKey || undefined,
        startImmersive: mode === "realtime",
        startCommand: createVoiceStartCommand(scene, recentIntent),
      };
      if (mode === "realtime") {
        captureProductEvent({ name: "ui_click", properties: { target: "voice_entry" } });
        navigation.navigate("VoiceRealtime", params);
      } else navigation.navigate("VoicePractice", params);
    } finally {
      inProgress.current = false;
      setIsStarting(false);
    }
  }

  return { startVoice, isStarting };
}
