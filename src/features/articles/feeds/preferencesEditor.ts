import { createStore } from "zustand/vanilla";
import type { MessageKey } from "@/i18n/messages";
import { withFailureReport } from "@/services/diagnostics/withFailureReport";
import type { RecommendChoices, RecommendPreferences } from "./feedsApi";

export const PRESET_LENGTHS = [80, 200, 350];
const MAX_LENGTH = 500;

interface PreferencesForm {
  preferences?: RecommendPreferences;
  /** The wanted length as it is typed; null while one of the offered lengths is chosen. */
  customLength: string | null;
  isLoading: boolean;
  isSaving: boolean;
  /** The server has them already: only the feeds could not be refreshed yet. */
  isStored: boolean;
  failure?: { text: MessageKey; error?: unknown };
}

interface Services {
  /** What the app knows from before. */
  known?: RecommendPreferences;
  load: () => Promise<RecommendPreferences>;
  store: (preferences: RecommendPreferences) => Promise<RecommendPreferences>;
  /** Called with each answer of the server. */
  remember: (preferences: RecommendPreferences) => void;
  /** Brings what follows from the preferences up to date. */
  refresh: () => Promise<void>;
}

const SAVE = {
  category: "api",
  errorCode: "RECOMMEND_PREFS_SAVE_FAILED",
  operation: "recommend_prefs_save",
  screen: "RecommendationSettings",
};

const customLengthOf = ({ preferredArticleLength: length }: RecommendPreferences) =>
  length > 0 && !PRESET_LENGTHS.includes(length) ? String(length) : null;

/** The preferences of one opening of their sheet: shown from what is known, changed freely, stored on request. */
export function createPreferencesEditor({ known, load, store, remember, refresh }: Services) {
  const form = createStore<PreferencesForm>(() => ({
    preferences: known,
    customLength: known ? customLengthOf(known) : null,
    isLoading: !known,
    isSaving: false,
    isStored: false,
  }));
  /** From the learner's first touch on, and after the end, the server's answer comes too late. */
  let isTouched = false;
  const touch = () => {
    isTouched = true;
  };

  function updateLocalPrefs(patch: Partial<RecommendChoices>) {
    touch();
    const { preferences } = form.getState();
    form.setState({ isStored: false, preferences: preferences && { ...preferences, ...patch } });
  }

  async function open() {
    form.setState({ isLoading: !form.getState().preferences, failure: undefined });
    try {
      const preferences = await load();
      if (isTouched) return;
      remember(preferences);
      form.setState({ preferences, customLength: customLengthOf(preferences) });
    } catch (error) {
      if (!known) form.setState({ failure: { text: "recommend_pref_load_failed", error } });
    } finally {
      form.setState({ isLoading: false });
    }
  }

  /** Whether all is done. */
  async function save(): Promise<boolean> {
    const { preferences, customLength, isStored } = form.getState();
    if (!preferences) return false;
    touch();
    form.setState({ isSaving: true, failure: undefined });
    try {
      if (!isStored) {
        const length = customLength === null ? preferences.preferredArticleLength : Number(customLength);
        const preferredArticleLength = Math.min(MAX_LENGTH, Math.max(0, length || 0));
        const stored = await withFailureReport(SAVE, () => store({ ...preferences, preferredArticleLength }));
        remember(stored);
        form.setState({ preferences: stored });
      }
    } catch (error) {
      form.setState({ isSaving: false, failure: { text: "recommend_pref_save_failed", error } });
      return false;
    }
    try {
      await refresh();
      return true;
    } catch {
      form.setState({ isStored: true, failure: { text: "core_recommend_load_failed" } });
      return false;
    } finally {
      form.setState({ isSaving: false });
    }
  }

  return {
    form,
    open,
    touch,
    updateLocalPrefs,
    save,
    /** One of the offered lengths, 0 for any. */
    chooseLength(preferredArticleLength: number) {
      updateLocalPrefs({ preferredArticleLength });
      form.setState({ customLength: null });
    },
    startTypingLength() {
      touch();
      const length = form.getState().preferences?.preferredArticleLength ?? 0;
      form.setState({ isStored: false, customLength: length > 0 ? String(length) : "" });
    },
    typeLength(customLength: string) {
      updateLocalPrefs({ preferredArticleLength: Number(customLength) });
      form.setState({ customLength });
    },
  };
}

export type PreferencesEditor = ReturnType<typeof createPreferencesEditor>;
