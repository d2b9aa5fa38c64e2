import { useNavigation } from "@react-navigation/native";
import Bug from "lucide-react-native/icons/bug";
import ChevronRight from "lucide-react-native/icons/chevron-right";
import { StyleSheet, View } from "react-native";
import { isFeatureEnabled, toLabFeatureFlagMap, useFeatureFlagsQuery } from "@/data/featureFlags";
import { useDevAccess } from "@/features/devtools/devAccess";
import { VersionFooter } from "@/features/devtools/VersionFooter";
import type { MessageKey } from "@/i18n/messages";
import { useTheme } from "@/theme/ThemeProvider";
import { spacing } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { Section } from "@/ui/controls/Section";
import { SettingsItem } from "@/ui/controls/SettingsItem";
import { Switch } from "@/ui/controls/Switch";
import { Text } from "@/ui/controls/Text";
import { Screen } from "@/ui/Screen";
import { AccountSection } from "./AccountSection";
import { ChoiceItem } from "./ChoiceItem";
import { FrontCardSegment } from "./FrontCardSegment";
import { LearningSpacesSection } from "./LearningSpacesSection";
import { ThemeSegment } from "./ThemeSegment";
import {
  PROFICIENCY_LEVELS,
  type SettingsForm,
  type SwitchName,
  TASK_INTENSITIES,
  useSettings,
} from "./useSettings";

export function MeSettingsScreen() {
  const form = useSettings();
  const { t } = form.texts;

  return (
    <Screen scroll column contentStyle={styles.page}>
      <Section title={t("settings_appearance")}>
        <ThemeSegment value={form.settings.theme} onChange={form.handleThemeChange} t={t} />
      </Section>
      <Section title={t("settings_language")}>
        <AppCard style={styles.rows}>
          <LearningSpacesSection form={form} />
        </AppCard>
      </Section>
      <Section title={t("settings_my_learning")}>
        <AppCard style={styles.rows}>
          <LevelItem form={form} />
          <IntensityItem form={form} />
          <GuideItem form={form} />
        </AppCard>
      </Section>
      <Section title={t("settings_article_reading")}>
        <AppCard style={styles.rows}>
          <SwitchItem form={form} name="autoAddOnArticleClick" text="settings_auto_add_click" isFirst />
          <SwitchItem
            form={form}
            name="highlightMasteredWordsInReading"
            text="settings_highlight_mastered_words"
          />
        </AppCard>
      </Section>
      <Section title={t("settings_review")}>
        <AppCard style={styles.rows}>
          <SwitchItem
            form={form}
            name="showExampleSentenceTranslationInWordbook"
            text="settings_show_example_translation_word_detail"
            isFirst
          />
          <SwitchItem
            form={form}
            name="showExampleSentenceTranslationInReview"
            text="settings_show_example_translation_review"
          />
          <SettingsItem
            title={t("settings_review_front_card")}
            description={t("settings_review_front_card_desc")}
            showDivider
            footer={<FrontCardSegment value={form.frontCard} onChange={form.handleFrontCardChange} t={t} />}
          />
          <SwitchItem form={form} name="reviewAutoPlay" text="settings_review_autoplay" />
        </AppCard>
      </Section>
      <DeveloperSection />
      <AppCard style={styles.rows}>
        <AccountSection texts={form.texts} />
      </AppCard>
      <VersionFooter />
    </Screen>
  );
}

function LevelItem({ form: { settings, texts, handleEnglishLevelChange } }: { form: SettingsForm }) {
  const { t } = texts;
  return (
    <ChoiceItem
      title={t("settings_english_level")}
      description={t("settings_english_level_row_desc")}
      options={PROFICIENCY_LEVELS.map((level) => ({
        value: level,
        label: t(`english_level_${level}`),
        description: t(`english_level_${level}_desc`),
      }))}
      value={settings.proficiencyLevel || settings.englishLevel || "not_set"}
      onSelect={handleEnglishLevelChange}
    />
  );
}

function IntensityItem({ form: { settings, texts, handleTaskIntensityChange } }: { form: SettingsForm }) {
  const { t } = texts;
  const { taskIntensity = "", resolvedTaskIntensity } = settings;
  const applied = TASK_INTENSITIES.find((one) => one && one === resolvedTaskIntensity) || "standard";
  return (
    <ChoiceItem
      title={t("settings_task_intensity")}
      description={
        taskIntensity
          ? t("settings_task_intensity_desc")
          : t("settings_task_intensity_auto_desc", {
              level: t(`settings_task_intensity_${applied}`),
            })
      }
      options={TASK_INTENSITIES.map((intensity) => ({
        value: intensity,
        label: t(`settings_task_intensity_${intensity || "auto"}`),
      }))}
      value={taskIntensity}
      onSelect={handleTaskIntensityChange}
      showDivider
    />
  );
}

function GuideItem({ form: { settings, texts } }: { form: SettingsForm }) {
  const flags = toLabFeatureFlagMap(useFeatureFlagsQuery().data);
  if (settings.guideStatus !== "done" || !isFeatureEnabled(flags, "guide")) return null;
  return (
    <SettingsItem
      title={texts.t("settings_guide_row")}
      description={texts.t("settings_guide_row_desc")}
      showDivider
      rightElement={
        <Text size="sm" color="textSecondary">
          {texts.t("settings_guide_done")}
        </Text>
      }
    />
  );
}

interface SwitchItemProps {
  form: SettingsForm;
  name: SwitchName;
  text:
    | "settings_auto_add_click"
    | "settings_highlight_mastered_words"
    | "settings_show_example_translation_word_detail"
    | "settings_show_example_translation_review"
    | "settings_review_autoplay";
  isFirst?: boolean;
}

function SwitchItem({ form, name, text, isFirst = false }: SwitchItemProps) {
  const { t } = form.texts;
  return (
    <SettingsItem
      title={t(text)}
      description={t(`${text}_desc` satisfies MessageKey)}
      showDivider={!isFirst}
      rightElement={
        <Switch label={t(text)} value={form.isOn(name)} onValueChange={() => form.handleToggle(name)} />
      }
    />
  );
}

function DeveloperSection() {
  const { colors } = useTheme();
  const { navigate } = useNavigation();
  if (!useDevAccess().enabled) return null;
  return (
    <Section title="开发者工具">
      <AppCard style={styles.rows}>
        <SettingsItem
          title="Debug 面板"
          description="错误日志、通信事件、语音 Prompt、推送测试与界面预览"
          onPress={() => navigate("Debug")}
          rightElement={
            <View style={styles.icons}>
              <Bug size={20} color={colors.accent} />
              <ChevronRight size={18} color={colors.textTertiary} />
            </View>
          }
        />
      </AppCard>
    </Section>
  );
}

const styles = StyleSheet.create({
  page: { gap: spacing.md, paddingTop: spacing.md, paddingBottom: 2 * spacing.xl },
  rows: { paddingVertical: spacing.xs },
  icons: { flexDirection: "row", alignItems: "center", gap: spacing.xs },
});
