import ChevronRight from "lucide-react-native/icons/chevron-right";
import Eye from "lucide-react-native/icons/eye";
import EyeOff from "lucide-react-native/icons/eye-off";
import { useState } from "react";
import { FlatList, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { AnalyticsPressable } from "@/analytics/AnalyticsPressable";
import { LIST_PACE } from "@/features/stories/shows/listPace";
import { useMobileCoreI18n } from "@/i18n/useMobileCoreI18n";
import type { ThemeColors } from "@/theme/colors";
import { useSideMargin } from "@/theme/deviceClass";
import { useTheme, useThemedStyles } from "@/theme/ThemeProvider";
import { radius, spacing, typography } from "@/theme/tokens";
import { HIT_SLOP_ICON_36 } from "@/theme/touch";
import { AppButton } from "@/ui/controls/AppButton";
import { ControlText } from "@/ui/controls/ControlText";
import { dimsWhenPressed } from "@/ui/controls/dimsWhenPressed";
import { Text } from "@/ui/controls/Text";
import type { SpeakingEpisode } from "./api";
import { LearnRow } from "./LearnRow";
import { useLineReader } from "./useLineReader";

interface LearnListProps {
  episode: SpeakingEpisode;
  onStartPractice: (ids: string[]) => void;
}

/** All expressions of an episode. What the learner knows is unticked; the rest can be practised. */
export function LearnList({ episode: { expressions }, onStartPractice }: LearnListProps) {
  const { t } = useMobileCoreI18n();
  const { colors } = useTheme();
  const styles = useThemedStyles(createStyles);
  const { bottom } = useSafeAreaInsets();
  const sideMargin = useSideMargin();
  const readerOf = useLineReader();
  const [hidesTranslation, setHidesTranslation] = useState(false);
  const [ticked, setTicked] = useState(() => new Set(expressions.map(({ id }) => id)));

  function toggle(id: string) {
    const next = new Set(ticked);
    if (!next.delete(id)) next.add(id);
    setTicked(next);
  }

  const HiddenIcon = hidesTranslation ? EyeOff : Eye;
  const chosen = expressions.filter(({ id }) => ticked.has(id)).map(({ id }) => id);
  return (
    <View style={styles.pane}>
      <FlatList
        {...LIST_PACE}
        data={expressions}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <LearnRow
            expression={item}
            isTicked={ticked.has(item.id)}
            hidesTranslation={hidesTranslation}
            reader={readerOf(item.id)}
            onToggle={() => toggle(item.id)}
          />
        )}
        ListHeaderComponent={
          <View style={styles.top}>
            <Text size="sm" color="textSecondary" lineFactor={1.45} style={styles.subtitle}>
              {t("speaking_learn_subtitle", { count: expressions.length })}
            </Text>
            <AnalyticsPressable
              accessibilityRole="switch"
              accessibilityState={{ checked: hidesTranslation }}
              hitSlop={HIT_SLOP_ICON_36}
              onPress={() => setHidesTranslation(!hidesTranslation)}
              style={dimsWhenPressed([styles.cover, hidesTranslation && styles.covering])}
            >
              <HiddenIcon size={15} color={hidesTranslation ? colors.accentDark : colors.textSecondary} />
              <ControlText style={[styles.coverText, hidesTranslation && styles.coveringText]}>
                {t("speaking_cover_zh")}
              </ControlText>
            </AnalyticsPressable>
          </View>
        }
        style={styles.pane}
        contentContainerStyle={[styles.list, { paddingHorizontal: sideMargin }]}
      />
      <AppButton
        title={t("speaking_start_practice", { count: chosen.length })}
        rightIcon={<ChevronRight size={20} color={colors.textInverse} />}
        disabled={chosen.length === 0}
        onPress={() => onStartPractice(chosen)}
        style={[styles.start, { marginHorizontal: sideMargin, marginBottom: Math.max(bottom, spacing.md) }]}
        containerStyle={[styles.startBody, chosen.length === 0 && styles.nothingChosen]}
        textStyle={styles.startText}
      />
    </View>
  );
}

const createStyles = (colors: ThemeColors) =>
  StyleSheet.create({
    pane: { flex: 1 },
    list: { gap: 10, paddingVertical: 12 },
    top: { flexDirection: "row", alignItems: "center", gap: 12, paddingBottom: 2 },
    subtitle: { flex: 1 },
    cover: {
      minHeight: 36,
      flexDirection: "row",
      alignItems: "center",
      gap: 6,
      paddingHorizontal: 12,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: radius.full,
    },
    covering: { borderColor: colors.accent, backgroundColor: colors.accentSubtle },
    coverText: { fontSize: typography.fontSize.xs, color: colors.textSecondary },
    coveringText: { color: colors.accentDark },
    start: { marginTop: spacing.sm },
    startBody: { backgroundColor: colors.accent },
    nothingChosen: { opacity: 0.5 },
    startText: { color: colors.textInverse },
  });
