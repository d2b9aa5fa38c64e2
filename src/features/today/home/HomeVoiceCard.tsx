/*
 * Joins the tutor's state, the voice channel and the plan's progress into the hero at the top of
 * Home. The chosen channel goes into useTutorHero, and the persona key that comes out feeds the
 * voice entry, the plan progress and the drawer, so these hooks must keep their order. Pressing
 * the main button starts a conversation in the mode that belongs to the channel. The pill and the
 * feedback banner lead to other routes, and the drawer for changing the tutor is opened by local
 * state.
 */
import type { NavigationProp } from "@react-navigation/native";
import Headphones from "lucide-react-native/icons/headphones";
import MessageCircle from "lucide-react-native/icons/message-circle";
import { type ReactNode, useState } from "react";
import { captureProductEvent } from "@/analytics/session";
import { channelToMode, useVoiceChannelPref } from "@/features/tutors/channelPreference";
import { useCustomPersonas, useVoicePersonas } from "@/features/tutors/queries";
import { useVoiceEntry } from "@/features/tutors/useVoiceEntry";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { RootRoutes } from "@/routes";
import { useTheme } from "@/theme/ThemeProvider";
import { latePart } from "@/ui/latePart";
import { PageContainer } from "@/ui/PageContainer";
import { FeedbackBanner } from "./FeedbackBanner";
import { HeroChannelSelector } from "./HeroChannelSelector";
import { HeroPlanPill } from "./HeroPlanPill";
import { HomeHero } from "./HomeHero";
import { resolveTodayVoiceCtaKey } from "./heroStates";
import { useGreeting } from "./useGreeting";
import { useLearnerLanguages } from "./useLearnerLanguages";
import { usePlanProgress } from "./usePlanProgress";
import { useTutorHero } from "./useTutorHero";

interface HomeVoiceCardProps {
  /**
   * Just navigate is called in this component, but the object as a whole is passed on to
   * useVoiceEntry, so both methods have to be there.
   */
  navigation: Pick<NavigationProp<RootRoutes>, "navigate" | "isFocused">;
  streakChip?: ReactNode;
  onHeroHeightChange?: (height: number) => void;
}

/**
 * The drawer's module is named in a dynamic import, so it is not evaluated together with this one.
 * The second function reads from the drawer's props whether it is wanted.
 */
const TutorSwitchDrawer = latePart(
  async () => (await import("@/features/tutors/tutorSwitch/TutorSwitchDrawer")).TutorSwitchDrawer,
  ({ visible }) => visible,
);

/** The learner's tutor at the top of Home, with what the day holds for the two and the way into it. */
export function HomeVoiceCard({ navigation, streakChip, onHeroHeightChange }: HomeVoiceCardProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const { greeting, name } = useGreeting();
  const { channel, selectChannel } = useVoiceChannelPref();
  const hero = useTutorHero(channel);
  const languages = useLearnerLanguages();
  // Until a query has data its list is empty, so the drawer gets arrays in any case.
  const personas = useVoicePersonas().data ?? [];
  const customPersonas = useCustomPersonas().data ?? [];
  const [isChoosing, setIsChoosing] = useState(false);
  const { startVoice, isStarting } = useVoiceEntry({ navigation, personaKey: hero.personaKey });
  const planProgress = usePlanProgress(hero.personaKey, hero.activePlan);
  // While this holds, the main button is disabled and the channel selector is left out, so the
  // channel cannot be switched from here before the hero is known.
  const isLoading = hero.state === "loading";
  const isCall = channel === "call";
  // An empty persona key becomes undefined, so the routes opened below get no tutor rather than an
  // empty key.
  const tutor = { personaKey: hero.personaKey || undefined };
  const ChannelIcon = isCall ? Headphones : MessageCircle;

  // The avatar and the switch button share this handler, so a press on either is recorded under
  // the same target before the drawer opens.
  function changeTutor() {
    captureProductEvent({ name: "ui_click", properties: { target: "persona_switch" } });
    setIsChoosing(true);
  }

  return (
    <>
      <HomeHero
        greeting={greeting}
        userName={name}
        titleLines={hero.titleLines}
        subtitle={hero.subtitle}
        subtitleDone={hero.state === "done"}
        avatarSource={hero.figure}
        avatarName={hero.tutorName}
        avatarLabel={t("core_voice_change_mentor_label")}
        onPressAvatar={changeTutor}
        switchLabel={t("core_voice_change_mentor_label")}
        onPressSwitch={changeTutor}
        ctaLabel={t(resolveTodayVoiceCtaKey(hero.state, channel))}
        ctaIcon={<ChannelIcon size={16} strokeWidth={2.4} color={colors.homeHeroCtaText} />}
        ctaBusy={isStarting}
        ctaDisabled={isLoading}
        ctaAnalyticsTarget={isCall ? "voice_entry" : undefined}
        onPressCta={() => startVoice(channelToMode(channel))}
        channelButton={isLoading ? null : <HeroChannelSelector channel={channel} onSelect={selectChannel} />}
        contentLoading={isLoading}
        heroPill={
          planProgress && (
            <HeroPlanPill {...planProgress} onPress={() => navigation.navigate("LearningPlan", tutor)} />
          )
        }
        streakChip={streakChip}
        onHeightChange={onHeroHeightChange}
      />
      <PageContainer inset>
        <FeedbackBanner
          {...hero.feedback}
          onPress={() => navigation.navigate("VoiceHistory", { ...tutor, initialTab: "summaries" })}
        />
      </PageContainer>
      <TutorSwitchDrawer
        visible={isChoosing}
        onClose={() => setIsChoosing(false)}
        personaKey={hero.personaKey}
        personas={personas}
        customPersonas={customPersonas}
        {...languages}
      />
    </>
  );
}
