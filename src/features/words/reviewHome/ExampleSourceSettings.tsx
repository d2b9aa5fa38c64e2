import Clapperboard from "lucide-react-native/icons/clapperboard";
import GraduationCap from "lucide-react-native/icons/graduation-cap";
import Sparkles from "lucide-react-native/icons/sparkles";
import { StyleSheet, View } from "react-native";
import type { Translator } from "@/i18n/messages";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { Spinner } from "@/ui/controls/Spinner";
import { Text } from "@/ui/controls/Text";
import type { ReviewExamplePrefs, ReviewExampleSource } from "./api";
import { SetupChoice, SetupSwitch } from "./SetupChoice";
import { SourceOrder } from "./SourceOrder";

interface ExampleSourceSettingsProps {
  prefs: ReviewExamplePrefs;
  loading: boolean;
  onChange: (change: Partial<ReviewExamplePrefs>) => void;
  onReorder: (sources: ReviewExampleSource[]) => void;
  onDragging: (isDragging: boolean) => void;
  t: Translator;
}

/** Where the sentences on the cards of a wordbook come from. */
export function ExampleSourceSettings({
  prefs,
  loading,
  onChange,
  onReorder,
  onDragging,
  t,
}: ExampleSourceSettingsProps) {
  const styles = useThemedStyles(createStyles);
  const { lexiconName, mode, showDedicatedExamples, dedicatedSources, sources } = prefs;
  const isCorpus = mode === "corpus_first";
  return (
    <View style={styles.section}>
      <View style={styles.heading}>
        <Text size="sm" weight="bold" accessibilityRole="header" style={styles.name}>
          {lexiconName
            ? t("review_example_pref_section_for", { name: lexiconName })
            : t("review_example_pref_section")}
        </Text>
        {loading && sources.length === 0 && dedicatedSources.length === 0 ? <Spinner /> : null}
      </View>
      <View role="radiogroup" aria-label={t("review_example_pref_section")} style={styles.choices}>
        <SetupChoice
          icon={Sparkles}
          title={t("review_example_pref_custom")}
          description={t("review_example_pref_custom_desc")}
          selected={!isCorpus}
          onSelect={() => onChange({ mode: "ai_first" })}
        />
        <SetupChoice
          icon={Clapperboard}
          title={t("review_example_pref_corpus")}
          description={t("review_example_pref_corpus_desc")}
          selected={isCorpus}
          onSelect={() => onChange({ mode: "corpus_first" })}
        />
      </View>
      <Text size="xxs" color="textSecondary" lineFactor={1.4}>
        {t("review_example_pref_footnote")}
      </Text>
      {isCorpus ? (
        <>
          <SetupSwitch
            icon={GraduationCap}
            title={t("review_setup_dedicated")}
            description={t("review_setup_dedicated_desc")}
            value={showDedicatedExamples}
            onChange={(next) => onChange({ showDedicatedExamples: next })}
          />
          {dedicatedSources.length > 0 ? (
            <View style={styles.chips}>
              {dedicatedSources.map(({ sourceName, displayName }) => (
                <View key={sourceName} style={[styles.chip, !showDedicatedExamples && styles.chipOff]}>
                  <Text
                    size="xs"
                    weight="semibold"
                    color={showDedicatedExamples ? "accent" : "textTertiary"}
                    style={!showDedicatedExamples && styles.struck}
                  >
                    {displayName}
                  </Text>
                </View>
              ))}
            </View>
          ) : null}
          {sources.length > 1 ? (
            <>
              <SourceOrder sources={sources} onChange={onReorder} onDragging={onDragging} />
              <Text size="xxs" color="textSecondary" lineFactor={1.4}>
                {t("review_example_pref_order_hint")}
              </Text>
            </>
          ) : null}
        </>
      ) : null}
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    section: { gap: 12 },
    heading: { flexDirection: "row", alignItems: "center", gap: spacing.sm, marginTop: 4 },
    name: { flexShrink: 1 },
    choices: { flexDirection: "row", gap: 10 },
    chips: { flexDirection: "row", flexWrap: "wrap", gap: 8 },
    chip: {
      paddingHorizontal: 10,
      paddingVertical: 5,
      borderRadius: radius.full,
      backgroundColor: colors.accentSubtle,
    },
    chipOff: { backgroundColor: colors.controlFill },
    struck: { textDecorationLine: "line-through" },
  });
