import { useFocusEffect } from "@react-navigation/native";
import { useCallback, useState } from "react";
import { useUserStore } from "@/data/userStore";
import type { MessageKey } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { currentAppState, onAppStateChange } from "@/platform/appState";

export function greetingKeyOf(hour: number): MessageKey {
  if (hour < 5) return "core_greeting_late_night";
  if (hour < 12) return "core_greeting_morning";
  return hour < 18 ? "core_greeting_afternoon" : "core_greeting_evening";
}

const currentHour = () => new Date().getHours();

/** Reads the hour now, every minute while the app is in front, and at once when it comes back. */
function followHour(onHour: (hour: number) => void): () => void {
  let timer: ReturnType<typeof setInterval> | undefined;
  const read = () => onHour(currentHour());
  const stop = () => clearInterval(timer);
  const follow = (state: string) => {
    stop();
    if (state !== "active") return;
    read();
    timer = setInterval(read, 60_000);
  };

  read();
  follow(currentAppState());
  const unsubscribe = onAppStateChange(follow);
  return () => {
    stop();
    unsubscribe();
  };
}

/** The greeting of the local hour and the learner's name, kept current while their screen is in front. */
export function useGreeting(): { greeting: string; name: string } {
  const { t } = useMobileCoreI18n();
  const userName = useUserStore((state) => state.userName);
  const [hour, setHour] = useState(currentHour);
  useFocusEffect(useCallback(() => followHour(setHour), []));
  return { greeting: t(greetingKeyOf(hour)), name: (userName ?? "").trim() };
}
