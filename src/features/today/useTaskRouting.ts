import type { NavigationProp } from "@react-navigation/native";
import type { TodayTask } from "@/features/progress/todayApi";
import { channelToMode, useVoiceChannelPref } from "@/features/tutors/channelPreference";
import type { CustomPersona, VoicePersona } from "@/features/tutors/personasApi";
import { useVoiceEntry } from "@/features/tutors/useVoiceEntry";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { showAlert } from "@/platform/alerts";
import type { RootRoutes } from "@/routes";
import { taskDestination } from "./taskRoutes";

interface TaskRoutingOptions {
  navigation: Pick<NavigationProp<RootRoutes>, "navigate" | "isFocused">;
  /** the learner's tutor */
  personaKey: string;
  tutors: (VoicePersona | CustomPersona)[];
  /** Asks again for what a lesson needs to be opened. */
  reload: () => void;
}

/** Opens the place where a tapped task is done. */
export function useTaskRouting({ navigation, personaKey, tutors, reload }: TaskRoutingOptions) {
  const { t } = useMobileCoreI18n();
  const { channel } = useVoiceChannelPref();
  const { startVoice } = useVoiceEntry({ navigation, personaKey });
  const startWith = (tutor?: string) => startVoice(channelToMode(channel), undefined, undefined, tutor);

  function startLesson({ personaKey = "" }: TodayTask) {
    const tutor = personaKey.trim();
    if (tutor && tutors.some(({ key }) => key === tutor)) {
      void startWith(tutor);
      return;
    }
    showAlert(t("core_load_failed"), t("core_sync_failed_try_again"), [
      { text: t("core_retry"), onPress: reload },
    ]);
  }

  return {
    openLexiconTask: ({ lexiconId, lexiconCode }: TodayTask) =>
      navigation.navigate("Main", {
        screen: "ReviewTab",
        params: {
          screen: "Review",
          params: { startTaskLexiconId: lexiconId, startTaskLexiconCode: lexiconCode },
        },
      }),
    openTask(task: TodayTask) {
      const destination = taskDestination(task);
      if (destination === "voice") void startWith();
      else if (destination === "plan-lesson") startLesson(task);
      else for (const open of destination) open(navigation.navigate);
    },
  };
}
