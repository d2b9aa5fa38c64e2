import { useNavigation } from "@react-navigation/native";
import { useState } from "react";
import { useStore } from "zustand";
import { getApiClientCachedSettingsSnapshot, isCancelled } from "@/data/http";
import { getResolvedLearningSpaceId } from "@/data/learningSpaceId";
import { showFailure } from "@/data/showFailure";
import { getUserSettings, updateUserSettings } from "@/data/userApi";
import { onLearningSpaceSwitch } from "@/features/me/learningSpaces/learningSpaces";
import type { MessageKey } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { showAlert } from "@/platform/alerts";
import { withFailureReport } from "@/services/diagnostics/withFailureReport";
import { ENGLISH_LEVELS, saveCachedUserSettings, type UserSettings } from "@/services/userSettings";
import { type ThemeMode, useTheme } from "@/theme/ThemeProvider";
import { createSettingsEditor } from "./settingsEditor";

export const PROFICIENCY_LEVELS = ["not_set", ...ENGLISH_LEVELS] as const;
export const TASK_INTENSITIES = ["", "light", "standard", "intense"] as const;
/** Each switch with what an absent value means. */
const SWITCHES = {
  autoAddOnArticleClick: false,
  highlightMasteredWordsInReading: false,
  showExampleSentenceTranslationInWordbook: true,
  showExampleSentenceTranslationInReview: true,
  reviewAutoPlay: true,
} as const;

export type SwitchName = keyof typeof SWITCHES;

const SAVE = {
  category: "api",
  errorCode: "API_SETTINGS_SAVE_FAILED",
  operation: "settings_save",
  screen: "MeSettings",
};

/** The settings on the screen, and the changes one can make; each is saved by itself. */
export function useSettings() {
  const { isFocused } = useNavigation();
  const { mode } = useTheme();
  const [editor] = useState(() =>
    createSettingsEditor({ theme: mode, ...getApiClientCachedSettingsSnapshot() }, updateUserSettings),
  );
  const settings = useStore(editor.shown);
  const texts = useMobileCoreI18n(settings.uiLocale || settings.effectiveUiLocale || "en");
  const { t } = texts;

  async function loadSettings() {
    try {
      editor.receive(await getUserSettings());
    } catch (error) {
      // Whoever has left the screen by now has no use for the news.
      if (!isFocused()) return;
      showFailure(t("core_load_failed"), error, t("core_failed_to_load_settings"));
    }
  }

  const save = (change: UserSettings, component?: keyof UserSettings, alsoShown?: UserSettings) =>
    withFailureReport({ ...SAVE, context: component && { component } }, () =>
      editor.change(change, alsoShown),
    );

  const alertOf = (message: MessageKey) => (error: unknown) =>
    showFailure(t("core_update_failed"), error, t(message));

  function handleThemeChange(theme: ThemeMode) {
    // The whole app follows the device copy, so it does not wait for the server either.
    void saveCachedUserSettings({ theme });
    save({ theme }, "theme").catch((error) => {
      if (!isCancelled(error)) void saveCachedUserSettings({ theme: editor.shown.getState().theme });
      alertOf("core_failed_to_update_settings")(error);
    });
  }

  /** Tells whether the server has taken it. */
  async function handleLocaleChange(key: "uiLocale" | "supportLocale", value: string): Promise<boolean> {
    const spaceId = getResolvedLearningSpaceId();
    try {
      await save({ [key]: value }, key);
    } catch (error) {
      alertOf("core_failed_to_update_locale")(error);
      return false;
    }
    // Who has a learning space with that language of explanations already goes on in it.
    if (getResolvedLearningSpaceId() !== spaceId) onLearningSpaceSwitch(getResolvedLearningSpaceId());
    return true;
  }

  function handleEnglishLevelChange(level: string) {
    const proficiencyLevel = level === "not_set" ? "" : level;
    const label = t(`english_level_${level}` as MessageKey);
    save({ proficiencyLevel }, "proficiencyLevel", { englishLevel: proficiencyLevel }).then(
      () => {
        // Nobody is held up by good news elsewhere, such as in a call.
        if (!isFocused()) return;
        showAlert(t("english_level_updated"), t("english_level_updated_message", { level: label }));
      },
      (error) => {
        if (isCancelled(error)) return;
        showAlert(t("english_level_update_failed"), t("english_level_update_failed_message"));
      },
    );
  }

  function handleTaskIntensityChange(value: string) {
    const taskIntensity = TASK_INTENSITIES.find((one) => one === value) ?? "";
    save({ taskIntensity }, "taskIntensity").catch(alertOf("core_failed_to_update_settings"));
  }

  const isOn = (name: SwitchName) => settings[name] ?? SWITCHES[name];

  function handleToggle(name: SwitchName) {
    save({ [name]: !isOn(name) }).catch(alertOf("core_failed_to_update_settings"));
  }

  const frontCard = settings.reviewFrontCard ?? "example";

  function handleFrontCardChange(reviewFrontCard: "word" | "example") {
    if (reviewFrontCard === frontCard) return;
    save({ reviewFrontCard }, "reviewFrontCard").catch((error) =>
      console.warn("update reviewFrontCard failed", error),
    );
  }

  return {
    settings,
    /** In the chosen language, without waiting for the server. */
    texts,
    isOn,
    frontCard,
    loadSettings,
    receive: editor.receive,
    handleThemeChange,
    handleLocaleChange,
    handleEnglishLevelChange,
    handleTaskIntensityChange,
    handleToggle,
    handleFrontCardChange,
  };
}

export type SettingsForm = ReturnType<typeof useSettings>;
