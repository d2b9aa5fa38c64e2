import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { WORD_STATUS_LABELS, type WordStatus } from "@/features/words/types";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, typography } from "@/theme/tokens";
import { Text } from "@/ui/controls/Text";
import { OrvoIcon } from "@/ui/drawings/OrvoIcon";
import { SharkFinIcon } from "@/ui/drawings/SharkFinIcon";
import type { DetailWord } from "./detailWord";

interface WordTagsProps extends Pick<DetailWord, "difficulty" | "progress" | "target"> {
  status: WordStatus | undefined;
  lexicons: { lexicon_id: number; display_name: string; name: string }[];
}

/** How the learner stands with the word, and which wordbooks have it. */
export function WordTags({ status, difficulty, progress, target, lexicons }: WordTagsProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const isNew = status === "not_started";
  return (
    <View style={styles.line}>
      {status ? (
        <Tag fill={isNew ? colors.controlFill : colors.accentSubtle}>
          <Label color={isNew ? "textSecondary" : "accentDark"} text={t(WORD_STATUS_LABELS[status])} />
        </Tag>
      ) : (
        // Nobody knows the status: the line keeps its shape.
        <View aria-hidden style={[styles.tag, styles.unknown]}>
          <Text style={[styles.label, styles.invisible]}>{t("wordbook_not_started")}</Text>
        </View>
      )}
      {isNew ? null : (
        <Tag
          fill={colors.controlFill}
          accessibilityLabel={`${t("wordbook_legend_difficulty")}: ${difficulty}/5`}
        >
          <SharkFinIcon size={13} color={colors.textSecondary} />
          <Label color="gray600" text={`${difficulty}/5`} />
        </Tag>
      )}
      {status && !isNew ? (
        <Tag
          fill={colors.accentSubtle}
          accessibilityLabel={`${t("wordbook_legend_progress")}: ${progress}/${target}`}
        >
          <OrvoIcon size={18} variant="fill" color={colors.accentDark} />
          <Label color="accentDark" text={`${progress}/${target}`} />
        </Tag>
      ) : null}
      {lexicons.map(({ lexicon_id, display_name, name }) => (
        <Tag key={lexicon_id} fill={colors.warningSubtle}>
          <Label color="warningText" text={display_name || name} />
        </Tag>
      ))}
    </View>
  );
}

interface TagProps {
  fill: string;
  accessibilityLabel?: string;
  children: ReactNode;
}

function Tag({ fill, accessibilityLabel, children }: TagProps) {
  const styles = useThemedStyles(createStyles);
  return (
    <View
      accessible={accessibilityLabel !== undefined}
      accessibilityLabel={accessibilityLabel}
      style={[styles.tag, { backgroundColor: fill }]}
    >
      {children}
    </View>
  );
}

function Label({ color, text }: { color: keyof ThemeColors; text: string }) {
  const styles = useThemedStyles(createStyles);
  return (
    <Text weight="bold" color={color} style={styles.label}>
      {text}
    </Text>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    line: { flexDirection: "row", flexWrap: "wrap", gap: 7 },
    tag: {
      minHeight: 28,
      maxWidth: "100%",
      flexDirection: "row",
      alignItems: "center",
      gap: 5,
      paddingHorizontal: 10,
      borderRadius: radius.full,
    },
    unknown: { borderWidth: 1, borderColor: colors.border, opacity: 0.5 },
    invisible: { opacity: 0 },
    label: {
      flexShrink: 1,
      fontSize: typography.fontSize.sm,
      lineHeight: 20,
      fontVariant: ["tabular-nums"],
    },
  });
