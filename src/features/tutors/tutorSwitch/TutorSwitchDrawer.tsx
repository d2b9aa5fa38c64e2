/*
 * Puts the choice of a tutor into a bottom sheet and runs the mutations behind it. The body is an
 * error state when the house's tutors could not be loaded, the audition sheet once the learner's
 * tutor is known, and otherwise empty. The audition sheet hands back keys and tutors: a key to
 * switch to goes to the mutation, and a tutor to edit becomes a page on a local stack. The drawer
 * closes when a switch succeeds, but only if it has not been opened again since.
 */
import { useEffect, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { TutorAuditionSheet } from "@/features/tutors/audition/TutorAuditionSheet";
import {
  useCreateCustomPersonaMutation,
  useDeleteCustomPersonaMutation,
  useSwitchPersonaMutation,
  useUpdateCustomPersonaMutation,
} from "@/features/tutors/mutations";
import type { CustomPersona, VoicePersona } from "@/features/tutors/personasApi";
import { stopActivePersonaPreview } from "@/features/tutors/preview/activePreview";
import { useCustomPersonaLimits, useVoicePersonas } from "@/features/tutors/queries";
import type { TutorDraft } from "@/features/tutors/tutorCreator/CreatorForm";
import { CustomPersonaCreator } from "@/features/tutors/tutorCreator/CustomPersonaCreator";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { ErrorState } from "@/ui/ErrorState";
import { BottomSheetDrawer } from "@/ui/sheets/BottomSheetDrawer";

export interface TutorSwitchDrawerProps {
  visible: boolean;
  onClose: () => void;
  /** the learner's tutor; "" while it is not known */
  personaKey: string;
  /**
   * These are the tutors that get shown; the query for the house's tutors inside the drawer serves
   * only to detect a failed load and to retry it.
   */
  personas: VoicePersona[];
  customPersonas: CustomPersona[];
  learningLanguage: string;
  supportLocale: string;
}

/**
 * Stands in as the limit until the limits have loaded. A loaded maxCount of 0 is kept, since only
 * null and undefined fall back.
 */
const FEW_TUTORS = 4;

/** A page on which a tutor is made, or changed. */
interface CreatorPage {
  /**
   * Identifies the page in the stack, where it can occur once.
   */
  key: string;
  editing: CustomPersona | null;
  /**
   * What the creator last reported on leaving, given back to it as keptDraft. It goes when the
   * page is popped.
   */
  draft?: TutorDraft;
}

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
  const house = useVoicePersonas();
  const switchTutor = useSwitchPersonaMutation();
  const createTutor = useCreateCustomPersonaMutation();
  const updateTutor = useUpdateCustomPersonaMutation();
  const deleteTutor = useDeleteCustomPersonaMutation();
  // The last page is the top one; an empty stack shows the sheet itself.
  const [pages, setPages] = useState<CreatorPage[]>([]);
  const [hasTutor, setHasTutor] = useState(false);
  /** Counts the openings: a switch closes only the one that it was started in. */
  const opening = useRef(0);

  useEffect(() => {
    if (!visible) return;
    // Raised on opening but not on closing, so a switch that succeeds after the drawer was closed,
    // and not reopened, still calls onClose.
    opening.current += 1;
    void limits.refetch();
  }, [visible]);

  function switchTo(key: string) {
    // An empty key, the tutor already in use and a second tap during a running switch all end here
    // without a request.
    if (!key || key === personaKey || switchTutor.isPending) return;
    stopActivePersonaPreview();
    // Copied now because the ref may have moved on by the time of success: started in opening 1
    // and finished in opening 2, the switch leaves the drawer open.
    const startedIn = opening.current;
    switchTutor.mutate(key, {
      onSuccess: () => {
        if (startedIn === opening.current) onClose();
      },
    });
  }

  function close() {
    // Emptied before closing so that the next opening starts at the sheet and not at an abandoned
    // page.
    setPages([]);
    onClose();
  }

  // A key already in the stack returns the same array, so tapping edit twice on tutor c1 leaves
  // one page, custom-persona-edit-c1, with its draft intact.
  const push = (page: CreatorPage) =>
    setPages((stack) => (stack.some(({ key }) => key === page.key) ? stack : [...stack, page]));
  const pop = () => setPages((stack) => stack.slice(0, -1));

  /** Nobody loses the tutor that they talk with. */
  function remove(id: string) {
    if (id !== personaKey) deleteTutor.mutate(id);
  }

  return (
    <BottomSheetDrawer
      visible={visible}
      onClose={close}
      pageStack={pages.map((page) => ({
        ...page,
        title: t(page.editing ? "core_voice_edit_mentor" : "core_voice_create_custom_mentor"),
      }))}
      onPopPage={pop}
      renderPage={({ key, editing, draft: keptDraft }) => (
        <CustomPersonaCreator
          mode={editing ? "edit" : "create"}
          editingPersona={editing}
          defaultLanguage={learningLanguage}
          keptDraft={keptDraft}
          onLeave={(draft) =>
            setPages((stack) => stack.map((page) => (page.key === key ? { ...page, draft } : page)))
          }
          onSubmit={(data, idempotencyKey) => createTutor.mutateAsync({ data, idempotencyKey })}
          onUpdate={(id, data, idempotencyKey) => updateTutor.mutateAsync({ id, data, idempotencyKey })}
          onConfirm={({ id }) => {
            // The switch runs on while the drawer closes at once; it does not wait for the
            // mutation.
            switchTo(id);
            close();
          }}
          onDeletePending={remove}
          onBack={pop}
        />
      )}
      title={t("core_voice_change_mentor_label")}
      hideHeader
      showHandle={false}
      surfaceColor={hasTutor ? colors.surface : undefined}
    >
      {visible && house.isLoadingError ? (
        <View style={styles.failure}>
          <ErrorState
            title={t("core_load_failed")}
            retryLabel={t("core_retry")}
            onRetry={house.refetch}
            dismissLabel={t("core_close")}
            onDismiss={close}
          />
        </View>
      ) : visible && personaKey ? (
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
            // The fixed key allows one page for a new tutor at a time, while each edited tutor has
            // a key of its own.
            onAddCustom: () => push({ key: "custom-persona-creator", editing: null }),
            onEditCustom: (tutor) => push({ key: `custom-persona-edit-${tutor.id}`, editing: tutor }),
            onDeleteCustom: remove,
          }}
          onClose={close}
          onTutorChange={() => setHasTutor(true)}
        />
      ) : null}
    </BottomSheetDrawer>
  );
}

const styles = StyleSheet.create({ failure: { minHeight: 360, flexShrink: 1, flexGrow: 1 } });
