/*
 * Runs the guide as one screen whose content follows the state that useGuide returns. Three gates
 * come first, in order: the feature flag, the learning language and whether the guide was already
 * done, each ending in a notice with a way home. After them a waiting card stands until loading is
 * "ready". Then the current step is drawn inside StepIn, under a head with progress and error. The
 * steps receive the same guide object and change it through its methods, so the step, the error
 * and the choices live there and not here.
 */
import { useNavigation } from "@react-navigation/native";
import type { NativeStackNavigationProp } from "@react-navigation/native-stack";
import { useEffect, useRef } from "react";
import { type ScrollView, StyleSheet, View } from "react-native";
import { isFeatureEnabled, toLabFeatureFlagMap, useFeatureFlagsQuery } from "@/data/featureFlags";
import { useCachedSettings } from "@/data/useCachedSettings";
import type { MessageKey } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { LiveView } from "@/platform/liveRegion";
import type { RootRoutes } from "@/routes";
import { LAYOUT_MAX_WIDTHS } from "@/theme/deviceClass";
import { spacing } from "@/theme/tokens";
import { AppButton } from "@/ui/controls/AppButton";
import { AppCard } from "@/ui/controls/AppCard";
import { Text } from "@/ui/controls/Text";
import { OrvoPicture } from "@/ui/drawings/OrvoPicture";
import { Screen } from "@/ui/Screen";
import { DoneStep } from "./DoneStep";
import { GoalStep } from "./GoalStep";
import { LevelStep } from "./LevelStep";
import { ORVO_HEIGHT, ORVO_RIGHT } from "./OrvoAtCard";
import { PlanFooter } from "./PlanFooter";
import { PlanStep } from "./PlanStep";
import { StepIn } from "./StepIn";
import { StepProgress } from "./StepProgress";
import { type Guide, type GuideStep, useGuide } from "./useGuide";

/**
 * The order matters, because positions in this list drive two things: StepIn compares them to pick
 * the side a step slides in from, and StepHead adds 1 to get the number shown. "level" is at index
 * 1, so it shows as step 2.
 */
const STEPS: GuideStep[] = ["goal", "level", "plan", "done"];

/** Leads a new learner from what they want to a plan that is set up for them. */
export function GuideScreen() {
  // popTo goes back to a "Main" that is already in the stack instead of pushing a second one on
  // top of the guide.
  const { popTo } = useNavigation<NativeStackNavigationProp<RootRoutes, "Guide">>();
  const flags = useFeatureFlagsQuery();
  const { learningLanguage, supportLocale } = useCachedSettings();
  const guide = useGuide();
  const { step, loading, error } = guide;
  // Filled only while the step page is mounted. During a notice or the waiting card it is null,
  // which is why both effects below use optional chaining.
  const scroll = useRef<ScrollView>(null);
  // The scroll view stays mounted between steps, so without this a new step would open at the
  // offset where the last one was left. The jump is not animated, as the content is a different
  // one anyway.
  useEffect(() => scroll.current?.scrollTo({ y: 0, animated: false }), [step]);
  // Runs when the error changes; clearing it leaves the scroll position alone.
  useEffect(() => {
    // It stands above the step, far from the button that was pressed.
    if (error) scroll.current?.scrollTo({ y: 0 });
  }, [error]);
  const goHome = () => popTo("Main");

  // These returns have to stay below all the hooks above, since React needs the same hooks to run
  // in each render.
  if (!isFeatureEnabled(toLabFeatureFlagMap(flags.data), "guide")) {
    return <Notice title="guide_title" text="guide_unavailable" onGoHome={goHome} />;
  }
  // A missing or empty learning language counts as "en" and passes; another value such as "ja"
  // ends here.
  if ((learningLanguage || "en") !== "en") {
    return <Notice title="guide_title" text="guide_unsupported_language" onGoHome={goHome} />;
  }
  if (guide.isAlreadyDone) {
    return <Notice title="guide_already_done_title" text="guide_already_done_desc" onGoHome={goHome} />;
  }
  // Covers both loading and failure; Waiting tells the two apart. The steps below therefore render
  // only once loading is "ready".
  if (loading !== "ready") return <Waiting guide={guide} />;

  return (
    <Screen
      scroll={{ ref: scroll }}
      column={LAYOUT_MAX_WIDTHS.sheetNarrow}
      contentStyle={styles.page}
      bleed={step === "plan" ? ["bottom"] : []}
      footer={step === "plan" ? <PlanFooter guide={guide} /> : undefined}
    >
      {step === "done" ? null : <StepHead guide={guide} />}
      <StepIn place={STEPS.indexOf(step)}>
        {step === "goal" ? <GoalStep guide={guide} supportLocale={supportLocale} /> : null}
        {step === "level" ? <LevelStep guide={guide} /> : null}
        {step === "plan" ? <PlanStep guide={guide} /> : null}
        {step === "done" && guide.result ? (
          <DoneStep
            result={guide.result}
            dailyGoal={guide.choice?.dailyGoal ?? 0}
            coach={guide.coach}
            onGoHome={goHome}
          />
        ) : null}
      </StepIn>
    </Screen>
  );
}

/**
 * Not used for "done": that has index 3, so it would show step 4 while StepProgress has three
 * bars. The LiveView stays mounted even without an error, so that a message appears as a change
 * inside a region that already exists and can be announced.
 */
function StepHead({ guide: { step, error } }: { guide: Guide }) {
  const { locale } = useMobileCoreI18n();
  const isPlan = step === "plan";
  return (
    <View style={step === "goal" && styles.besideOrvo}>
      <StepProgress step={STEPS.indexOf(step) + 1} />
      {isPlan ? (
        <View style={styles.sticker}>
          <OrvoPicture name="summit" size={locale.startsWith("zh") ? 90 : 98} />
        </View>
      ) : null}
      <LiveView accessibilityLiveRegion="assertive">
        {error ? (
          <Text
            size="sm"
            color="dangerText"
            lineFactor={1.45}
            style={[styles.error, isPlan && styles.besideSticker]}
          >
            {error}
          </Text>
        ) : null}
      </LiveView>
    </View>
  );
}

/** A card that holds the place of the step, so that coming back from a test moves little. */
function Waiting({ guide: { loading, retry } }: { guide: Guide }) {
  const { t } = useMobileCoreI18n();
  // A retry button is offered only after a failure; in the other waiting states the card shows
  // just the loading text.
  const hasFailed = loading === "failed";
  return (
    <Screen column={640} contentStyle={styles.waitingPage}>
      <AppCard style={styles.waiting} accessibilityLiveRegion="polite">
        <Text color="textSecondary" align="center" lineFactor={1.45}>
          {t(hasFailed ? "assessment_error_generic" : "core_loading")}
        </Text>
        {hasFailed ? <AppButton title={t("core_retry")} onPress={retry} /> : null}
      </AppCard>
    </Screen>
  );
}

interface NoticeProps {
  title: MessageKey;
  text: MessageKey;
  onGoHome: () => void;
}

function Notice({ title, text, onGoHome }: NoticeProps) {
  const { t } = useMobileCoreI18n();
  return (
    <Screen scroll column={LAYOUT_MAX_WIDTHS.sheetNarrow} contentStyle={styles.noticePage}>
      <AppCard style={styles.notice}>
        <Text size="lg" weight="bold" accessibilityRole="header">
          {t(title)}
        </Text>
        <Text color="textSecondary" lineFactor={1.5}>
          {t(text)}
        </Text>
        <AppButton title={t("guide_done_go_home")} onPress={onGoHome} />
      </AppCard>
    </Screen>
  );
}

/**
 * In besideOrvo, 128 repeats the mascot's WIDTH from OrvoAtCard, so the right padding is 20 + 128
 * = 148 and the head's text stays clear of him. Change both together. The sticker is taken out of
 * the layout by its absolute position, so besideSticker reserves 100 for a picture of 90 or 98.
 */
const styles = StyleSheet.create({
  page: { gap: spacing.md, paddingTop: spacing.md, paddingBottom: spacing.lg },
  error: { marginTop: 12 },
  besideOrvo: {
    minHeight: ORVO_HEIGHT,
    justifyContent: "flex-end",
    paddingRight: ORVO_RIGHT + 128,
  },
  sticker: { position: "absolute", top: 0, right: 0 },
  besideSticker: { paddingRight: 100 },
  waitingPage: { paddingTop: 82, paddingBottom: spacing.md },
  waiting: { flex: 1, gap: spacing.md, justifyContent: "center" },
  noticePage: { justifyContent: "center", paddingVertical: spacing.lg },
  notice: { gap: spacing.md, padding: 20 },
});
