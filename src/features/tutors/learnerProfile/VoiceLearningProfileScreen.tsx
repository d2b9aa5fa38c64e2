/*
 * Shows the profile that one tutor keeps of the learner and lets the learner change and save it.
 * The route may name a tutor; useSelectedPersonaKey settles which key is used, and Profile is
 * mounted anew for each key. Profile holds the form: the cards read its fields and hand changes
 * back through edit, and FormDrawer calls save. Nothing is sent before that, so leaving without
 * saving drops the edits.
 */
import { type RouteProp, useRoute } from "@react-navigation/native";
import { useEffect, useState } from "react";
import { StyleSheet } from "react-native";
import { useSelectedPersonaKey } from "@/features/tutors/queries";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { LiveView } from "@/platform/liveRegion";
import type { RootRoutes } from "@/routes";
import { spacing } from "@/theme/tokens";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import { PageContainer } from "@/ui/PageContainer";
import { useIsOpen } from "@/ui/useIsOpen";
import { FormDrawer } from "./FormDrawer";
import { MemoryCard } from "./MemoryCard";
import { PortraitCard } from "./PortraitCard";
import { CARD_OVER_BAND, ProfileBand } from "./ProfileBand";
import { ConversationCard, FeedbackCard, GoalsCard, IdentityCard, SelfIntroCard } from "./ProfileCards";
import { profileOf } from "./profileForm";
import { useSavedForm } from "./savedForm";

const SAVED_FLASH_MS = 2000;

/** How one tutor teaches the learner, and what it remembers of them. */
export function VoiceLearningProfileScreen() {
  const { params } = useRoute<RouteProp<RootRoutes, "VoiceLearningProfile">>();
  const { personaKey } = useSelectedPersonaKey(params?.personaKey);
  // Another tutor has a form of its own: nothing that is known to the one is saved to the other.
  return <Profile key={personaKey} personaKey={personaKey} />;
}

function Profile({ personaKey }: { personaKey: string }) {
  const { t, locale } = useMobileCoreI18n();
  const isOpen = useIsOpen();
  // useSavedForm keeps the services of its first render, so the new object that profileOf returns
  // on later renders is ignored; the key on Profile is what ties a form to another tutor. While
  // personaKey is empty nothing is loaded, and isLoading stays true from the start, so the spinner
  // shows.
  const form = useSavedForm(profileOf(personaKey), locale, personaKey !== "");
  const { fields, edit } = form;
  const [isJustSaved, setIsJustSaved] = useState(false);

  // The saved label goes after 2000 ms. The cleanup stops the timer when the screen is unmounted
  // first.
  useEffect(() => {
    if (!isJustSaved) return;
    const timer = setTimeout(() => setIsJustSaved(false), SAVED_FLASH_MS);
    return () => clearTimeout(timer);
  }, [isJustSaved]);

  async function save() {
    // False means that the request failed, or that the learner typed something during the save
    // which still has to be stored. Neither may be announced as saved.
    const isAllSaved = await form.save();
    // isOpen is a ref, read only after the wait, so it tells the state at this moment and not the
    // one when save began.
    if (isAllSaved && isOpen.current) setIsJustSaved(true);
  }

  return (
    <FormDrawer
      isTall
      title={t("voice_profile_title")}
      loadFailed={t("core_voice_profile_load_failed")}
      form={form}
      saveLabel={t("voice_profile_save")}
      saveFailed={t("voice_profile_save_error")}
      savedLabel={isJustSaved ? t("voice_profile_saved") : undefined}
      onSave={save}
    >
      {!fields || form.isLoading ? (
        <LiveView style={styles.waiting}>
          <Spinner size="large" />
          <Text size="sm" color="gray500">
            {t("core_voice_profile_loading")}
          </Text>
        </LiveView>
      ) : (
        <>
          <ProfileBand personaKey={personaKey} />
          <PageContainer inset style={styles.page}>
            <IdentityCard fields={fields} edit={edit} />
            <SelfIntroCard selfIntro={fields.self_intro} />
            <GoalsCard fields={fields} edit={edit} />
            <ConversationCard fields={fields} edit={edit} />
            <FeedbackCard fields={fields} edit={edit} />
            <PortraitCard portrait={fields.learner_portrait} personaKey={personaKey} />
            <MemoryCard topics={fields.topics} weakItems={fields.weakItems} />
          </PageContainer>
        </>
      )}
    </FormDrawer>
  );
}

const styles = StyleSheet.create({
  waiting: { flex: 1, minHeight: 260, alignItems: "center", justifyContent: "center", gap: spacing.md },
  page: { marginTop: -CARD_OVER_BAND, paddingBottom: 40, gap: 12 },
});
