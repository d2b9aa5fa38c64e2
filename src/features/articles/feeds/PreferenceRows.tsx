/*
 * Lists the recommendation preferences as unfolding rows, each with a summary of what is chosen.
 * Values come in through `preferences` and `customLength`, and changes go out through `editor`;
 * the one state kept here is which row is open. Rows with a single answer fold once it is chosen,
 * while those with several stay open for more. Albums and topics get a row only if the server
 * offers some.
 */
import { type ReactNode, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useLocalizedTopicsQuery } from "@/features/articles/queries";
import type { MessageKey, Translator } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { ENGLISH_LEVELS } from "@/services/userSettings";
import { spacing } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { Chip } from "@/ui/controls/Chip";
import { Text } from "@/ui/controls/Text";
import { TextField } from "@/ui/controls/TextField";
import {
  CURATED_ARTICLE_STYLES,
  RECOMMENDED_ALBUM_SLUG,
  type RecommendPreferences,
  TITLE_LOCALE_FOLLOW_SUPPORT,
  TITLE_LOCALE_ORIGINAL,
} from "./feedsApi";
import { PreferenceRow } from "./PreferenceRow";
import { PRESET_LENGTHS, type PreferencesEditor } from "./preferencesEditor";

interface PreferenceRowsProps {
  preferences: RecommendPreferences;
  /**
   * The length as typed: null while no custom length is in use, an empty string when the field is
   * open but blank. The two must not be merged, since null is what hides the field.
   */
  customLength: string | null;
  editor: PreferencesEditor;
  onUnfolded: (top: number) => void;
}

interface Option {
  value: string;
  label: string;
}

/**
 * Message keys for the known styles; a style missing here is shown by its raw value.
 */
const STYLE_LABELS: Record<string, MessageKey> = {
  news: "recommend_style_news",
  story: "recommend_style_story",
  dialogue: "recommend_style_dialogue",
  essay: "recommend_style_essay",
};

/**
 * Returns a new list and leaves the given one unchanged: toggling "a" in ["a", "b"] gives ["b"],
 * toggling "c" gives ["a", "b", "c"]. Entries that have no chip stay in the list.
 */
const toggleValue = (list: string[], value: string) =>
  list.includes(value) ? list.filter((one) => one !== value) : [...list, value];

/** One line for each preference; at most one of them is unfolded. */
export function PreferenceRows({ preferences, customLength, editor, onUnfolded }: PreferenceRowsProps) {
  const { t } = useMobileCoreI18n();
  const { data: topicNames } = useLocalizedTopicsQuery();
  // Holds the label key of the open row, or undefined when all are folded. Being a single value,
  // it folds the previous row whenever another is opened, and it requires that no two rows share a
  // label.
  const [openRow, setOpenRow] = useState<MessageKey>();

  // Builds a row around its choices. An empty summary is replaced by the "none selected" text, so
  // callers can join an empty list without a check. The hint comes below the choices and is thus
  // seen only while the row is open.
  const row = (label: MessageKey, summary: string, choices: ReactNode, hint?: MessageKey) => (
    <PreferenceRow
      key={label}
      label={t(label)}
      summary={summary || t("recommend_pref_none_selected")}
      isFirst={label === "recommend_pref_level"}
      isOpen={openRow === label}
      onUnfolded={onUnfolded}
      onToggle={() => {
        // The editor hears of each fold and unfold, even though no preference changes by it.
        editor.touch();
        setOpenRow(openRow === label ? undefined : label);
      }}
    >
      {choices}
      {hint ? (
        <Text size="xs" color="textSecondary" lineFactor={1.4}>
          {t(hint)}
        </Text>
      ) : null}
    </PreferenceRow>
  );

  /** One of the options; its row folds when it is chosen. */
  const one = (options: Option[], chosen: string, choose: (value: string) => void) => (
    <View accessibilityRole="radiogroup" style={styles.chips}>
      {options.map(({ value, label }) => (
        <Chip
          key={value}
          label={label}
          active={value === chosen}
          onPress={() => {
            choose(value);
            setOpenRow(undefined);
          }}
        />
      ))}
    </View>
  );

  // Any number of the options. `field` names the list in the preferences that is both read for the
  // marks and replaced on a press; the row stays open.
  const many = (
    options: Option[],
    field: "preferredAlbums" | "interestTopicSlugs" | "preferredArticleStyles",
  ) => (
    <View style={styles.chips}>
      {options.map(({ value, label }) => (
        <Chip
          key={value}
          many
          label={label}
          active={preferences[field].includes(value)}
          onPress={() => editor.updateLocalPrefs({ [field]: toggleValue(preferences[field], value) })}
        />
      ))}
    </View>
  );

  const { preferredArticleLevel, articleTitleLocale, preferredAlbums } = preferences;
  const titleLocales = titleLocaleOptions(preferences, t);
  // The recommended album gets no chip and does not appear in the summary. If it is the only one
  // offered, the whole row is left out.
  const albums = preferences.availableAlbums.filter(({ slug }) => slug !== RECOMMENDED_ALBUM_SLUG);
  // Falls back to the slug while the names are loading, or when a topic has no name or an empty
  // one.
  const topicName = (slug: string) => topicNames?.find((topic) => topic.slug === slug)?.label || slug;
  const styleName = (style: string) => (STYLE_LABELS[style] ? t(STYLE_LABELS[style]) : style);

  return (
    <AppCard style={styles.card}>
      {row(
        "recommend_pref_level",
        preferredArticleLevel.toUpperCase(),
        one(
          ENGLISH_LEVELS.map((level) => ({ value: level, label: level.toUpperCase() })),
          preferredArticleLevel,
          (level) => editor.updateLocalPrefs({ preferredArticleLevel: level }),
        ),
      )}
      {row(
        "recommend_pref_length",
        lengthSummary(preferences, customLength, t),
        <LengthChoice
          length={preferences.preferredArticleLength}
          customLength={customLength}
          editor={editor}
          onChosen={() => setOpenRow(undefined)}
        />,
      )}
      {row(
        "recommend_pref_title_locale",
        titleLocales.find(({ value }) => value === articleTitleLocale)?.label ??
          t("recommend_pref_title_locale_follow"),
        one(titleLocales, articleTitleLocale, (value) =>
          editor.updateLocalPrefs({ articleTitleLocale: value }),
        ),
        articleTitleLocale ? "recommend_pref_title_locale_hint_pinned" : undefined,
      )}
      {albums.length > 0 &&
        row(
          "recommend_pref_albums",
          albums
            .filter(({ slug }) => preferredAlbums.includes(slug))
            .map(({ name }) => name)
            .join(", "),
          many(
            albums.map(({ slug, name }) => ({ value: slug, label: name })),
            "preferredAlbums",
          ),
          "recommend_pref_albums_hint",
        )}
      {preferences.availableTopics.length > 0 &&
        row(
          "recommend_pref_topics",
          preferences.interestTopicSlugs.map(topicName).join(", "),
          many(
            preferences.availableTopics.map(({ slug }) => ({ value: slug, label: topicName(slug) })),
            "interestTopicSlugs",
          ),
          "recommend_pref_topics_hint",
        )}
      {row(
        "recommend_pref_styles",
        preferences.preferredArticleStyles.map(styleName).join(", "),
        many(
          CURATED_ARTICLE_STYLES.map((style) => ({ value: style, label: styleName(style) })),
          "preferredArticleStyles",
        ),
      )}
    </AppCard>
  );
}

/** The first follows the learner's support language and says which one that is. */
function titleLocaleOptions({ availableTitleLocales, supportLocale }: RecommendPreferences, t: Translator) {
  // Undefined when the support language is not among the offered ones; the first option then
  // carries no language name.
  const followed = availableTitleLocales.find(({ value }) => value === supportLocale);
  // Filtering before joining keeps a dangling separator away: with a name it reads "… · name",
  // without one just the follow text.
  const follow = [t("recommend_pref_title_locale_follow"), followed?.label].filter(Boolean).join(" · ");
  return [
    { value: TITLE_LOCALE_FOLLOW_SUPPORT, label: follow },
    { value: TITLE_LOCALE_ORIGINAL, label: t("recommend_pref_title_locale_original") },
    ...availableTitleLocales,
  ];
}

/**
 * What the folded length row says. A typed length goes before the stored one.
 */
function lengthSummary(
  { preferredArticleLength }: RecommendPreferences,
  customLength: string | null,
  t: Translator,
): string {
  // Typed "350" gives "350"; a blank field gives the word for custom. Testing the string for truth
  // instead of null would show the stored length while the field is blank.
  if (customLength !== null) return customLength || t("recommend_pref_length_custom");
  // Zero stands for automatic, so 0 gives that word and 300 gives "300".
  return preferredArticleLength > 0 ? String(preferredArticleLength) : t("recommend_pref_length_auto");
}

interface LengthChoiceProps {
  length: number;
  customLength: string | null;
  editor: PreferencesEditor;
  onChosen: () => void;
}

/**
 * Offers automatic, the presets and a custom length. Choosing one of the first two calls
 * `onChosen`, which folds the row; the custom chip does not, because the text field that it brings
 * up is inside the same row.
 */
function LengthChoice({ length, customLength, editor, onChosen }: LengthChoiceProps) {
  const { t } = useMobileCoreI18n();
  // While a custom length is in use no preset is marked, even if `length` equals one of them, so
  // the group has at most one active chip.
  const isCustom = customLength !== null;
  return (
    <>
      <View accessibilityRole="radiogroup" style={styles.chips}>
        {[0, ...PRESET_LENGTHS].map((preset) => (
          <Chip
            key={preset}
            label={preset > 0 ? String(preset) : t("recommend_pref_length_auto")}
            active={!isCustom && length === preset}
            onPress={() => {
              // The automatic chip passes 0 through here like any preset.
              editor.chooseLength(preset);
              onChosen();
            }}
          />
        ))}
        <Chip
          label={t("recommend_pref_length_custom")}
          active={isCustom}
          onPress={editor.startTypingLength}
        />
      </View>
      {isCustom ? (
        <TextField
          value={customLength}
          onChangeText={editor.typeLength}
          placeholder={t("recommend_pref_length_custom_placeholder")}
          keyboardType="number-pad"
        />
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  card: { paddingVertical: 0 },
  chips: { flexDirection: "row", flexWrap: "wrap", gap: spacing.sm },
});
