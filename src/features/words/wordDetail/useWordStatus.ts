import { useNavigation } from "@react-navigation/native";
import { useEffect, useRef, useState } from "react";
import { showFailure } from "@/data/showFailure";
import { useStatusChange, useUpdateWordStatusMutation } from "@/features/words/queries";
import type { WordStatus } from "@/features/words/types";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { systemClock } from "@/platform/clock";
import type { DetailWord } from "./detailWord";

const COOLDOWN = 600;

/** The status of the word: what the learner has just set counts before anything that the server says meanwhile. */
export function useWordStatus({ word, isListed, lexiconId }: DetailWord, known: WordStatus | undefined) {
  const { t } = useMobileCoreI18n();
  const { isFocused } = useNavigation();
  const { mutateAsync: updateStatus } = useUpdateWordStatusMutation();
  const [chosen, setChosen] = useState<WordStatus>();
  const [isCoolingDown, setIsCoolingDown] = useState(false);
  const callOff = useRef(() => {});
  useEffect(() => () => callOff.current(), []);
  // The page may lead to an article, and the word be learned there.
  useStatusChange(word, setChosen);
  const status = chosen ?? known;

  async function handleUpdateStatus(next: WordStatus) {
    if (isCoolingDown) return;
    setIsCoolingDown(true);
    callOff.current = systemClock.after(COOLDOWN, () => setIsCoolingDown(false));
    setChosen(next);
    try {
      await updateStatus({
        word,
        status: next,
        lexiconId: isListed ? lexiconId : undefined,
        fromStatus: status,
      });
    } catch (failure) {
      // It may have been set before, here or elsewhere, since the server told of it.
      setChosen((now) => (now === next ? chosen : now));
      if (isFocused()) showFailure(t("core_error"), failure, t("core_update_failed_generic"));
    }
  }

  return { status, isCoolingDown, handleUpdateStatus };
}
