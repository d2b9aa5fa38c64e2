import { useEffect, useRef, useState } from "react";
import { TutorAuditionSheet } from "@/features/audition/TutorAuditionSheet";
import { useDeleteCustomPersonaMutation, useSwitchPersonaMutation } from "@/features/tutors/mutations";
import type { CustomPersona, VoicePersona } from "@/features/tutors/personasApi";
import { stopActivePersonaPreview } from "@/features/tutors/preview/activePreview";
import { useCustomPersonaLimits } from "@/features/tutors/queries";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { BottomSheetDrawer } from "@/ui/sheets/BottomSheetDrawer";

export interface TutorSwitchDrawerProps {
  visible: boolean;
  onClose: () => void;
  /** the learner's tutor; "" while it is not known */
  personaKey: string;
  personas: VoicePersona[];
  customPersonas: CustomPersona[];
  learningLanguage: string;
  supportLocale: string;
}

const FEW_TUTORS = 4;

/** The way from Home to another tutor. */
export function TutorSwitchDrawer({
  visible,
  onClose,
  personaKey,
  personas,
  customPersonas,
  learningLanguage,
  supportLocale,
}: TutorSwitchDrawerProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const limits = useCustomPersonaLimits();
  const switchTutor = useSwitchPersonaMutation();
  const deleteTutor = useDeleteCustomPersonaMutation();
  const [hasTutor, setHasTutor] = useState(false);
  /** Counts the openings: a switch closes only the one that it was started in. */
  const opening = useRef(0);

  useEffect(() => {
    if (!visible) return;
    opening.current += 1;
    void limits.refetch();
  }, [visible]);

  function switchTo(key: string) {
    if (!key || key === personaKey || switchTutor.isPending) return;
    stopActivePersonaPreview();
    const startedIn = opening.current;
    switchTutor.mutate(key, {
      onSuccess: () => {
        if (startedIn === opening.current) onClose();
      },
    });
  }

  return (
    <BottomSheetDrawer
      visible={visible}
      onClose={onClose}
      title={t("core_voice_change_mentor_label")}
      hideHeader
      showHandle={false}
      surfaceColor={hasTutor ? colors.surface : undefined}
    >
      {visible && personaKey ? (
        <TutorAuditionSheet
          mode={{
            kind: "switch",
            currentKey: personaKey,
            personas,
            customPersonas,
            learningLanguage,
            supportLocale,
            switching: switchTutor.isPending,
            maxCustom: limits.data?.maxCount ?? FEW_TUTORS,
            onConfirm: switchTo,
            onAddCustom() {},
            onEditCustom() {},
            onDeleteCustom(id) {
              if (id !== personaKey) deleteTutor.mutate(id);
            },
          }}
          onClose={onClose}
          onTutorChange={() => setHasTutor(true)}
        />
      ) : null}
    </BottomSheetDrawer>
  );
}
