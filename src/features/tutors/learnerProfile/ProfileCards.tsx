import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { PUBLIC_SUPPORT_LOCALE_OPTIONS } from "@/i18n/locales";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { spacing, typography } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { Text } from "@/ui/controls/Text";
import { TextField } from "@/ui/controls/TextField";
import { TextInput } from "@/ui/controls/TextInput";
import { BottomSheetSelect } from "@/ui/sheets/BottomSheetSelect";
import { ChipGroup } from "./ChipGroup";
import type { ProfileForm } from "./profileForm";

interface CardProps {
  fields: ProfileForm;
  edit: (change: Partial<ProfileForm>) => void;
}

const LEVELS = ["a1", "a2", "b1", "b2", "c1", "c2"] as const;

export function IdentityCard({ fields, edit }: CardProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  const name = t("voice_profile_learner_name");
  return (
    <AppCard style={styles.rows}>
      <View style={styles.row}>
        <Text weight="medium">{name}</Text>
        <TextInput
          value={fields.learner_display_name ?? ""}
          onChangeText={(learner_display_name) => edit({ learner_display_name })}
          accessibilityLabel={name}
          style={styles.name}
        />
      </View>
      {fields.agent_display_name ? (
        <View style={[styles.row, styles.divided]}>
          <Text weight="medium">{t("voice_profile_agent_name")}</Text>
          <Text color="gray500" numberOfLines={1} align="right" style={styles.value}>
            {fields.agent_display_name}
          </Text>
        </View>
      ) : null}
      <View style={styles.divided}>
        <BottomSheetSelect
          variant="inline"
          label={t("settings_english_level")}
          inlineLabel={t("settings_english_level")}
          options={LEVELS.map((level) => ({ value: level, label: t(`english_level_${level}`) }))}
          value={fields.level}
          onSelect={(level) => edit({ level })}
          placeholder={t("english_level_not_set")}
        />
      </View>
    </AppCard>
  );
}

/** Written on a screen of its own, since all tutors share it. */
export function SelfIntroCard({ selfIntro }: { selfIntro?: string }) {
  const { t } = useMobileCoreI18n();
  const path = `${t("nav_me")} › ${t("settings_about_me")}`;
  return (
    <AppCard style={plain.texts}>
      <Title>{t("profile_self_intro")}</Title>
      {selfIntro ? (
        <Text lineFactor={1.5}>{selfIntro}</Text>
      ) : (
        <Text size="sm" color="gray500" lineFactor={1.5}>
          {t("about_me_empty_hint", { path })}
        </Text>
      )}
      <Note>{t("about_me_readonly_hint", { path })}</Note>
    </AppCard>
  );
}

export function GoalsCard({ fields, edit }: CardProps) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  return (
    <AppCard style={plain.texts}>
      <Title>{t("voice_profile_goals")}</Title>
      <TextField
        multiline
        value={fields.goals}
        onChangeText={(goals) => edit({ goals })}
        accessibilityLabel={t("voice_profile_goals")}
        boxStyle={styles.goals}
        style={plain.goalsText}
      />
      {fields.goals_source === "guide" ? <Note>{t("voice_profile_goals_from_guide")}</Note> : null}
    </AppCard>
  );
}

export function ConversationCard({ fields, edit }: CardProps) {
  const { t } = useMobileCoreI18n();
  const offered = fields.supportedCommunicationLanguages;
  return (
    <AppCard style={plain.rows}>
      <BottomSheetSelect
        variant="inline"
        label={t("voice_profile_comm_language")}
        inlineLabel={t("voice_profile_comm_language")}
        options={PUBLIC_SUPPORT_LOCALE_OPTIONS.filter(({ value }) => offered.includes(value))}
        value={fields.communication_language}
        onSelect={(communication_language) => edit({ communication_language })}
      />
      <Note>{t("voice_profile_comm_language_desc")}</Note>
      <Choice title={t("voice_profile_speech_rate")}>
        <ChipGroup
          label={t("voice_profile_speech_rate")}
          options={[
            { value: "slow", label: t("voice_profile_speech_slow") },
            { value: "normal", label: t("voice_profile_speech_normal") },
            { value: "fast", label: t("voice_profile_speech_fast") },
          ]}
          value={fields.speech_rate}
          onChange={(speech_rate) => edit({ speech_rate })}
        />
      </Choice>
      <Choice title={t("voice_profile_teaching_style")} description={t("voice_profile_teaching_style_desc")}>
        <ChipGroup
          label={t("voice_profile_teaching_style")}
          options={[
            { value: "lenient", label: t("voice_profile_teaching_lenient") },
            { value: "balanced", label: t("voice_profile_teaching_balanced") },
            { value: "strict", label: t("voice_profile_teaching_strict") },
          ]}
          value={fields.teaching_style}
          onChange={(teaching_style) => edit({ teaching_style })}
        />
      </Choice>
    </AppCard>
  );
}

export function FeedbackCard({ fields, edit }: CardProps) {
  const { t } = useMobileCoreI18n();
  return (
    <AppCard style={plain.rows}>
      <BottomSheetSelect
        variant="inline"
        label={t("voice_profile_feedback_language")}
        inlineLabel={t("voice_profile_feedback_language")}
        options={[...PUBLIC_SUPPORT_LOCALE_OPTIONS]}
        value={fields.feedback_locale}
        onSelect={(feedback_locale) => edit({ feedback_locale })}
      />
      <Note>{t("voice_profile_feedback_language_desc")}</Note>
      <Choice title={t("voice_profile_feedback_style")} description={t("voice_profile_feedback_style_desc")}>
        <ChipGroup
          label={t("voice_profile_feedback_style")}
          options={[
            { value: "concise", label: t("voice_profile_feedback_concise") },
            { value: "balanced", label: t("voice_profile_feedback_balanced") },
            { value: "detailed", label: t("voice_profile_feedback_detailed") },
          ]}
          value={fields.feedback_style}
          onChange={(feedback_style) => edit({ feedback_style })}
        />
      </Choice>
    </AppCard>
  );
}

interface ChoiceProps {
  title: string;
  description?: string;
  children: ReactNode;
}

function Choice({ title, description, children }: ChoiceProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <View style={[styles.divided, plain.choice]}>
      <Text weight="medium">{title}</Text>
      {description ? <Note>{description}</Note> : null}
      {children}
    </View>
  );
}

const Title = ({ children }: { children: string }) => (
  <Text weight="semibold" accessibilityRole="header">
    {children}
  </Text>
);

const Note = ({ children }: { children: string }) => (
  <Text size="xs" color="gray500" lineFactor={1.4}>
    {children}
  </Text>
);

const plain = StyleSheet.create({
  texts: { gap: spacing.sm },
  rows: { paddingTop: 0 },
  choice: { marginTop: spacing.md, paddingTop: spacing.md, gap: 2 },
  goalsText: { minHeight: 48, lineHeight: 24 },
});

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    rows: { paddingVertical: 0 },
    row: { minHeight: 54, flexDirection: "row", alignItems: "center", gap: spacing.md },
    divided: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
    value: { flex: 1 },
    name: {
      flex: 1,
      minWidth: 0,
      alignSelf: "stretch",
      textAlign: "right",
      fontWeight: typography.fontWeight.bold,
    },
    goals: { backgroundColor: colors.surfaceSunken },
  });
