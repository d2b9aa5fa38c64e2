import type { NavigationProp } from "@react-navigation/native";
import { useState } from "react";
import { captureProductEvent } from "@/analytics/session";
import { useVoiceEntry } from "@/features/tutors/useVoiceEntry";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { RecentIntent, RootRoutes } from "@/routes";
import { useRefetchOnFocus } from "@/ui/useRefetchOnFocus";
import { buildRecentIntent, FREE_TOPIC, recentChoices } from "@/voice/recentActivity";
import { useRecentActivityQuery } from "./queries";

export interface RecentChatOptions {
  /** of the current tutor; empty while that is not known */
  personaKey: string;
  personaName: string;
  navigation: Pick<NavigationProp<RootRoutes>, "navigate" | "isFocused">;
}

type Sheet = "compose" | "about" | "all";

/** What the learner did lately, and the way from there into a chat. */
export function useRecentChat({ personaKey, personaName, navigation }: RecentChatOptions) {
  const { t } = useMobileCoreI18n();
  const { data: record, isError, refetch } = useRecentActivityQuery(personaKey);
  const { startVoice, isStarting } = useVoiceEntry({ navigation, personaKey });
  const [sheet, setSheet] = useState<Sheet | null>(null);
  const [topic, setTopic] = useState(FREE_TOPIC);
  const [drills, setDrills] = useState<string[]>([]);
  useRefetchOnFocus(refetch, personaKey !== "");

  function startChat(intent?: RecentIntent) {
    setSheet(null);
    void startVoice("practice", "free_talk", intent);
  }

  return {
    record,
    hasFailed: isError && !record,
    retry: () => void refetch(),
    title: personaName ? t("recent_chat_button", { name: personaName }) : t("recent_chat_button_generic"),
    sheet,
    setSheet,
    topic,
    setTopic,
    drills,
    toggleDrill: (id: string) =>
      setDrills(drills.includes(id) ? drills.filter((one) => one !== id) : [...drills, id]),
    isStarting,
    openCompose() {
      captureProductEvent({ name: "ui_click", properties: { target: "recent_chat" } });
      if (!record?.canChat) {
        startChat();
        return;
      }
      setTopic(recentChoices(record).topics[0]?.topicId ?? FREE_TOPIC);
      setDrills([]);
      setSheet("compose");
    },
    startChosen: () => startChat(buildRecentIntent(record, topic, drills, t)),
  };
}

export type RecentChat = ReturnType<typeof useRecentChat>;
