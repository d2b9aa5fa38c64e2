import { Image } from "expo-image";
import type { ReactNode } from "react";
import { type ImageSourcePropType, StyleSheet, View } from "react-native";
import type { SessionArtifact } from "@/features/tutors/voiceRecords";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import { useTheme } from "@/theme/ThemeProvider";
import { radius, spacing } from "@/theme/tokens";
import { AppCard } from "@/ui/controls/AppCard";
import { Text } from "@/ui/controls/Text";
import { FeedbackCards } from "./FeedbackCards";

interface FeedbackSectionsProps {
  artifact: SessionArtifact | null | undefined;
  /** The tutor, who stands beside the comment. Without one the mascot joins in further down. */
  figure?: ImageSourcePropType | null;
  /** Stands where the feedback would. */
  empty: ReactNode;
}

/** What a conversation was about, how it went, and the words to take along. */
export function FeedbackSections({ artifact, figure, empty }: FeedbackSectionsProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const feedback = artifact?.feedback;
  const comment = feedback?.overall_comment;
  const isEmpty =
    !comment && !feedback?.weak_items && !feedback?.vocabulary_items && !feedback?.expression_items;
  return (
    <>
      <AppCard style={styles.texts}>
        <Text size="sm" weight="semibold" color="textSecondary" accessibilityRole="header">
          {t("core_voice_fb_summary")}
        </Text>
        <Text lineFactor={1.5}>{artifact?.summary.text || t("core_voice_fb_no_summary")}</Text>
      </AppCard>
      {comment ? (
        <View style={[styles.comment, figure ? styles.underHead : null]}>
          <AppCard
            style={[
              styles.texts,
              { backgroundColor: colors.accentSubtle },
              figure ? styles.besideTutor : null,
            ]}
          >
            <Text size="sm" weight="semibold" color="accentDark" accessibilityRole="header">
              {t("core_voice_fb_overall")}
            </Text>
            <Text lineFactor={1.5} style={figure ? null : styles.large}>
              {comment}
            </Text>
          </AppCard>
          {figure ? (
            <View aria-hidden style={styles.tutor}>
              <Image source={figure as number} contentFit="contain" style={styles.figure} />
            </View>
          ) : null}
        </View>
      ) : null}
      <FeedbackCards feedback={feedback} hasMascot={!figure} />
      {isEmpty ? empty : null}
    </>
  );
}

const TUTOR = 152;

const styles = StyleSheet.create({
  texts: { gap: 6 },
  large: { fontSize: 18, lineHeight: 27 },
  comment: { marginTop: spacing.xs },
  // The tutor's head rises above the card.
  underHead: { paddingTop: 10 },
  besideTutor: { minHeight: TUTOR - 10, paddingRight: 128 },
  tutor: {
    position: "absolute",
    right: -6,
    bottom: 0,
    width: TUTOR,
    height: TUTOR,
    overflow: "hidden",
    borderBottomRightRadius: radius.lg,
    pointerEvents: "none",
  },
  figure: { width: TUTOR, height: TUTOR },
});
