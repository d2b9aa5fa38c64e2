/*
 * Shows the speaking part of the plan, which has two modes: a course of lessons that starts now,
 * or free chat. The summary at the top and the controls below are both drawn from choice, and
 * every control writes back through choose, except the coach, who is picked through the separate
 * coach object. Topic, frequency, weak points and coach selection appear only in the "now" mode,
 * while the chat mode shows a hint instead.
 */
import Mic from "lucide-react-native/icons/mic";
import { StyleSheet, View } from "react-native";
import { PersonaAvatarImage } from "@/features/tutors/PersonaAvatarImage";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { Switch } from "@/ui/controls/Switch";
import { Text } from "@/ui/controls/Text";
import { TextField } from "@/ui/controls/TextField";
import { ChoiceRow } from "./ChoiceRow";
import { CoachChoice } from "./CoachChoice";
import { FREQUENCIES, labelOf } from "./choices";
import { GuideChips } from "./GuideChips";
import { GuidePlanAdjustment } from "./GuidePlanAdjustment";
import { PlanCard } from "./PlanCard";
import { lessonCountOf, TOPIC_MAX_LEN } from "./planChoice";
import type { Coach } from "./useCoach";
import type { PlanPartProps } from "./WordbookCard";

interface VoiceCardProps extends PlanPartProps {
  coach: Coach;
  /** What the lessons will be about besides; empty without any. */
  weakPoints: string[];
}

/**
 * With an active course, the warning in the summary goes away once the learner agrees to replace
 * it. The switch itself stays in the controls, so that they can take this back. Neither is shown
 * in chat mode.
 */
export function VoiceCard({ plan, choice, choose, disabled, coach, weakPoints }: VoiceCardProps) {
  const { t } = useMobileCoreI18n();
  const title = t("guide_plan_voice_title");
  // Any mode but "now" is treated as chat, so exactly one of the two rows is marked as chosen.
  const isNow = choice.voiceMode === "now";
  // Comes from the plan and not from the choice, so changing the frequency does not change the
  // number of lessons shown.
  const lessons = lessonCountOf(plan);
  // May be undefined for a number of days without a label. The summary filters it out, as it does
  // in chat mode, and then shows the coach's name without a separator.
  const frequency = labelOf(FREQUENCIES, choice.frequencyDays);
  // A topic of spaces counts as empty, just as the summary trims it before showing it. The text
  // field keeps the untrimmed value, so that a space can be typed between words. This matters only
  // in "now" mode, where it marks the adjustment as required; a chat needs no topic.
  const isMissingSomething = choice.topic.trim() === "" || coach.key === "" || coach.hasFailed;

  return (
    <PlanCard
      icon={Mic}
      tone="voice"
      title={title}
      amount={isNow ? t("guide_plan_voice_lessons", { n: lessons }) : undefined}
    >
      <View style={styles.summary}>
        <PersonaAvatarImage source={coach.avatar} accessibilityLabel={coach.name} style={styles.avatar} />
        <View style={styles.texts}>
          <Text weight="semibold" lineFactor={1.35} style={styles.topic}>
            {isNow ? choice.topic.trim() || t("express_topic_required") : t("guide_voice_mode_chat")}
          </Text>
          <Text size="sm" color="textSecondary">
            {[coach.name, isNow && frequency && t(frequency)].filter(Boolean).join(" · ")}
          </Text>
        </View>
      </View>
      {plan.voicePlan.hasActive && !choice.replacesCourse && isNow ? (
        <Text size="sm" color="warningText" lineFactor={1.4}>
          {t("guide_plan_voice_existing")}
        </Text>
      ) : null}
      <GuidePlanAdjustment label={title} required={isNow && isMissingSomething} disabled={disabled}>
        <View role="radiogroup" accessibilityLabel={title}>
          <ChoiceRow
            label={t("guide_voice_mode_now", { n: lessons })}
            isChosen={isNow}
            onPress={() => choose({ voiceMode: "now" })}
          />
          <ChoiceRow
            isParted
            label={t("guide_voice_mode_chat")}
            isChosen={!isNow}
            onPress={() => choose({ voiceMode: "chat" })}
          />
        </View>
        {isNow ? (
          <>
            <TextField
              label={t("guide_plan_voice_topic_label")}
              maxLength={TOPIC_MAX_LEN}
              value={choice.topic}
              onChangeText={(topic) => choose({ topic })}
            />
            <GuideChips
              label={title}
              options={FREQUENCIES.map(({ value, label }) => ({ value, label: t(label) }))}
              value={choice.frequencyDays}
              onPress={(frequencyDays) => choose({ frequencyDays })}
            />
            {weakPoints.length > 0 ? (
              <Text size="sm" color="textSecondary" lineFactor={1.45}>
                {t("guide_weak_ref", { items: weakPoints.join(" · ") })}
              </Text>
            ) : null}
            <Text size="sm" weight="semibold">
              {t("guide_plan_persona_label")}
            </Text>
            <CoachChoice coach={coach} disabled={disabled} />
            {plan.voicePlan.hasActive ? (
              <View style={styles.replace}>
                <Text size="sm" color="warningText" lineFactor={1.4} style={styles.texts}>
                  {`${t("guide_plan_voice_existing")} · ${t("guide_plan_voice_replace")}`}
                </Text>
                <Switch
                  label={t("guide_plan_voice_replace")}
                  value={choice.replacesCourse}
                  onValueChange={(replacesCourse) => choose({ replacesCourse })}
                />
              </View>
            ) : null}
          </>
        ) : (
          <Text size="sm" color="textSecondary" lineFactor={1.5}>
            {t("guide_voice_mode_chat_hint", { name: coach.name })}
          </Text>
        )}
      </GuidePlanAdjustment>
    </PlanCard>
  );
}

/**
 * The texts style is used twice: next to the avatar and next to the replace switch. Its flex of 1
 * lets the text wrap in the space left over, so neither neighbour is pushed out of the row.
 */
const styles = StyleSheet.create({
  summary: { flexDirection: "row", alignItems: "center", gap: 12 },
  avatar: { width: 40, height: 40, borderRadius: 20 },
  texts: { flex: 1, gap: 2 },
  topic: { fontSize: 15 },
  replace: { flexDirection: "row", alignItems: "center", gap: 12 },
});
