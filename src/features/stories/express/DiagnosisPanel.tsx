/*
 * Shows a diagnosis of what somebody said: the original text, a better wording, the issues found
 * and the possible improvements. It starts folded, with a header that toggles the sheet beneath
 * it. The issue type chooses the label and colour of a Badge through a table with a fallback, and
 * the two lists are left out with their headings when they are empty.
 */
import Sparkles from "lucide-react-native/icons/sparkles";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import type { MessageKey } from "@/i18n/messages";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { entryOf } from "@/services/entryOf";
import type { ThemeColors } from "@/theme/colors";
import { useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { OrvoPicture } from "@/ui/drawings/OrvoPicture";
import type { ExpressDiagnosis } from "./api";
import { Badge } from "./Badge";
import { FoldHeader } from "./FoldHeader";

/**
 * Stands in for issue types that the table below does not list, so an unfamiliar type still gets a
 * labelled badge. The const assertion keeps label and variant as literals, as the translation call
 * and Badge require.
 */
const NATURALNESS = { label: "express_diagnosis_issue_naturalness", variant: "purple" } as const;
/**
 * Keyed by plain string because the type comes with the data and need not be one of these. The
 * variants are a subset of those Badge accepts.
 */
const ISSUES: Record<string, { label: MessageKey; variant: "warning" | "info" | "purple" }> = {
  grammar: { label: "express_diagnosis_issue_grammar", variant: "warning" },
  word_choice: { label: "express_diagnosis_issue_word_choice", variant: "info" },
};

/** What a listener noticed, and how to say it better. Folded until somebody wants to know. */
export function DiagnosisPanel({ diagnosis }: { diagnosis: ExpressDiagnosis }) {
  const { t } = useMobileCoreI18n();
  const styles = useThemedStyles(createStyles);
  // Kept in the component, so the panel is folded again whenever it is mounted anew.
  const [expanded, setExpanded] = useState(false);
  const { originalText, rewrite, issues, improvements } = diagnosis;
  // The sheet is built only while expanded. The header's action text switches with the same flag,
  // so it names what the next press will do.
  return (
    <View style={styles.panel}>
      <FoldHeader
        icon={Sparkles}
        iconColor="purple"
        tile="surface"
        title={t("express_diagnosis_title")}
        color="purple"
        action={t(expanded ? "express_diagnosis_collapse" : "express_diagnosis_expand")}
        expanded={expanded}
        onPress={() => setExpanded(!expanded)}
        style={styles.header}
      />
      {expanded ? (
        <View style={styles.sheet}>
          <Block label={t("express_diagnosis_original_label")} text={originalText} />
          <Block label={t("express_diagnosis_rewrite_label")} text={rewrite} isBetter />
          {issues.length > 0 ? (
            <View style={styles.issues}>
              <Label>{t("express_diagnosis_issues_label")}</Label>
              {issues.map(({ type, note }, place) => {
                // "grammar" gives a warning badge and "word_choice" an info one; a type such as
                // "tone" is not in the table and ends up with the purple naturalness badge.
                const { label, variant } = entryOf(ISSUES, type) ?? NATURALNESS;
                return (
                  // biome-ignore lint/suspicious/noArrayIndexKey: two notes can be alike, and they never move
                  <View key={place} style={styles.issue}>
                    <Badge text={t(label)} variant={variant} />
                    <Text size="sm" lineFactor={1.5}>
                      {note}
                    </Text>
                  </View>
                );
              })}
            </View>
          ) : null}
          {improvements.length > 0 ? (
            <View style={styles.block}>
              <Label>{t("express_diagnosis_improvements_label")}</Label>
              <View style={styles.improvements}>
                <View style={styles.points}>
                  {improvements.map((improvement, place) => (
                    // biome-ignore lint/suspicious/noArrayIndexKey: as above
                    <Text key={place} size="sm" lineFactor={1.5}>{`• ${improvement}`}</Text>
                  ))}
                </View>
                <OrvoPicture name="boat" size={76} />
              </View>
            </View>
          ) : null}
        </View>
      ) : null}
    </View>
  );
}

/**
 * Takes a string alone, so a label is passed in already translated.
 */
const Label = ({ children }: { children: string }) => (
  <Text size="xs" weight="semibold" color="purple">
    {children}
  </Text>
);

/**
 * An empty text is drawn as a dash, so the box keeps a line of content. With isBetter the second
 * style replaces the border colour and adds a tinted ground, while padding and radius stay those
 * of the plain box.
 */
function Block({ label, text, isBetter = false }: { label: string; text: string; isBetter?: boolean }) {
  const styles = useThemedStyles(createStyles);
  return (
    <View style={styles.block}>
      <Label>{label}</Label>
      <View style={[styles.box, isBetter && styles.betterBox]}>
        <Text lineFactor={1.5}>{text || "—"}</Text>
      </View>
    </View>
  );
}

/**
 * The panel's padding of 4 leaves a purple rim around the sheet. The better box appends two hex
 * digits to a colour as its alpha: 66 is 102 of 255, or 40%, and 80 is 128 of 255, about 50%. That
 * works for colours written as six hex digits; with an rgb() value the result would not be a
 * colour.
 */
const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    panel: {
      padding: 4,
      borderRadius: 20,
      borderCurve: "continuous",
      backgroundColor: colors.purpleSubtle,
    },
    header: { paddingHorizontal: 10 },
    sheet: {
      gap: spacing.md,
      padding: 14,
      borderRadius: radius.lg,
      borderCurve: "continuous",
      backgroundColor: colors.surface,
    },
    block: { gap: 6 },
    box: { padding: 12, borderWidth: 1, borderColor: colors.border, borderRadius: radius.md },
    betterBox: { borderColor: `${colors.purple}66`, backgroundColor: `${colors.purpleSubtle}80` },
    issues: { gap: 12 },
    issue: { gap: spacing.xs },
    improvements: {
      flexDirection: "row",
      alignItems: "flex-end",
      gap: spacing.sm,
      padding: 12,
      borderRadius: radius.md,
      backgroundColor: colors.surfaceSunken,
    },
    points: { flex: 1, gap: spacing.xs },
  });
