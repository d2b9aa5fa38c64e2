/*
 * Lets the learner pick a coach from a list that may still be loading or may have failed in part.
 * The `coach` object holds all the state and takes the choice and the retry; this component only
 * draws it.
 */
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { LiveView } from "@/platform/liveRegion";
import { AppButton } from "@/ui/controls/AppButton";
import { Text } from "@/ui/controls/Text";
import { GuideChips } from "./GuideChips";
import type { Coach } from "./useCoach";

/** Who gives the lessons. Those who are there already can be chosen while others are still on their way. */
export function CoachChoice({ coach, disabled }: { coach: Coach; disabled: boolean }) {
  const { t } = useMobileCoreI18n();
  // The three blocks have separate conditions, so a failure with two coaches loaded shows the
  // notice, the retry button and both chips. Without options there is no empty chip group.
  return (
    <>
      {coach.isLoading ? <Text color="textSecondary">{t("core_loading")}</Text> : null}
      {coach.hasFailed ? (
        <LiveView style={{ gap: 8 }}>
          <Text size="sm" color="dangerText">
            {t("assessment_error_generic")}
          </Text>
          <AppButton
            title={t("core_retry")}
            variant="secondary"
            disabled={disabled || coach.isFetching}
            onPress={coach.retry}
          />
        </LiveView>
      ) : null}
      {coach.options.length > 0 ? (
        <GuideChips
          label={t("guide_plan_persona_label")}
          options={coach.options.map(({ key, label }) => ({ value: key, label }))}
          value={coach.key}
          disabled={disabled}
          onPress={coach.choose}
        />
      ) : null}
    </>
  );
}
