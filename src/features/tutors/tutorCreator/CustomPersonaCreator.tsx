/*
 * Leads a learner from the form through a waiting screen to a preview of the finished tutor. The
 * draft lives here and not in the form, so it outlasts the change of steps and is still there
 * after a failure or a step back. Sending creates or updates a tutor through the host's callbacks;
 * success opens the preview, failure returns to the form with a message. The host learns of the
 * outcome when the learner confirms or turns down the tutor, and gets the draft when the creator
 * unmounts.
 */
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { createIdempotencyKey } from "@/data/http";
import { AVATAR_BY_KEY, isAvatarKey } from "@/features/tutors/avatars";
import type { CustomPersona, CustomPersonaChange, NewCustomPersona } from "@/features/tutors/personasApi";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useWindowDeviceClass } from "@/theme/deviceClass";
import { spacing } from "@/theme/tokens";
import { animateLayout } from "@/ui/animateLayout";
import { Text } from "@/ui/controls/Text";
import { useLatest } from "@/ui/useLatest";
import { CreatorForm, type TutorDraft } from "./CreatorForm";
import { resolvePersonaCreatorErrorMessage } from "./creatorErrors";
import { GeneratedTutor } from "./GeneratedTutor";
import { TutorRing } from "./TutorRing";

export interface CustomPersonaCreatorProps {
  mode: "create" | "edit";
  /**
   * The tutor being changed. Its presence decides whether sending updates or creates, while the
   * mode decides labels and checks, so the two have to agree.
   */
  editingPersona: CustomPersona | null;
  /** the language that the learner learns */
  defaultLanguage: string;
  /** What was in the form when it was taken away. A call in front of it does that. */
  keptDraft?: TutorDraft;
  /**
   * Called on unmounting, which includes the switch to another tutor, with the text as typed.
   */
  onLeave?(draft: TutorDraft): void;
  /**
   * A rejected promise brings the form back with an error; nothing is thrown to the host.
   */
  onSubmit(data: NewCustomPersona, idempotencyKey: string): Promise<CustomPersona>;
  onUpdate(id: string, data: CustomPersonaChange, idempotencyKey: string): Promise<CustomPersona>;
  /** The learner takes this tutor. */
  onConfirm(tutor: CustomPersona): void;
  /** The learner does not want the tutor that was just made. */
  onDeletePending(id: string): void;
  onBack(): void;
}

/** Where learners describe a tutor of their own, and hear it before they take it. */
export function CustomPersonaCreator(props: CustomPersonaCreatorProps) {
  // Another tutor starts with a form of its own; what still comes for the one before finds nobody.
  return <Creator key={`${props.mode} ${props.editingPersona?.id}`} {...props} />;
}

type Step = "form" | "generating" | "preview";

function Creator({
  mode,
  editingPersona,
  defaultLanguage,
  keptDraft,
  onLeave,
  onSubmit,
  onUpdate,
  onConfirm,
  onDeletePending,
  onBack,
}: CustomPersonaCreatorProps) {
  const { t } = useMobileCoreI18n();
  const { isTabletUp } = useWindowDeviceClass();
  const [step, setStep] = useState<Step>("form");
  // Read on the first render only. A kept draft wins over the stored tutor, since it may hold
  // changes not yet sent.
  const [draft, setDraft] = useState<TutorDraft>(
    keptDraft ?? {
      name: editingPersona?.displayName ?? "",
      description: editingPersona?.styleDescription ?? "",
      avatarKey: editingPersona?.avatarKey ?? "liam",
    },
  );
  const latest = useLatest(() => onLeave?.(draft));
  // The clean-up calls the newest function, so the host gets the draft as last typed; a direct
  // closure over the draft would hand over the one from the first render.
  useEffect(() => () => latest.current(), [latest]);
  const [generated, setGenerated] = useState<CustomPersona | null>(null);
  const [error, setError] = useState("");

  const name = draft.name.trim();
  const styleDescription = draft.description.trim();
  const { avatarKey } = draft;
  // Blank text does not count. The face is checked only for a new tutor, because a change does not
  // send it.
  const canSubmit = name !== "" && styleDescription !== "" && (mode === "edit" || isAvatarKey(avatarKey));

  // The layout animation has to be requested before the state changes, as it applies to the next
  // layout.
  function go(next: Step) {
    if (isTabletUp) animateLayout();
    setStep(next);
  }

  function send() {
    // A new key for every attempt, so a second try after a failure is not taken for a repeat of
    // the first.
    const idempotencyKey = createIdempotencyKey();
    return editingPersona
      ? onUpdate(editingPersona.id, { name, styleDescription, forceRegenerate: true }, idempotencyKey)
      : onSubmit({ name, styleDescription, targetLanguage: defaultLanguage, avatarKey }, idempotencyKey);
  }

  async function submit() {
    if (!canSubmit) return;
    // Leaving the form at once also takes its button away, so a second press cannot send the draft
    // twice.
    go("generating");
    setError("");
    try {
      // The tutor is stored before the step changes, as the preview is shown only when there is
      // one.
      setGenerated(await send());
      go("preview");
    } catch (failure) {
      setError(resolvePersonaCreatorErrorMessage(failure, mode, t));
      go("form");
    }
  }

  if (step === "generating") {
    return (
      <View style={[styles.generating, isTabletUp ? styles.tall : styles.filling]}>
        <TutorRing isPulsing source={isAvatarKey(avatarKey) ? AVATAR_BY_KEY[avatarKey].url : null} />
        <Text accessibilityLiveRegion="polite" weight="semibold" align="center">
          {t(mode === "edit" ? "core_voice_updating_custom_mentor" : "core_voice_creating_custom_mentor")}
        </Text>
      </View>
    );
  }

  // The step alone is not enough: after a step back, the last tutor is still stored, and without a
  // tutor the form is shown.
  if (step === "preview" && generated) {
    return (
      <GeneratedTutor
        tutor={generated}
        language={defaultLanguage}
        confirmLabel={t(mode === "edit" ? "core_done" : "core_voice_confirm_and_use")}
        onBack={() => {
          // A changed tutor stays as it is; one that was just made makes room for the next attempt.
          if (mode === "create") onDeletePending(generated.id);
          go("form");
        }}
        onConfirm={() => {
          onConfirm(generated);
          // Leaves the creator at its form, should the host keep it mounted after the tutor is
          // taken.
          setStep("form");
        }}
      />
    );
  }

  return (
    <CreatorForm
      draft={draft}
      onChange={(change) => setDraft({ ...draft, ...change })}
      isEditing={mode === "edit"}
      canSubmit={canSubmit}
      error={error}
      onSubmit={submit}
      onCancel={onBack}
    />
  );
}

/**
 * The waiting screen fills a phone's page; on tablets a minimum height keeps it from shrinking to
 * the ring and its text.
 */
const styles = StyleSheet.create({
  generating: { alignItems: "center", justifyContent: "center", gap: spacing.lg, padding: spacing.lg },
  filling: { flex: 1 },
  tall: { minHeight: 360 },
});
